using SkiaSharp;
using Velkor.UI;

namespace Velkor.Trophies;

/// <summary>The cabinet in which trophies stand: red velvet in a frame of brass, behind glass.</summary>
static class Cabinet
{
    const float Frame = 5;
    static readonly Color brass = Color.Parse("#C79A5B"), darkBrass = Color.Parse("#7D5628"), shine = Color.Parse("#FFD9AE");

    public static readonly Color Velvet = Color.Parse("#5B1B2B"), DarkVelvet = Color.Parse("#22090F");

    /// <summary>Makes the cabinet and gives its inside.</summary>
    public static SceneObject Make(SceneObject parent)
    {
        var item = parent.New("Cabinet").Asks(0, 0, 1, 1);
        item.AddPanel("Frame", brass, Space.OneAndHalf, 12).Fill().Get<Panel>()!.LowerColor = darkBrass;
        var inside = item.New("Inside").Fill(Frame, Frame, Frame, Frame);
        inside.Add(new Mask { Radius = Space.Corner });
        inside.AddWall(Velvet, DarkVelvet, Color.Parse("#B4505C").WithAlpha(0.28f));
        return inside;
    }

    /// <summary>A shelf of glass; whoever adds it says where it is.</summary>
    public static SceneObject AddShelf(SceneObject parent)
    {
        var glass = parent.New("Glass");
        glass.Add(new Panel { Color = shine.WithAlpha(0.26f), LowerColor = shine.WithAlpha(0.04f) });
        glass.New("Edge").Top(4).Add(new Panel { Color = Color.Parse("#FFE3BF").WithAlpha(0.9f) });
        return glass;
    }
}

/// <summary>A lamp that shines down on one thing, and the glow around that.</summary>
sealed class ShelfLamp : Graphic
{
    static readonly Color light = Color.Parse("#FFC477");
    float on = 1;

    /// <summary>From 0, off, to 1.</summary>
    public float On { get => on; set => Set(ref on, value); }

    public static readonly MotionProperty<ShelfLamp, float> OnProperty = new(static lamp => lamp.On, static (lamp, value) => lamp.On = value);

    public ShelfLamp() => Blend = Blend.Screen;

    protected override bool IsVisible => on > 0;

    protected override void Draw(DrawPen pen)
    {
        var box = pen.Box;
        using var builder = new SKPathBuilder();
        builder.MoveTo(box.MidX - box.Width * 0.07f, 0);
        builder.LineTo(box.MidX + box.Width * 0.07f, 0);
        builder.LineTo(box.MidX + box.Width * 0.36f, box.Height);
        builder.LineTo(box.MidX - box.Width * 0.36f, box.Height);
        builder.Close();
        using var cone = builder.Detach();
        var save = pen.Canvas.Save();
        using (var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 12))
        using (var fall = SKShader.CreateLinearGradient(new(0, 0), new(0, box.Height), [light.ToSkia(0.34f * on), light.ToSkia(0.05f * on)], SKColorSpace.CreateSrgb(), null, SKShaderTileMode.Clamp))
        {
            var paint = pen.Fill(Color.White);
            (paint.MaskFilter, paint.Shader) = (soft, fall);
            pen.Canvas.DrawPath(cone, paint);
            (paint.MaskFilter, paint.Shader) = (null, null);
        }
        var middle = new SKPoint(box.MidX, box.Height * 0.7f);
        var pool = SKShader.CreateRadialGradient(middle, box.Width * 0.5f, [light.ToSkia(0.5f * on), light.ToSkia(0.18f * on), light.ToSkia(0)],
            SKColorSpace.CreateSrgb(), [0, 0.5f, 1], SKShaderTileMode.Clamp);
        pen.Pour(box, pool, SKBlendMode.Screen);
        pen.Canvas.RestoreToCount(save);
    }
}
