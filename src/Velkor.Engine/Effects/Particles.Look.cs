using System.Numerics;
using SkiaSharp;

namespace Velkor.Engine;

public sealed partial class Particles
{
    static readonly RunSlot<Picture> softDot = new();

    Picture? picture;
    bool facesViewer = true;
    Vector2 least, most;
    float largest;

    // as long as there are particles at least: Skia draws as many as the arrays hold
    SKRect[] parts = [];
    SKRotationScaleMatrix[] places = [];
    SKColor[] colors = [];

    /// <summary>They look at the viewer, however their object is turned. Otherwise they lie flat on it.</summary>
    public bool FacesViewer { get => facesViewer; set => Set(ref facesViewer, value); }

    protected internal override bool IsVisible => Count > 0 && base.IsVisible;
    protected internal override bool IsOneStroke => true;
    internal override (Vector2 From, Vector2 To) Extent => (least, most);
    internal override float Margin => largest;

    // Their extent is where they are now, so that no more than that is drawn anew.
    void Measure()
    {
        (least, most, largest) = (Vector2.Zero, Vector2.Zero, 0);
        for (var i = 0; i < Count; i++)
        {
            ref var one = ref all[i];
            least = i == 0 ? one.Place : Vector2.Min(least, one.Place);
            most = i == 0 ? one.Place : Vector2.Max(most, one.Place);
            largest = Math.Max(largest, one.Size * Sizes.At(one.Age / one.Life));
        }
        var middle = Transform.LowerLeft + Transform.Size / 2;
        (least, most) = (least + middle, most + middle);
        MarkLook();
        // those that come into view were left out of the list while nobody could see them
        if (Count > 0 && !IsInSight) Owner.Drawing.MarkPlaces();
    }

    protected internal override void Draw(DrawPen pen)
    {
        var image = (picture ?? softDot.Get(MakeSoftDot)).Image;
        if (image is null) return;
        var length = (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(32, Count));
        if (parts.Length != length) (parts, places, colors) = (new SKRect[length], new SKRotationScaleMatrix[length], new SKColor[length]);
        var matrix = pen.Canvas.TotalMatrix;
        if (facesViewer) pen.Canvas.ResetMatrix();
        for (var i = 0; i < Count; i++)
        {
            ref var one = ref all[i];
            var share = one.Age / one.Life;
            var place = new SKPoint(pen.Box.MidX + one.Place.X, pen.Box.MidY - one.Place.Y);
            var scale = one.Size * Sizes.At(share) / image.Width;
            if (facesViewer)
            {
                scale *= ScaleAt(matrix, place);
                place = matrix.MapPoint(place);
            }
            parts[i] = new SKRect(0, 0, image.Width, image.Height);
            places[i] = SKRotationScaleMatrix.Create(scale, -one.Angle, place.X, place.Y, image.Width / 2f, image.Height / 2f);
            colors[i] = Colors.At(share).ToBytes();
        }
        Array.Clear(places, Count, length - Count);
        var paint = pen.Fill(Color);
        using var light = pen.Light(Color);
        paint.ColorFilter = light;
        pen.Canvas.DrawAtlas(image, parts, places, colors, SKBlendMode.Modulate, new SKSamplingOptions(SKFilterMode.Linear), paint);
        paint.ColorFilter = null;
    }

    // The longer side of what a unit becomes: the shorter one is only seen from aslant.
    static float ScaleAt(in SKMatrix matrix, SKPoint at)
    {
        var depth = matrix.Persp0 * at.X + matrix.Persp1 * at.Y + matrix.Persp2;
        var seen = matrix.MapPoint(at);
        var across = new Vector2(matrix.ScaleX - seen.X * matrix.Persp0, matrix.SkewY - seen.Y * matrix.Persp0);
        var along = new Vector2(matrix.SkewX - seen.X * matrix.Persp1, matrix.ScaleY - seen.Y * matrix.Persp1);
        return MathF.Sqrt(Math.Max(across.LengthSquared(), along.LengthSquared())) / depth;
    }

    static Picture MakeSoftDot() => Picture.Draw(48, 48, static canvas =>
    {
        using var light = SKShader.CreateRadialGradient(new SKPoint(24, 24), 24, [SKColors.White, SKColors.White.WithAlpha(110), SKColors.White.WithAlpha(0)], [0, 0.25f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = light };
        canvas.DrawPaint(paint);
    });

    protected internal override void OnDestroy()
    {
        base.OnDestroy();
        picture?.Dispose();
    }
}
