using System.Numerics;
using SkiaSharp;

namespace Velkor.Engine;

/// <summary>
/// Makes everything below its object one look, which can be turned, faded, tinted and put under a shader as a whole. It is drawn into a picture of
/// its own, and anew only where something on it has changed; the picture goes when the sheet is out of sight. What lies on it is pressed, dragged and
/// reached by keys as ever. Its object's rectangle is its edge: what stands out is cut off, as by a <see cref="Mask"/>, whose radius it follows.
/// </summary>
public sealed class Sheet : Graphic
{
    const float LongestSide = 4096;

    // one entry for each name by which a material reads it
    readonly List<ShaderMaterial> readers = [];
    DrawList? content;
    Vector2 size;
    Matrix4x4 litAt;
    float? detail;
    float seen, drawn;
    bool isStraight, isSeenAnew;

    /// <summary>Pixels to a unit of the object's own space. Without a value it is as sharp as it is seen.</summary>
    public float? Detail
    {
        get => detail;
        set
        {
            if (detail == value) return;
            detail = value;
            if (Owner is null) return;
            Owner.MarkTree();
            Content.MarkPlaces();
            Content.MarkAll();
        }
    }

    /// <summary>Whether the picture stays while the sheet is out of sight: for what takes long to draw and is soon seen again.</summary>
    public bool IsKept { get; set; }

    /// <summary>A picture of what lies on the sheet at the end of this frame, also when it is out of sight or below a group that is wholly transparent.</summary>
    public async Task<Picture> Capture()
    {
        await Wait.EndOfFrame(Alive);
        if (!IsRunning) throw new InvalidOperationException($"{this} is switched off and shows nothing.");
        if (Shown is { Image: not null } picture && Content.Damage.IsEmpty) return new Picture(picture.Copy());
        using var painter = new Painter(Stage, null);
        return new Picture(painter.PaintSheet(this));
    }

    /// <summary>Whether only its back could be seen, and it has none.</summary>
    internal bool IsTurnedAway => OneSided && Transform.IsTurnedAway(Transform.WorldMatrix);

    /// <summary>What lies on the sheet.</summary>
    internal DrawList Content => content ??= new DrawList(Stage, this);

    /// <summary>Pixels to a unit in the sheet's picture.</summary>
    internal float PixelScale => Limit(detail ?? (drawn > 0 ? drawn : Stage.PixelScale));

    /// <summary>The picture that the window shows now, if it does.</summary>
    internal SheetPicture? Shown { get; set; }

    /// <summary>
    /// Learns how large it is seen. While that changes, it is drawn anew only when it would look blurred or has far too many pixels; when it has come
    /// to rest and lies straight, it gets the very pixels of the window.
    /// </summary>
    internal void SeeAt(in Matrix4x4 matrix, float pixelScale)
    {
        if (litAt != matrix)
        {
            litAt = matrix;
            Content.MarkLit();
        }
        var before = (seen, isStraight);
        (seen, isStraight) = ScaleOf(matrix);
        seen = Limit(seen * pixelScale);
        isSeenAnew = !IsSame(seen, before.seen) || isStraight != before.isStraight;
        if (detail is not null || !(seen > 0) || !float.IsFinite(seen)) return;
        if (drawn == 0) DrawWith(seen);
        else if (seen > drawn * 1.02f || seen < drawn / 2.1f) DrawWith(Limit(MathF.Pow(2, MathF.Ceiling(MathF.Log2(seen) * 2 - 0.05f) / 2)));
    }

    internal void RefreshContent()
    {
        if (isSeenAnew) isSeenAnew = false;
        else if (isStraight && detail is null && !IsSame(seen, drawn)) DrawWith(seen);
        if (size != Transform.Size)
        {
            size = Transform.Size;
            Content.MarkPlaces();
            Content.MarkAll();
        }
        if (!Content.Refresh()) return;
        MarkLook();
        MarkReaders();
    }

