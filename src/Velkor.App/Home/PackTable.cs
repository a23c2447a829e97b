using System.Numerics;
using Velkor.Guides;
using Velkor.UI;

namespace Velkor.Home;

/// <summary>Packs that lie on the table, and what to do with them: the largest thing at home.</summary>
public sealed class PackTable : Component, ISizeWatcher
{
    const float Height = 344, Usual = 686, Largest = 1.5f;

    SceneObject area = null!, packs = null!;
    Label title = null!;
    Button button = null!, second = null!;
    Action? pressed, secondPressed;

    public static PackTable Make(SceneObject shelf)
    {
        var item = shelf.New("Packs").Asks(height: Height);
        var made = item.Add<PackTable>();
        made.area = item.New("Area").At(Point.TopLeft, Usual, Height);
        made.packs = made.area.New("Things").Fill();
        made.packs.AddSpinner(speaks: true);
        made.title = made.area.AddHeadline("", 62);
        (made.title.SmallestFontSize, made.title.Place) = (TypeSize.Title, TextPlace.Bottom);
        made.button = made.area.AddButton("", () => made.pressed?.Invoke(), ButtonLook.Main);
        made.button.Owner.SetActive(false);
        made.second = made.area.AddButton("", () => made.secondPressed?.Invoke(), ButtonLook.Quiet).LitAs(GuideInteractionItem.OpenAllPacks);
        made.second.Owner.At(Point.BottomLeft, 240, Space.Touch).SetActive(false);
        return made;
    }

    /// <summary>The pack in front.</summary>
    public Thing? First { get; private set; }

    /// <param name="pictures">The addresses of the packs; the first two are seen, the first one in front.</param>
    /// <param name="act">Without it there is nothing to press.</param>
    /// <param name="other">What else can be done with them.</param>
    /// <param name="isCalling">Whether the button is the next thing to press, and does not only lead elsewhere.</param>
    public void Show(string text, IReadOnlyList<string?> pictures, string action, Action? act, (string Action, Action Pressed)? other = null, bool isCalling = false)
    {
        var isPair = other is not null;
        title.Owner.At(Point.TopLeft, 306, 150, 0, isPair ? Space.One : -28);
        button.Owner.At(Point.BottomLeft, pictures.Count == 0 ? 400 : 240, 96, 0, isPair ? Space.Touch : 46);
        second.Owner.SetActive(isPair);
        second.SetText(other?.Action ?? "");
        secondPressed = other?.Pressed;
        button.SetLook(ButtonLook.Paper);
        HomeTable.Call(Owner, HomePlace.Packs, isCalling ? button.SetLook : null);
        title.Text = text;
        button.SetText(action);
        button.Owner.SetActive(act is not null);
        pressed = act;
        packs.Clear();
        if (pictures.Count > 1) packs.AddThing(pictures[1], 214, 321, Point.Right, -140, 6, -9, 18);
        First = pictures.Count == 0 ? null : packs.AddThing(pictures[0], 228, 342, Point.Right, pictures.Count > 1 ? 8 : -60, -2, 7, 22);
    }

    public void OnSizeChanged()
    {
        var scale = Math.Min(Largest, Transform.Width / Usual);
        area.Transform.Scale = new Vector3(scale, scale, 1);
        area.At(Point.TopLeft, Transform.Width / scale, Height);
        Owner.Asks(height: MathF.Round(Height * scale));
    }
}
