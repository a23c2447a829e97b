using Material.Icons;
using Velkor.UI;

namespace Velkor;

/// <summary>One thing alone in a dark room that fills the window, until the person leaves it.</summary>
public sealed class TheaterModePopup : Popup
{
    const float Margin = 40;

    Button exit = null!;

    /// <summary>Where it stands.</summary>
    public SceneObject Place { get; private set; } = null!;

    public override string Label => Place.Children.FirstOrDefault()?.Name ?? "";
    protected override Selectable? FirstChoice => exit;

    public static void Build(SceneObject root)
    {
        root.Fill().Add<FocusTrap>();
        root.AddRoom();
        root.New("Shield").Fill().Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        var popup = root.Add<TheaterModePopup>();
        popup.Place = root.New("Place").Fill(Margin, 2 * Margin + Space.Touch, Margin, Margin);
        popup.exit = root.AddIconButton(MaterialIconKind.Close, I2Loc.Get("Common/CLOSE"), () => popup.End(PopupEnd.Dismissed));
        popup.exit.Owner.At(Point.TopRight, Space.Touch, Space.Touch, -Margin, -Margin);
        popup.exit.Owner.Add<BackButtonTrigger>();
    }
}
