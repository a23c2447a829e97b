using System.Numerics;
using SkiaSharp;
using Velkor.Engine.Text;

namespace Velkor.Engine;

/// <summary>What a text field wants to be seen. Indexes are those of the shown text.</summary>
readonly record struct ShownText(string Text, int Caret, int SelectedFrom, int SelectedTo, int ComposedFrom, int ComposedTo, bool HasCaret, bool IsPlaceholder);

/// <summary>
/// The writing in a text field, with caret and selection, in one line or in several. It moves within its rectangle so that the caret is always
/// seen, and cuts off the rest.
/// </summary>
public sealed class FieldText : Graphic, IMeasured, IAnimated, ISizeWatcher
{
    const float CaretWidth = 3;
    const double BlinkSeconds = 1;

    /// <summary>The caret of somebody who has stopped typing stands still, or the window would be drawn for as long as they are away.</summary>
    const double BlinksFor = 10;

    TextStyle style = new();
    Color placeholderColor = new(0.5f, 0.5f, 0.5f), selectionColor = new(0.3f, 0.5f, 1, 0.4f);
    ShownText shown = new("", 0, 0, 0, 0, 0, false, false);
    TextLayout? layout;
    Vector2 scrolled;
    double shownSince;
    float laidWidth;
    bool severalLines, isCaretOn = true, mustFollow = true;

    public TextStyle Style { get => style; set => SetText(ref style, value); }

    public Color PlaceholderColor { get => placeholderColor; set => Set(ref placeholderColor, value); }
    public Color SelectionColor { get => selectionColor; set => Set(ref selectionColor, value); }

    internal bool SeveralLines { get => severalLines; set => SetText(ref severalLines, value); }

    internal ShownText Shown
    {
        get => shown;
        set
        {
            if (shown == value) return;
            var isOther = shown.Text != value.Text;
            shown = value;
            // a caret that moves is seen
            (shownSince, isCaretOn, mustFollow) = (Stage.Time.UnscaledNow, true, true);
            if (isOther) Renew();
            else MarkLook();
        }
    }

    TextLayout Laid
    {
        get
        {
            var width = severalLines ? Transform.Width : float.PositiveInfinity;
            if (layout is not null && laidWidth == width) return layout;
            layout?.Dispose();
            laidWidth = width;
            return layout = TextLayout.Create(RichText.Plain(shown.Text), style, width);
        }
    }

    float TextHeight => Laid.Lines[^1].Box.Bottom;

    /// <summary>The text's upper left corner in the rectangle.</summary>
    Vector2 Corner
    {
        get
        {
            var room = Transform.Size;
            if (mustFollow) FollowCaret(room);
            if (severalLines) return -scrolled;
            return new Vector2(0, (room.Y - TextHeight) / 2) - scrolled;
        }
    }

    void FollowCaret(Vector2 room)
    {
        mustFollow = false;
        var caret = Laid.CaretAt(shown.Caret);
        if (severalLines) scrolled = new Vector2(0, Follow(scrolled.Y, caret.Top, caret.Bottom, room.Y, TextHeight));
        else scrolled = new Vector2(Follow(scrolled.X, caret.Left, caret.Left + CaretWidth, room.X, Laid.Size.Width + CaretWidth), 0);
    }

    static float Follow(float from, float least, float most, float room, float length) =>
        Math.Clamp(Math.Min(least, Math.Max(from, most - room)), 0, Math.Max(0, length - room));

    /// <summary>Moves the lines; false when there is nothing to move that way.</summary>
    internal bool ScrollBy(float down)
    {
        if (!severalLines) return false;
        var wanted = Math.Clamp(scrolled.Y + down, 0, Math.Max(0, TextHeight - Transform.Height));
        if (wanted == scrolled.Y) return false;
        scrolled.Y = wanted;
        MarkLook();
        return true;
    }

