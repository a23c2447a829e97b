using Material.Icons;
using Velkor.Engine.Text;

namespace Velkor.UI;

public enum WaymarkState
{
    /// <summary>Not reached yet.</summary>
    Ahead,
    /// <summary>Where somebody stands.</summary>
    Here,
    /// <summary>Reached, and still called by its number.</summary>
    Reached,
    /// <summary>All that was to do there is done.</summary>
    Done,
    Failed,
}

/// <summary>A round mark on a way that somebody goes: a level, a tier, a number that brings something.</summary>
public sealed class Waymark : Component
{
    Panel disc = null!;
    Arc part = null!;
    Label number = null!;
    VectorIcon tick = null!;

    internal static Waymark Make(SceneObject item, float size)
    {
        var made = item.Add<Waymark>();
        made.disc = item.Add(new Panel { Radius = size / 2, Shadow = 6 });
        made.part = item.New("Part").Fill(-3, -3, -3, -3).Add(new Arc { Width = 9, Color = Theme.Current.Accent });
        made.number = item.AddTitle("", size * 0.53f, TextAlign.Centre);
        made.number.SmallestFontSize = size * 0.3f;
        made.number.Owner.Fill(6, 0, 6, 0);
        made.tick = item.AddIcon(MaterialIconKind.Check, size * 0.55f, Theme.Current.Accent);
        made.tick.Owner.At(Point.Centre, size * 0.55f, size * 0.55f);
        return made;
    }

    /// <param name="share">How far it is to the next one, as a part of its ring.</param>
    public void Show(int which, WaymarkState state, float share = 0)
    {
        var theme = Theme.Current;
        var isDone = state == WaymarkState.Done;
        number.Text = $"{which}";
        number.Owner.SetActive(!isDone);
        tick.Owner.SetActive(isDone);
        part.Owner.SetActive(share > 0);
        part.Sweep = share * 360;
        disc.Color = state switch { WaymarkState.Here when share == 0 => theme.Accent, WaymarkState.Failed => Sticker.Red, _ => theme.Background };
        number.Color = state switch { WaymarkState.Here when share == 0 => theme.OnAccent, WaymarkState.Ahead => theme.QuietText, WaymarkState.Failed => Color.White, _ => theme.Text };
        disc.Line(state switch { WaymarkState.Ahead => theme.Line, WaymarkState.Here when share > 0 => theme.Line, WaymarkState.Here or WaymarkState.Failed => Theme.Paper.Background, _ => theme.Accent },
            state == WaymarkState.Ahead ? 3 : 5);
    }
}

public static partial class Kit
{
    /// <summary>A round mark with a number, for levels and tiers.</summary>
    public static Waymark AddWaymark(this SceneObject parent, float size = 72) => Waymark.Make(parent.New("Waymark").Sized(size, size).Asks(size, size), size);
}
