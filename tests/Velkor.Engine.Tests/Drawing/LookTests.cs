using System.Numerics;
using SkiaSharp;

namespace Velkor.Engine.Tests;

public sealed class LookTests : DrawnTest
{
    static readonly Shader plain = new("plain", "uniform shader _MainTex; half4 main(float2 p) { return _MainTex.eval(p); }");

    [Theory]
    [InlineData(Blend.Normal, 5, 10, 128, 64, 255)]
    [InlineData(Blend.Add, 1, 1, 255, 128, 255)]
    [InlineData(Blend.Screen, 0, 0, 191, 112, 255)]
    [InlineData(Blend.Multiply, 2, 0, 64, 16, 0)]
    [InlineData(Blend.MultiplyTwice, 2, 3, 128, 32, 0)]
    public void A_blend_is_the_same_for_a_plain_look_a_line_and_a_shader(Blend blend, int upperFactor, int lowerFactor, byte red, byte green, byte blue)
    {
        Box(Stage.Root, new Color(0.5f, 0.25f, 0), 0, 0, 300);
        var light = new Color(0.5f, 0.25f, 1);
        Box(Stage.Root, light, 0, 0).Blend = blend;
        var several = Box(Stage.Root, light, 100, 0);
        (several.LineColor, several.LineWidth, several.Blend) = (light, 10, blend);
        var shaded = Box(Stage.Root, light, 200, 0);
        shaded.Material = new ShaderMaterial(plain);
        if (upperFactor == lowerFactor && upperFactor == 0) shaded.Blend = blend;
        shaded.Material.SetFloat("_SrcBlend", upperFactor);
        shaded.Material.SetFloat("_DstBlend", lowerFactor);
        Draw();
        foreach (var x in new[] { 50, 104, 150, 250 }) IsNear(new SKColor(red, green, blue), At(x, 50));
        // at rest the shader's picture is drawn in its place
        for (var i = 0; i < 3; i++)
        {
            Box(Stage.Root, Color.White, 280, 80, 5 + i);
            Draw();
            IsNear(new SKColor(red, green, blue), At(250, 50));
        }
    }

    [Fact]
    public void What_darkens_leaves_the_corners_of_a_round_card_clear()
    {
        var card = Stage.Root.New("card").At(Point.TopLeft, 200, 200);
        card.Add<Sheet>();
        var face = card.New("face").Fill().Add<Panel>();
        (face.Radius, face.Color) = (100, new Color(1, 1, 0));
        var effect = card.New("effect").Fill().Add<Panel>();
        (effect.Blend, effect.Color) = (Blend.Multiply, new Color(1, 0.5f, 1));
        Draw();
        Assert.Equal(SKColors.Black, At(5, 5));
        IsNear(new SKColor(255, 128, 0), At(100, 100));
    }

    [Fact]
    public void A_one_sided_face_is_neither_seen_nor_pressed_nor_reached_from_behind()
    {
        var card = Stage.Root.New("card").At(Point.Centre, 200, 300);
        var back = card.New("back").Fill();
        back.Transform.EulerDegrees = new Vector3(0, 180, 0);
        back.Add(new Sheet { OneSided = true, CatchesPointer = true });
        back.New("ground").Fill().Add<Panel>().Color = new Color(0, 0, 1);
        var front = card.New("front").Fill();
        front.Add(new Sheet { OneSided = true, CatchesPointer = true });
        front.New("ground").Fill().Add<Panel>().Color = new Color(1, 0, 0);
        var button = front.New("button").At(Point.Centre, 60, 60).Add<Panel>();
        button.CatchesPointer = true;
        button.Owner.Add<Button>();
        Draw();
        Assert.Equal(SKColors.Red, At(300, 600));
        Assert.Same(button, Stage.Drawing.At(Stage.Size / 2));
        card.Transform.EulerDegrees = new Vector3(0, 180, 0);
        Draw();
        Assert.Equal(SKColors.Blue, At(300, 600));
        Assert.Same(back.Get<Sheet>(), Stage.Drawing.At(Stage.Size / 2));
        Assert.DoesNotContain(button.Owner, Stage.Drawing.FindSeen());
        Press(Key.Tab);
        Assert.Null(Stage.Input.Selection.Current);
    }

    [Fact]
    public void Another_surface_shows_a_sheet_as_it_is_also_one_that_is_out_of_sight()
    {
        var card = Stage.Root.New("card").At(Point.TopLeft, 100, 100, -500);
        var sheet = card.Add<Sheet>();
        var face = Box(card, new Color(1, 0, 0), 0, 0);
        var mirror = Box(Stage.Root, Color.White, 200, 200, 200);
        mirror.Material = new ShaderMaterial(new Shader("mirror", "uniform shader _Face; half4 main(float2 p) { return _Face.eval(p).gbra; }"));
        mirror.Material.SetSheet("_Face", sheet);
        Draw();
        Assert.Equal(SKColors.Blue, At(390, 390));
        face.Color = new Color(0, 1, 0);
        Draw();
        Assert.Equal(SKColors.Red, At(390, 390));
        Assert.False(Draw());
    }

    [Fact]
    public void Textures_wrap_as_they_were_told_and_colours_may_be_brighter_than_white()
    {
        using var halves = Picture.Draw(10, 10, static canvas =>
        {
            canvas.Clear(SKColors.Red);
            canvas.ClipRect(new SKRect(5, 0, 10, 10));
            canvas.Clear(SKColors.Blue);
        });
        var shader = new Shader("wrap", "uniform shader _Ramp; half4 main(float2 p) { return _Ramp.eval(p + float2(100, 0)); }");
        foreach (var (wrap, x) in new[] { (Wrap.Clamp, 0), (Wrap.Repeat, 100), (Wrap.Mirror, 200) })
        {
            halves.WrapX = wrap;
            var box = Box(Stage.Root, Color.White, x, 0);
            box.Material = new ShaderMaterial(shader);
            box.Material.SetPicture("_Ramp", halves);
        }
        var bright = Stage.Root.New("bright").At(Point.TopLeft, 100, 100, 0, -200).Add<Image>();
        (bright.Picture, bright.Color) = (Picture.Draw(1, 1, static canvas => canvas.Clear(new SKColor(50, 50, 50))), new Color(2, 1, 1));
        Draw();
        Assert.Equal((SKColors.Blue, SKColors.Red, SKColors.Blue), (At(10, 50), At(110, 50), At(210, 50)));
        IsNear(new SKColor(100, 50, 50), At(50, 250));
    }

    static void IsNear(SKColor expected, SKColor actual)
    {
        var away = Math.Max(Math.Abs(expected.Red - actual.Red), Math.Max(Math.Abs(expected.Green - actual.Green), Math.Abs(expected.Blue - actual.Blue)));
        Assert.True(away <= 2, $"{actual} is seen in place of {expected}.");
    }
}
