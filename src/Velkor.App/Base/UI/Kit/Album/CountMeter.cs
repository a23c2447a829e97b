using Material.Icons;

namespace Velkor.UI;

/// <summary>How much of something is there: "8 / 14", "57.1%" and a bar, in the ink of the place. What is complete wears a tick.</summary>
public sealed class CountMeter : Component
{
    const float BarHeight = 10, TickSize = 34;

    Label have = null!, all = null!, percent = null!;
    SceneObject tick = null!, full = null!;

    public bool IsComplete { get; private set; }

    internal static CountMeter Make(SceneObject parent, float size)
    {
        var theme = Theme.Of(parent);
        var item = parent.AddColumn(4, name: "Count").Asks(height: TickSize + 4 + BarHeight);
        var made = item.Add<CountMeter>();
        var words = item.AddRow(6, name: "Words").Asks(height: TickSize);
        made.have = words.AddText("", size, weight: Kit.Bold).OneLine();
        made.all = words.AddQuietText("", size).OneLine();
        words.New("Spring").Asks(0, 0, 1);
        made.percent = words.AddQuietText("", size).OneLine();
        // dark on everything, so that its lime is seen
        made.tick = words.AddPanel("Complete", Theme.Current.Background, TickSize / 2).Asks(TickSize, TickSize);
        made.tick.AddIcon(MaterialIconKind.Check, 24, Theme.Current.Accent).Owner.At(Point.Centre, 24, 24);
        var track = item.AddPanel("Track", theme.Text.WithAlpha(0.18f), BarHeight / 2).Asks(height: BarHeight);
        made.full = track.AddPanel("Full", theme == Theme.Gold ? theme.AccentLine : theme.Text, BarHeight / 2).Fill();
        return made;
    }

    public void Show(int owned, int total)
    {
        var share = total <= 0 ? 0 : Math.Clamp((float)owned / total, 0, 1);
        IsComplete = total > 0 && owned >= total;
        (have.Text, all.Text) = (UIUtility.FormatNumber(owned, 0), $"/ {UIUtility.FormatNumber(total, 0)}");
        percent.Text = I2Loc.Get("Widgets/PERCENT", UIUtility.FormatRoundedNumber(share * 100, 1));
        percent.Owner.SetActive(!IsComplete);
        tick.SetActive(IsComplete);
        full.SetActive(share > 0);
        full.Transform.AnchorMax = new(share, 1);
    }
}

public static partial class Kit
{
    /// <summary>A count with its bar, for whatever can be completed.</summary>
    public static CountMeter AddCount(this SceneObject parent, float size = TypeSize.Small) => CountMeter.Make(parent, size);
}
