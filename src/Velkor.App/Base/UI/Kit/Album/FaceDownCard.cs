using Velkor.Engine.Text;

namespace Velkor.UI;

public static partial class Kit
{
    /// <summary>A card of which only its version is known: its back, with a strip of the foil that it is printed on.</summary>
    /// <param name="name">What the version is called, unless that stands beside it.</param>
    public static Thing AddFaceDown(this SceneObject parent, Color? foil, string name = "")
    {
        var item = parent.New("Face down");
        var back = Thing.Make(item, URLs.GetPlainBackImageUrl(small: true), above: 6);
        if (foil is not { } metal) return back;
        var strip = item.AddFoilStrip(metal);
        (strip.Transform.AnchorMin, strip.Transform.AnchorMax) = (new(-0.04f, 0.37f), new(1.04f, 0.63f));
        strip.Transform.SizeDelta = default;
        strip.Asks().Get<LayoutElement>()!.IgnoreLayout = true;
        if (name == "") return back;
        var words = strip.AddTitle(name, TypeSize.Body, TextAlign.Centre).OneLine();
        words.SmallestFontSize = 16;
        words.Owner.Fill(Space.Half, 0, Space.Half, 0);
        return back;
    }
}
