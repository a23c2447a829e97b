namespace Velkor.UI;

/// <summary>How much is done of what there is to do: stamps while one can count them at a glance, a number and a bar above that.</summary>
public sealed class Tally : Component
{
    const float BarHeight = 56;

    /// <summary>The seconds between two stamps.</summary>
    public const float Apart = 0.25f;

    Stamps stamps = null!;
    CountMeter meter = null!;
    Routine? stamping;

    internal static Tally Make(SceneObject item)
    {
        var made = item.Add<Tally>();
        made.stamps = item.New("Stamps").Fill().Add<Stamps>();
        made.meter = item.AddCount(TypeSize.Body);
        made.meter.Owner.At(Point.Left, 0, BarHeight);
        (made.meter.Owner.Transform.AnchorMax, made.meter.Owner.Transform.SizeDelta) = (new(1, 0.5f), new(0, BarHeight));
        return made;
    }

    /// <param name="before">How many there were when the person last saw it: what has come since is stamped before their eyes.</param>
    public void Show(int done, int count, int? before = null)
    {
        var areStamps = count <= Stamps.Most;
        stamps.Owner.SetActive(areStamps);
        meter.Owner.SetActive(!areStamps);
        if (!areStamps)
        {
            meter.Show(done, count);
            return;
        }
        var seen = Math.Clamp(before ?? done, 0, Math.Min(done, count));
        stamps.Show(seen, count);
        Restart(ref stamping, async token =>
        {
            for (var i = seen; i < Math.Min(done, count); i++)
            {
                await Wait.Seconds(Apart, token);
                stamps.Stamp();
            }
        });
    }
}

public static partial class Kit
{
    /// <summary>On paper: how much is done, in a row or column or wherever it is put. It needs a height of 44 or more.</summary>
    public static Tally AddTally(this SceneObject parent, float height = 72) => Tally.Make(parent.New("Tally").Asks(0, height, flexibleWidth: 1));
}
