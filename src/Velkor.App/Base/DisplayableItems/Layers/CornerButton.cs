using Material.Icons;
using Velkor.UI;

namespace Velkor.DisplayableItems;

/// <summary>A round button on an upper corner of an item. What is pressed is larger than what is seen.</summary>
sealed class CornerButton : Component, IFocusGate
{
    internal const float Seen = 56;
    const float SignSize = 34;

    Button button = null!;
    Panel ground = null!;
    VectorIcon sign = null!;

    public Action? Pressed { get; set; }

    /// <summary>Whether a press on the item does the same: then the keyboard has one place to go to for each item, and not two.</summary>
    public bool IsDoneByItem { get; set; }

    bool IFocusGate.LetsFocusIn => !IsDoneByItem || Stage.Input.Selection.Current == Owner;

    public static CornerButton Make(SceneObject parent)
    {
        var item = parent.New("Corner");
        var made = new CornerButton { button = item.Pressable(() => item.Get<CornerButton>()!.Pressed?.Invoke()) };
        made.ground = item.AddPanel("Ground", Theme.Current.Background, Seen / 2, 4).At(Point.Centre, Seen, Seen).Get<Panel>()!;
        made.button.Target = made.ground;
        item.Get<FocusRing>()!.Corner = Space.Touch / 2;
        made.sign = made.ground.Owner.AddIcon(MaterialIconKind.Plus, SignSize);
        made.sign.Owner.At(Point.Centre, SignSize, SignSize);
        item.SetActive(false);
        return item.Add(made);
    }

    public CornerButton On(System.Numerics.Vector2 corner)
    {
        const float Outside = (Space.Touch - Seen) / 2 + Space.Half;
        Owner.At(corner, Space.Touch, Space.Touch, corner.X == 0 ? -Outside : Outside, Outside);
        return this;
    }

    /// <param name="isOn">Whether it stands in the colour of what is chosen.</param>
    public void Show(bool isVisible, MaterialIconKind icon, string nameTerm, bool isOn = false, bool isPressable = true)
    {
        Owner.SetActive(isVisible);
        var theme = Theme.Current;
        (ground.Color, sign.Color, sign.Path) = (isOn ? theme.Accent : theme.Background, isOn ? theme.OnAccent : theme.Accent, Icons.Path(icon));
        (button.Label, button.Interactable) = (I2Loc.Get(nameTerm), isPressable);
    }

    public void Clear()
    {
        (Pressed, IsDoneByItem) = (null, false);
        Owner.SetActive(false);
    }
}
