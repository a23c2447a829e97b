using Material.Icons;
using Velkor.UI;

namespace Velkor;

/// <summary>An amount with its sign, which counts up or down to every new value.</summary>
public sealed class CountingLabel : Component
{
    const float Seconds = 1;

    Label text = null!;
    Routine? counting;
    int? shown;

    internal static CountingLabel Make(SceneObject parent, MaterialIconKind icon, string term, Color color)
    {
        var item = parent.AddPanel(term, Theme.Current.Raised, 28).Asks(height: 56);
        item.Stacked(Axis.Horizontal, Space.Half, new Margins(Space.One, 0, Space.OneAndHalf - 4, 0));
        item.AddIcon(icon, 30, color);
        var made = item.Add<CountingLabel>();
        made.text = item.AddText("", TypeSize.Small, weight: Kit.Bold).OneLine();
        return made;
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