    /// <summary>Puts a sheet that lies straight onto whole pixels, so that texts on it stay as sharp as beside it.</summary>
    internal Matrix4x4 Align(Matrix4x4 toPixels)
    {
        if (!isStraight || toPixels.M44 <= 0) return toPixels;
        toPixels *= 1 / toPixels.M44;
        (toPixels.M41, toPixels.M42) = (MathF.Round(toPixels.M41), MathF.Round(toPixels.M42));
        return toPixels;
    }

    /// <summary>Whether other graphics show this sheet by their materials.</summary>
    internal bool IsRead => readers.Count > 0;

    internal void ReadBy(ShaderMaterial reader)
    {
        readers.Add(reader);
        Owner?.MarkTree();
    }

    internal void Forget(ShaderMaterial reader)
    {
        readers.Remove(reader);
        Owner?.MarkTree();
    }

    /// <summary>What others show of this sheet is to be drawn anew.</summary>
    internal void MarkReaders()
    {
        foreach (var reader in readers) reader.MarkUsers();
    }

    void DrawWith(float scale)
    {
        drawn = scale;
        // sheets on this one are seen at another scale, too
        Content.MarkPlaces();
        Content.MarkAll();
    }

    float Limit(float scale) => Math.Min(scale, LongestSide / Math.Max(1, Math.Max(Transform.Width, Transform.Height)));

    // a tenth of a pixel over the whole length is not seen
    bool IsSame(float a, float b) => MathF.Abs(a - b) * Math.Max(Transform.Width, Transform.Height) < 0.1f;

    // As seen across the middle: the nearer edge of something that turns grows for a moment only.
    (float Scale, bool IsStraight) ScaleOf(in Matrix4x4 matrix)
    {
        var (corner, whole) = (Transform.LowerLeft, Transform.Size);
        var middle = corner + whole / 2;
        var across = Seen(matrix, new Vector2(corner.X + whole.X, middle.Y)) - Seen(matrix, new Vector2(corner.X, middle.Y));
        var along = Seen(matrix, new Vector2(middle.X, corner.Y + whole.Y)) - Seen(matrix, new Vector2(middle.X, corner.Y));
        var (width, height) = (across.Length() / whole.X, along.Length() / whole.Y);
        var straight = matrix.M14 == 0 && matrix.M24 == 0 && MathF.Abs(across.Y) < 0.01f && MathF.Abs(along.X) < 0.01f && across.X > 0 && along.Y > 0 && IsSame(width, height);
        return (Math.Max(width, height), straight);
    }

    static Vector2 Seen(in Matrix4x4 matrix, Vector2 point)
    {
        var at = Vector4.Transform(new Vector4(point, 0, 1), matrix);
        return new Vector2(at.X, at.Y) / Math.Max(at.W, 0.001f);
    }

    protected internal override bool IsOneStroke => true;

    protected internal override void Draw(DrawPen pen)
    {
        if (pen.Sheets.Find(this) is not { Image: { } image } picture) return;
        var paint = pen.Fill(Color);
        using var light = pen.Light(Color);
        paint.ColorFilter = light;
        pen.Canvas.DrawImage(image, picture.Part, pen.Box, new SKSamplingOptions(SKFilterMode.Linear), paint);
        paint.ColorFilter = null;
    }

    internal override SKShader GetPlainLook(DrawPen pen) => pen.Sheets.Find(this)?.Look(pen.Light(Color)) ?? SKShader.CreateEmpty();

    protected internal override bool Holds(SKPoint point) => Owner.Mask is not { IsRunning: true } mask || mask.Holds(Transform.LowerLeft + new Vector2(point.X, Transform.Height - point.Y));

    protected internal override void OnEnable()
    {
        // what lies below is seen flat from now on
        Transform.InvalidatePlace();
        (drawn, size) = (0, default);
    }

    protected internal override void OnDisable()
    {
        Transform.InvalidatePlace();
        MarkReaders();
        content = null;
    }
}
