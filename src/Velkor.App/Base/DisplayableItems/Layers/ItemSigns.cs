using Material.Icons;
using SkiaSharp;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.DisplayableItems;

/// <summary>
/// All signs of one item, drawn in one go: a page shows two dozen items. They stand on the rim, a little outside, and leave the face free. Around them
/// it can frame the item, or fade it into the ground that it lies on.
/// </summary>
public sealed class ItemSigns : Graphic, IWritten, IControl
{
    const float UsualWidth = 200, Height = 34, IconSize = 24, Inner = 10, Gap = 4, Overhang = 10, FrameWidth = 5;

    /// <summary>At the upper rim they stand half outside, in the gap above: many faces have an emblem there.</summary>
    const float UpperOverhang = Height / 2;

    /// <summary>The room between two signs that both of them count as theirs.</summary>
    const float Shared = 5;

    static readonly RunSlot<Dictionary<MaterialIconKind, SKPath>> icons = new();

    bool isFramed, isFaded;
    float inset;
    Drawn[] signs = [];

    sealed record Drawn(Sign Sign, TextLayout? Text, SKPath? Icon)
    {
        public float Content { get; } = (Text?.Size.Width ?? 0) + (Icon is null ? 0 : IconSize) + (Text is null || Icon is null ? 0 : Gap);
        public float Width => Text is null ? Height : Math.Max(Height, Content + 2 * Inner);
    }

    /// <summary>Whether the item is framed in the colour of what is chosen.</summary>
    public bool IsFramed { get => isFramed; set => Set(ref isFramed, value); }

    /// <summary>Whether the item steps back into the ground that it lies on.</summary>
    public bool IsFaded { get => isFaded; set => Set(ref isFaded, value); }

    /// <summary>How much of the upper rim a control at its left end takes.</summary>
    public float Inset { get => inset; set => Set(ref inset, value); }

    /// <summary>The radius of the item's corners, as a share of its width.</summary>
    public float Corner { get; init; } = 34f / 736;

    public string PlainText => string.Join(", ", signs.Select(static drawn => drawn.Sign.Words));
    Role IControl.Role => Role.Text;
    string IControl.Label => PlainText;
    string IControl.Value => "";
    bool IControl.IsInteractable => false;
    void IControl.Act() { }

    public void Show(IReadOnlyList<Sign> all)
    {
        if (all.SequenceEqual(signs.Select(static drawn => drawn.Sign))) return;
        var before = signs;
        Set(ref signs, [.. all.Select(static sign => new Drawn(sign, Write(sign.Text), sign.Icon is { } kind ? Path(kind) : null))]);
        foreach (var drawn in before) drawn.Text?.Dispose();
    }

    static TextLayout? Write(string text) => text == "" ? null
        : TextLayout.Create(RichText.Plain(text), new TextStyle { Size = TypeSize.Small, Weight = Kit.Bold, TabularFigures = true });

    protected override bool IsVisible => signs.Length > 0 || isFramed || isFaded;
    protected override float Bleed => (UpperOverhang + 4) * Scale;

    // on a large item they grow, but less than the item
    float Scale => Math.Clamp(Transform.Width / UsualWidth, 0.75f, 1.5f);

    protected override void Draw(DrawPen pen)
    {
        var radius = pen.Box.Width * Corner;
        if (isFaded) pen.Canvas.DrawRoundRect(pen.Box, radius, radius, pen.Fill(Theme.Of(Owner.Parent!).Background.WithAlpha(0.72f)));
        if (isFramed) Frame(pen, radius);
        foreach (var place in signs.GroupBy(static drawn => drawn.Sign.Place)) Draw(pen, place.Key, [.. place]);
    }

    static void Frame(DrawPen pen, float radius)
    {
        // lime alone would be lost on a face of the same colour
        Line(2 * FrameWidth, Theme.Current.Background);
        Line(FrameWidth, Theme.Current.Accent);

        void Line(float width, Color color)
        {
            var box = SKRect.Inflate(pen.Box, 2, 2);
            pen.Canvas.DrawRoundRect(box, radius + 2, radius + 2, pen.Stroke(color, width));
        }
    }

    /// <summary>Those at one place share one tag: many small ones would be all that is seen of a page.</summary>
    void Draw(DrawPen pen, RimPlace place, List<Drawn> row)
    {
        var scale = Scale;
        var width = row.Sum(static drawn => drawn.Width) - Shared * (row.Count - 1);
        var (right, bottom) = (pen.Box.Width / scale, pen.Box.Height / scale);
        var left = place switch { RimPlace.BottomRight => right + Overhang - width, RimPlace.Middle => (right - width) / 2, RimPlace.TopLeft when inset > 0 => inset / scale, _ => -Overhang };
        var top = place switch { RimPlace.TopLeft => -UpperOverhang, RimPlace.Middle => (bottom - Height) / 2, _ => bottom + Overhang - Height };
        var save = pen.Canvas.Save();
        pen.Canvas.Scale(scale);
        var box = SKRect.Create(left, top, width, Height);
        var ground = row.All(static drawn => drawn.Sign.Ground is not null) ? row[0].Sign.Ground : null;
        // a thin rim keeps it apart from a dark face
        pen.Canvas.DrawRoundRect(SKRect.Inflate(box, 1.5f, 1.5f), Height / 2, Height / 2, pen.Fill(Color.White.WithAlpha(0.28f)));
        pen.Canvas.DrawRoundRect(box, Height / 2, Height / 2, pen.Fill(ground ?? Theme.Current.Background));
        foreach (var drawn in row)
        {
            // beside others a sign with a ground of its own is one of them
            Draw(pen, drawn, left, top, (ground is null && drawn.Sign.Ground is not null ? null : drawn.Sign.Ink) ?? Theme.Current.Text);
            left += drawn.Width - Shared;
        }
        pen.Canvas.RestoreToCount(save);
    }

    static void Draw(DrawPen pen, Drawn drawn, float left, float top, Color ink)
    {
        var (_, text, icon) = drawn;
        var x = left + (drawn.Width - drawn.Content) / 2;
        if (icon is not null)
        {
            var save = pen.Canvas.Save();
            pen.Canvas.Translate(x, top + (Height - IconSize) / 2);
            pen.Canvas.Scale(IconSize / 24);
            pen.Canvas.DrawPath(icon, pen.Fill(ink));
            pen.Canvas.RestoreToCount(save);
            x += IconSize + Gap;
        }
        text?.Draw(pen.Canvas, x, top + (Height - text.Size.Height) / 2, tint: pen.Fill(ink).Color);
    }

    static SKPath Path(MaterialIconKind kind)
    {
        var known = icons.Get(static () => []);
        if (!known.TryGetValue(kind, out var path)) known[kind] = path = SKPath.ParseSvgPathData(Icons.Path(kind))!;
        return path;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        foreach (var drawn in signs) drawn.Text?.Dispose();
    }
}
