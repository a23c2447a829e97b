using Material.Icons;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Trade;

/// <summary>How many copies of one card are traded: fewer, more, or as many as both can give.</summary>
sealed class CopyCounter : Component
{
    public const float Width = 330, Height = Space.Touch;

    Label number = null!;
    Button less = null!, more = null!, most = null!;
    int count;

    public static CopyCounter Make(SceneObject parent, Action<int> changed, Action mostWanted)
    {
        var tag = parent.AddPanel("Copies", Theme.Current.Background, Height / 2, 6);
        tag.Stacked(Axis.Horizontal, 0, new Margins(Space.Half, 0)).Align = Point.Centre;
        var made = tag.Add<CopyCounter>();
        made.less = tag.AddIconButton(MaterialIconKind.Minus, "", () => changed(made.count - 1), Theme.Current.Text).Localized("Trades/ONE_LESS").TakingEveryPress();
        made.number = tag.AddText("", TypeSize.Title, Theme.Current.Text, TextAlign.Centre, Kit.Bold).OneLine();
        // hundreds have to fit between the signs
        made.number.SmallestFontSize = TypeSize.Small;
        made.number.Owner.Asks(0, flexibleWidth: 1);
        made.more = tag.AddIconButton(MaterialIconKind.Plus, "", () => changed(made.count + 1), Theme.Current.Text).Localized("Trades/ONE_MORE").TakingEveryPress();
        made.most = tag.AddIconButton(MaterialIconKind.ChevronDoubleUp, "", mostWanted, Theme.Current.Text).Localized("Trades/MOST");
        return made;
    }

    /// <param name="largest">How many there can be.</param>
    /// <param name="hasBoth">Whether something lies on both sides.</param>
    public void Show(int copies, int largest, bool hasBoth)
    {
        count = copies;
        number.Text = $"{copies}";
        less.Interactable = copies > 1;
        more.Interactable = copies < largest;
        most.Interactable = hasBoth;
    }
}
