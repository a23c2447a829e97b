using Material.Icons;
using Velkor.UI;

namespace Velkor;

/// <summary>An amount with its sign, which counts up or down to every new value.</summary>
public sealed class CountingLabel : Component
{
    const float Seconds = 1, Height = 56;

    Label text = null!;
    Routine? counting;
    int? shown;

    internal static CountingLabel Make(SceneObject parent, MaterialIconKind icon, string term, Color color)
    {
        var item = parent.AddPanel(term, Theme.Current.Raised, Height / 2).Asks(height: Height);
        item.Stacked(Axis.Horizontal, Space.Half, new Margins(Space.One, 0, Space.OneAndHalf - 4, 0));
        item.AddIcon(icon, 30, color);
        var made = item.Add<CountingLabel>();
        made.text = item.AddText("", TypeSize.Small, weight: Kit.Bold).OneLine();
        return made;
    }

    /// <summary>Makes the whole a button that leads to more. Off, it only shows the amount.</summary>
    internal Button AddGetMore(Action getMore)
    {
        const float beyond = (Space.Touch - Height) / 2;
        var (item, ground) = (Owner, Owner.Get<Panel>()!);
        var sign = item.AddIcon(MaterialIconKind.Plus, 30, Theme.Current.Accent).Owner;
        var button = item.Add(new Button { Target = ground, Colors = Kit.Touched });
        button.Clicked.Add(getMore);
        button.StateChanged += (state, _) => sign.SetActive(state != ControlState.Disabled);
        item.Add<FocusRing>().Corner = Height / 2;
        // fingers need more room than the eye
        var room = item.New("Room").Fill(0, -beyond, 0, -beyond);
        room.Add<LayoutElement>().IgnoreLayout = true;
        room.Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        return button;
    }

    public void Show(int amount)
    {
        if (shown == amount) return;
        var from = shown ?? amount;
        shown = amount;
        counting?.Stop();
        if (from == amount || !IsRunning) text.Text = UIUtility.FormatNumber(amount);
        else counting = Run(token => UIUtility.CountOverTime(from, amount, Seconds, value => text.Text = UIUtility.FormatNumber((int)value), token));
    }
}
