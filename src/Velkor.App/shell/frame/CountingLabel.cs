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

    /// <param name="thing">"coin" or "gem".</param>
    internal static CountingLabel Make(SceneObject parent, string thing, MaterialIconKind icon, string term)
    {
        var item = parent.AddPanel(term, Theme.Current.Background.WithAlpha(0.55f), Height / 2).Asks(height: Height);
        item.Stacked(Axis.Horizontal, Space.Half, new Margins(6, 0, Space.One + 2, 0));
        item.AddThing(URLs.GetPropImageUrl(thing), 44, 44, above: 2).StandIn = icon;
        var made = item.Add<CountingLabel>();
        made.text = item.AddText("", TypeSize.Small, weight: Kit.Bold).OneLine();
        return made;
    }

    /// <summary>Makes the whole a button that leads to more. Off, it only shows the amount.</summary>
    internal Button AddGetMore(Action getMore)
    {
        var (item, ground) = (Owner, Owner.Get<Panel>()!);
        var sign = item.AddIcon(MaterialIconKind.Plus, 28, Theme.Current.AccentLine).Owner;
        var button = item.Add(new Button { Target = ground, Colors = Kit.Touched });
        button.Clicked.Add(getMore);
        button.StateChanged += (state, _) => sign.SetActive(state != ControlState.Disabled);
        item.Add<FocusRing>().Corner = Height / 2;
        item.Reaches(Height);
        return button;
    }

    public void Show(int amount)
    {
        if (shown == amount && counting is { IsRunning: true }) return;
        var from = shown ?? amount;
        shown = amount;
        counting?.Stop();
        if (from == amount || !IsRunning) text.Text = UIUtility.FormatAmount(amount);
        else counting = Run(token => UIUtility.CountOverTime(from, amount, Seconds, value => text.Text = UIUtility.FormatAmount((int)value), token));
    }
}
