using SkiaSharp;
using Velkor.Engine.Text;

namespace Velkor.Engine;

public sealed partial class Label
{
    TextLayout? layout;
    SKSize laidFor;
    float shownSize;
    LayoutSize? width;
    float smallestSize;

    /// <summary>
    /// When above zero, the type shrinks from <see cref="FontSize"/> down to this size until the text fits its rectangle.
    /// </summary>
    public float SmallestFontSize { get => smallestSize; set => SetText(ref smallestSize, value); }

    /// <summary>The size of type that is shown, after shrinking.</summary>
    public float ShownFontSize
    {
        get
        {
            _ = Laid;
            return shownSize;
        }
    }

    /// <summary>Whether something of the text is not shown.</summary>
    public bool IsTruncated => Laid.Truncated;
    public int LineCount => Laid.LineCount;

    TextLayout Laid
    {
        get
        {
            var room = new SKSize(Transform.Width, smallestSize > 0 ? Transform.Height : 0);
            if (layout is not null && laidFor == room) return layout;
            layout?.Dispose();
            laidFor = room;
            shownSize = smallestSize > 0 ? TextLayout.FitSize(content, style, room, smallestSize, Math.Max(smallestSize, style.Size), maxLines) : style.Size;
            return layout = TextLayout.CreateEven(content, style with { Size = shownSize }, room.Width, align, maxLines, overflow);
        }
    }

    void Renew()
    {
        layout?.Dispose();
        layout = null;
        width = null;
        MarkLook();
        Owner?.Transform.MarkLayout();
    }

    /// <summary>Asks for the width of its longest line; the height follows from the width that it gets.</summary>
    public LayoutSize Measure(Axis axis)
    {
        if (axis == Axis.Horizontal) return width ??= MeasureWidth();
        var height = smallestSize > 0 ? TextLayout.Measure(content, style, Transform.Width, maxLines, overflow).Height : Laid.Size.Height;
        return new LayoutSize(height, height);
    }

    LayoutSize MeasureWidth()
    {
        // rounded up, so that a rectangle of exactly this width never breaks the last word off
        var longest = MathF.Ceiling(TextLayout.MaximumWidth(content, style));
        var least = overflow == TextOverflow.Wrap && smallestSize <= 0 ? MathF.Ceiling(TextLayout.MinimumWidth(content, style)) : 0;
        return new LayoutSize(Math.Min(least, longest), longest);
    }

    float Top => (Transform.Height - Laid.Size.Height) * place switch
    {
        TextPlace.Middle => 0.5f,
        TextPlace.Bottom => 1,
        _ => 0,
    };

    protected internal override bool IsVisible => content.Text.Length > 0 && base.IsVisible;

    /// <summary>Letters lean and reach out of their line, and a text that is too long stands out below.</summary>
    protected internal override float Bleed
    {
        get
        {
            if (content.Text.Length == 0) return 0;
            var size = Laid.Size;
            return style.Size / 3 + Math.Max(0, Math.Max(size.Width - Transform.Width, size.Height - Transform.Height));
        }
    }

    protected internal override void Draw(DrawPen pen)
    {
        var color = (Color * pen.Tint).WithAlpha(Color.A);
        Laid.Draw(pen.Canvas, 0, Top, pen.Alpha * pen.Tint.A, color.ToBytes());
        foreach (var icon in Laid.Sprites) TextIcons.Current.Draw(pen, icon, Top, icon.Color is { } own ? Color.FromBytes(own) : Color);
        DrawFocus(pen);
    }

    /// <summary>The link under a point of the stage, as its markup names it.</summary>
    public string? LinkAt(System.Numerics.Vector2 stagePoint)
    {
        if (content.Links.Count == 0 || Transform.PlanePoint(stagePoint) is not { } local) return null;
        var corner = local - Transform.LowerLeft;
        return LinkAt(new SKPoint(corner.X, Transform.Height - corner.Y));
    }

    string? LinkAt(SKPoint point) => Laid.LinkAt(new SKPoint(point.X, point.Y - Top));

    /// <summary>A text with links that can be pressed catches the pointer on its links alone; the rest belongs to what lies below.</summary>
    protected internal override bool Holds(SKPoint point) => links is null || LinkAt(point) is not null;

    protected internal override void OnDestroy()
    {
        base.OnDestroy();
        layout?.Dispose();
        layout = null;
    }
}
