using SkiaSharp;

namespace Velkor.UI;

/// <summary>A dot for each thing of a carousel, the current one long and bright. Where they have no room, a bar with a handle stands for them.</summary>
public sealed class NotchedScrollbar : SectionBar
{
    int total;
    Notches notches = null!;

    /// <summary>More things than these are shown as a bar.</summary>
    public int MaxPipCount { get; init; } = 20;

    protected override int Count => total;
    protected override Transform Line => notches.Owner.Transform;
    protected override string OwnLabel => I2Loc.Get("Lists/PAGES");
    protected override string SpokenValue => $"{SelectedIndex + 1}/{total}";

    public static NotchedScrollbar Make(SceneObject parent, int maxPipCount = 20)
    {
        var bar = parent.New("Notches").Asks(height: Space.Touch);
        bar.Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        var made = bar.Add(new NotchedScrollbar { MaxPipCount = maxPipCount, Colors = null });
        made.notches = bar.New("Dots").At(Point.Centre, 0, Notches.Dot).Add<Notches>();
        bar.Add(new FocusRing { Inset = Space.One });
        return made;
    }

    /// <summary>Shows so many things, or nothing where there is no choice. Nobody is told.</summary>
    public void Init(int totalCount, int startIndex)
    {
        total = totalCount;
        notches.Owner.SetActive(total > 1);
        Begin(startIndex);
    }

    protected override void Show(int index)
    {
        var room = Transform.Width;
        notches.IsBar = total > MaxPipCount || total * Notches.Step > room;
        notches.Owner.Transform.SetWidth(notches.IsBar ? Math.Min(room, 400) : total * Notches.Step);
        (notches.Count, notches.Current) = (total, index);
        notches.Color = Theme.Of(Owner).AccentLine;
        notches.Quiet = Theme.Of(Owner).Line;
    }

    sealed class Notches : Graphic
    {
        public const float Dot = 12, Step = 32;
        const float Long = 28, ShortestHandle = 24;

        int count, current;
        bool isBar;
        Color quiet;

        public int Count { get => count; set => Set(ref count, value); }
        public int Current { get => current; set => Set(ref current, value); }
        public bool IsBar { get => isBar; set => Set(ref isBar, value); }
        public Color Quiet { get => quiet; set => Set(ref quiet, value); }

        protected override void Draw(DrawPen pen)
        {
            var box = pen.Box;
            var each = box.Width / Math.Max(1, count);
            if (isBar)
            {
                Bar(pen, 0, box.Width, quiet);
                var handle = Math.Max(ShortestHandle, each);
                Bar(pen, (box.Width - handle) * current / Math.Max(1, count - 1), handle, Color);
                return;
            }
            for (var i = 0; i < count; i++)
            {
                var length = i == current ? Long : Dot;
                Bar(pen, (i + 0.5f) * each - length / 2, length, i == current ? Color : quiet);
            }
        }

        static void Bar(DrawPen pen, float from, float length, Color color) =>
            pen.Canvas.DrawRoundRect(SKRect.Create(from, 0, length, Dot), Dot / 2, Dot / 2, pen.Fill(color));
    }
}