    internal int IndexAt(Vector2 stagePoint)
    {
        if (shown.IsPlaceholder || Transform.PlanePoint(stagePoint) is not { } local) return 0;
        var corner = local - Transform.LowerLeft;
        var point = new Vector2(corner.X, Transform.Height - corner.Y) - Corner;
        return Laid.IndexAt(new SKPoint(point.X, point.Y));
    }

    /// <summary>The place one line further up or down; the text's beginning or end when there is none.</summary>
    internal int LineAway(int index, int lines)
    {
        var line = Laid.LineOf(index) + lines;
        if (line < 0) return 0;
        return line >= Laid.LineCount ? shown.Text.Length : Laid.IndexAt(new SKPoint(Laid.CaretAt(index).Left, Laid.Lines[line].Box.MidY));
    }

    internal (int Start, int End) LineAround(int index)
    {
        var line = Laid.Lines[Laid.LineOf(index)];
        // behind the space or the break that ends the line, the caret stands in the next one
        var endsInBreak = line.End > line.Start && char.IsWhiteSpace(shown.Text[line.End - 1]) && (line.End < shown.Text.Length || shown.Text[^1] == '\n');
        return (line.Start, endsInBreak ? line.End - 1 : line.End);
    }

    /// <summary>The caret on the stage.</summary>
    internal (Vector2 LowerLeft, Vector2 Size) CaretArea
    {
        get
        {
            var box = Laid.CaretAt(shown.Caret);
            var corner = Corner;
            var lower = Transform.ToWorld(new Vector3(Transform.LowerLeft + new Vector2(corner.X + box.Left, Transform.Height - corner.Y - box.Bottom), 0));
            return (new Vector2(lower.X, lower.Y), new Vector2(CaretWidth, box.Height));
        }
    }

    void SetText<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Renew();
    }

    void Renew()
    {
        layout?.Dispose();
        layout = null;
        mustFollow = true;
        MarkLook();
        if (severalLines) Owner?.Transform.MarkLayout();
    }

    public LayoutSize Measure(Axis axis) => axis == Axis.Horizontal ? new LayoutSize(0, 0, 1) : new LayoutSize(Laid.Lines[0].Box.Height, TextHeight);

    public void OnSizeChanged() => mustFollow = true;

    public void Animate(float seconds)
    {
        if (!shown.HasCaret) return;
        var atRest = Stage.Time.UnscaledNow - shownSince;
        Set(ref isCaretOn, atRest >= BlinksFor || atRest % BlinkSeconds < BlinkSeconds / 2);
    }

    protected internal override bool IsVisible => shown.Text.Length > 0 || shown.HasCaret;

    protected internal override void Draw(DrawPen pen)
    {
        pen.Canvas.ClipRect(SKRect.Inflate(pen.Box, CaretWidth, 0));
        var corner = Corner;
        pen.Canvas.Translate(corner.X, corner.Y);
        if (shown.SelectedTo > shown.SelectedFrom)
            foreach (var box in Laid.RangeBoxes(shown.SelectedFrom, shown.SelectedTo)) pen.Canvas.DrawRect(box, pen.Fill(selectionColor));
        var ink = (shown.IsPlaceholder ? placeholderColor : Color) * pen.Tint.WithAlpha(1);
        Laid.Draw(pen.Canvas, 0, 0, pen.Alpha * pen.Tint.A, ink.ToBytes());
        if (shown.ComposedTo > shown.ComposedFrom)
            foreach (var box in Laid.RangeBoxes(shown.ComposedFrom, shown.ComposedTo))
                pen.Canvas.DrawRect(new SKRect(box.Left, box.Bottom - 2, box.Right, box.Bottom), pen.Fill(Color));
        if (!shown.HasCaret || !isCaretOn) return;
        var caret = Laid.CaretAt(shown.IsPlaceholder ? 0 : shown.Caret);
        pen.Canvas.DrawRect(new SKRect(caret.Left - 1, caret.Top, caret.Left - 1 + CaretWidth, caret.Bottom), pen.Fill(Color));
    }

    protected internal override void OnDestroy()
    {
        base.OnDestroy();
        layout?.Dispose();
        layout = null;
    }
}
