using System.Numerics;
using BenchmarkDotNet.Attributes;
using SkiaSharp;
using Velkor.Engine;
using Velkor.Engine.Text;

namespace Velkor.Benchmarks;

/// <summary>
/// Forty rows and a live card, each part of which moves and changes its colour in every frame, and the same draws written by hand. The engine may
/// take 1.2 times as long.
/// </summary>
public class EverythingChanges : DrawnBenchmark
{
    const int Rows = 40;
    const string Glow = """
        uniform float _Time;
        half4 main(float2 p)
        {
            float a = sin(p.x * 0.03 + _Time) * cos(p.y * 0.02 - _Time);
            float b = sin((p.x + p.y) * 0.01 + _Time * 2.0);
            return half4(half(0.5 + 0.5 * a), half(0.4 + 0.3 * b), half(0.6 + 0.4 * a * b), 1);
        }
        """;

    readonly List<(SceneObject Item, Graphic[] Parts)> rows = [];
    readonly SKPaint paint = new() { IsAntialias = true };
    readonly SKSamplingOptions sampling = new(SKFilterMode.Linear);
    TextLayout[] names = [], lines = [];
    Shader shader = null!;
    ShaderMaterial material = null!;
    Picture picture = null!;
    int frame;

    protected override void Build()
    {
        shader = new Shader("glow", Glow);
        material = new ShaderMaterial(shader);
        picture = SamplePicture.Make(80);
        for (var i = 0; i < Rows; i++) rows.Add(BuildRow(i));
        Stage.Root.New("card").At(Point.TopLeft, 300, 420, 225, -60).Add<Panel>().Material = material;
        names = [.. Enumerable.Range(0, Rows).Select(i => TextLayout.Create(RichText.Plain(Name(i)), new TextStyle { Size = 28 }, 500))];
        lines = [.. Enumerable.Range(0, Rows).Select(i => TextLayout.Create(RichText.Plain(Line(i)), new TextStyle { Size = 22 }, 520))];
        BeginDrawing();
    }

    (SceneObject Item, Graphic[] Parts) BuildRow(int index)
    {
        var at = Place(index);
        var row = Stage.Root.New($"row {index}").At(Point.TopLeft, 700, 90, at.X, -at.Y);
        var ground = row.Add<Panel>();
        ground.Radius = 12;
        var face = row.New("face").At(Point.TopLeft, 80, 80, 8, -5).Add<Image>();
        var icon = row.New("icon").At(Point.TopLeft, 41, 41, 640, -25).Add<Image>();
        (face.Picture, icon.Picture) = (picture.Share(), picture.Share());
        var name = row.New("name").At(Point.TopLeft, 500, 38, 100, -10).Add<Label>();
        (name.FontSize, name.Text) = (28, Name(index));
        var line = row.New("line").At(Point.TopLeft, 520, 34, 100, -46).Add<Label>();
        (line.FontSize, line.Text) = (22, Line(index));
        return (row, [ground, face, icon, name, line]);
    }

    static string Name(int index) => $"Row number {index} of the list";
    static string Line(int index) => $"Second line {index * 37} with more words in it";
    static Vector2 Place(int index) => new(12 + index / 13 * 6, 20 + index % 13 * 100);
    Color Now => new(0.3f + frame % 50 * 0.01f, 0.5f, 0.6f);
    float Swing => frame % 10;

    [Benchmark]
    public void Engine()
    {
        frame++;
        foreach (var (item, parts) in rows)
        {
            var at = item.Transform.AnchoredPosition;
            item.Transform.AnchoredPosition = at with { Y = -Place(item.SiblingIndex).Y - Swing };
            foreach (var part in parts) part.Color = Now;
        }
        material.SetFloat("_Time", frame * 0.02f);
        Step();
    }

    [Benchmark(Baseline = true)]
    public void ByHand()
    {
        frame++;
        Canvas.Clear(SKColors.Black);
        var now = Now;
        var color = (SKColor)new SKColorF(now.R, now.G, now.B);
        for (var i = 0; i < Rows; i++)
        {
            var at = Place(i) + new Vector2(0, Swing);
            paint.Color = color;
            Canvas.DrawRoundRect(at.X, at.Y, 700, 90, 12, 12, paint);
            using (var tint = SKColorFilter.CreateBlendMode(color, SKBlendMode.Modulate))
            {
                paint.Color = SKColors.White;
                paint.ColorFilter = tint;
                Canvas.DrawImage(picture.Image, SKRect.Create(at.X + 8, at.Y + 5, 80, 80), sampling, paint);
                Canvas.DrawImage(picture.Image, SKRect.Create(at.X + 640, at.Y + 25, 41, 41), sampling, paint);
                paint.ColorFilter = null;
            }
            names[i].Draw(Canvas, at.X + 100, at.Y + 10, 1, color);
            lines[i].Draw(Canvas, at.X + 100, at.Y + 46, 1, color);
        }
        using var values = new SKRuntimeEffectUniforms(shader.Effect) { ["_Time"] = frame * 0.02f };
        using var glow = shader.Effect.ToShader(values);
        paint.Shader = glow;
        Canvas.Save();
        Canvas.Translate(225, 60);
        Canvas.DrawRect(0, 0, 300, 420, paint);
        Canvas.Restore();
        paint.Shader = null;
        Finish();
    }
}
