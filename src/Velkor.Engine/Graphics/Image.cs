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
}

/// <summary>Shows a picture. Without one it is a plain area in its colour.</summary>
public sealed partial class Image : Graphic, IMeasured
{
    Picture? picture;
    ImageMode mode;
    float radius;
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

    /// <summary>The part of the picture that is shown: left, top, right and lower edge as fractions.</summary>
    public Vector4 Part { get => part; set => Set(ref part, value); }

    public LayoutSize Measure(Axis axis)
    {
        var length = picture is null ? 0 : axis == Axis.Horizontal ? picture.Width : picture.Height;
        return new LayoutSize(0, length);
    }

    protected internal override bool IsOneStroke => shadow <= 0;

    protected internal override void Draw(DrawPen pen)
    {
        var save = pen.Canvas.Save();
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
        var sampling = pen.SamplingFor(picture!, target, source.Width);
        var paint = pen.Fill(Color);
        using var tint = pen.Light(Color, grey);
        paint.ColorFilter = tint;
        if (radius > 0) FillRound(pen.Canvas, image, source, target, sampling, paint);
        else pen.Canvas.DrawImage(image, source, target, sampling, paint);
        paint.ColorFilter = null;
    }

    // not cut out of the picture: a clip needs a program for each kind of corner, and takes long where the picture is turned
    void FillRound(SKCanvas canvas, SKImage image, SKRect source, SKRect target, SKSamplingOptions sampling, SKPaint paint)
    {
        var (x, y) = (target.Width / source.Width, target.Height / source.Height);
        using var look = image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, sampling, SKMatrix.CreateScaleTranslation(x, y, target.Left - source.Left * x, target.Top - source.Top * y));
        paint.Shader = look;
        canvas.DrawRoundRect(target, radius, radius, paint);
        paint.Shader = null;
    }

    protected internal override void OnDestroy()
    {
        base.OnDestroy();
        picture?.Dispose();
        shade?.Dispose();
    }
}
