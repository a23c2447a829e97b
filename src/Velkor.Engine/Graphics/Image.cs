using System.Numerics;
using SkiaSharp;

namespace Velkor.Engine;

public enum ImageMode
{
    /// <summary>Fills the rectangle, whatever its proportions.</summary>
    Stretch,
    /// <summary>All of the picture is seen, with room left over.</summary>
    Fit,
    /// <summary>The rectangle is full, parts of the picture are cut off.</summary>
    Cover,
    /// <summary>Corners and edges keep their size, the middle is stretched.</summary>
    Sliced,
}

public enum FillMode { None, FromLeft, FromRight, FromBottom, FromTop, Clockwise }

/// <summary>Shows a picture. Without one it is a plain area in its colour.</summary>
public sealed partial class Image : Graphic, IMeasured
{
    Picture? picture;
    ImageMode mode;
    FillMode fillMode;
    float fill = 1, radius;
    Margins slices;
    Vector4 part = new(0, 0, 1, 1);

    /// <summary>The picture. The image takes the handle over and gives it back, at once when it is destroyed already.</summary>
    public Picture? Picture
    {
        get => picture;
        set
        {
            if (picture == value) return;
            var sizeChanged = picture?.Width != value?.Width || picture?.Height != value?.Height;
            picture?.Dispose();
            picture = value;
            if (IsDestroyed) picture?.Dispose();
            MarkLook();
            if (sizeChanged) Owner?.Transform.MarkLayout();
        }
    }

    public ImageMode Mode { get => mode; set => Set(ref mode, value); }
    public float Radius { get => radius; set => Set(ref radius, value); }

    /// <summary>The widths of the edges that <see cref="ImageMode.Sliced"/> keeps, in pixels of the picture.</summary>
    public Margins Slices { get => slices; set => Set(ref slices, value); }

    /// <summary>The part of the picture that is shown: left, top, right and lower edge as fractions.</summary>
    public Vector4 Part { get => part; set => Set(ref part, value); }
    public FillMode FillMode { get => fillMode; set => Set(ref fillMode, value); }

    /// <summary>How much of the picture is seen, from 0 to 1, in the direction of <see cref="FillMode"/>.</summary>
    public float Fill { get => fill; set => Set(ref fill, Math.Clamp(value, 0, 1)); }

    public LayoutSize Measure(Axis axis)
    {
        var length = picture is null ? 0 : axis == Axis.Horizontal ? picture.Width : picture.Height;
        return new LayoutSize(0, length);
    }

    protected internal override bool IsOneStroke => shadow <= 0;

    protected internal override void Draw(DrawPen pen)
    {
        var save = pen.Canvas.Save();
        if (fillMode != FillMode.None && fill < 1) CutToFill(pen);
        if (picture?.Image is { } image) DrawPicture(pen, image);
        else if (picture is null) pen.Canvas.DrawRoundRect(pen.Box, radius, radius, pen.Fill(Color));
        pen.Canvas.RestoreToCount(save);
    }

    void DrawPicture(DrawPen pen, SKImage image)
    {
        var source = new SKRect(part.X * image.Width, part.Y * image.Height, part.Z * image.Width, part.W * image.Height);
        var target = pen.Box;
        if (mode is ImageMode.Fit) target = target.AspectFit(source.Size);
        else if (mode is ImageMode.Cover) source = source.AspectFit(target.Size);
        if (shadow > 0) DrawShadow(pen, image, source, target);
        if (radius > 0)
        {
            using var round = new SKRoundRect(target, radius);
            pen.Canvas.ClipRoundRect(round, antialias: true);
        }
        var paint = pen.Fill(Color);
        using var tint = pen.Light(Color, grey);
        paint.ColorFilter = tint;
        if (mode == ImageMode.Sliced) DrawSliced(pen, image, target, paint);
        else pen.Canvas.DrawImage(image, source, target, pen.SamplingFor(target.Width, source.Width), paint);
        paint.ColorFilter = null;
    }

    void DrawSliced(DrawPen pen, SKImage image, SKRect target, SKPaint paint)
    {
        var middle = new SKRectI((int)slices.Left, (int)slices.Top, image.Width - (int)slices.Right, image.Height - (int)slices.Bottom);
        if (middle.Width > 0 && middle.Height > 0) pen.Canvas.DrawImageNinePatch(image, middle, target, SKFilterMode.Linear, paint);
        else pen.Canvas.DrawImage(image, target, new SKSamplingOptions(SKFilterMode.Linear), paint);
    }

    void CutToFill(DrawPen pen)
    {
        var box = pen.Box;
        if (fillMode == FillMode.Clockwise)
        {
            using var path = new SKPathBuilder();
            path.MoveTo(box.MidX, box.MidY);
            path.ArcTo(SKRect.Create(box.MidX - box.Width, box.MidY - box.Height, box.Width * 2, box.Height * 2), -90, 359.99f * fill, false);
            path.Close();
            using var pie = path.Detach();
            pen.Canvas.ClipPath(pie, antialias: true);
            return;
        }
        pen.Canvas.ClipRect(fillMode switch
        {
            FillMode.FromLeft => new SKRect(0, 0, box.Width * fill, box.Height),
            FillMode.FromRight => new SKRect(box.Width * (1 - fill), 0, box.Width, box.Height),
            FillMode.FromBottom => new SKRect(0, box.Height * (1 - fill), box.Width, box.Height),
            _ => new SKRect(0, 0, box.Width, box.Height * fill),
        });
    }

    protected internal override void OnDestroy()
    {
        base.OnDestroy();
        picture?.Dispose();
        shade?.Dispose();
    }
}
