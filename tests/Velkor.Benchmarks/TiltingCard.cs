using System.Numerics;
using BenchmarkDotNet.Attributes;
using Velkor.Engine;

namespace Velkor.Benchmarks;

/// <summary>A large card leans to and fro with foil over its whole face. A frame should take less than 10 ms without a graphics card.</summary>
public class TiltingCard : DrawnBenchmark
{
    CardFace card = null!;
    int frame;

    protected override void Build()
    {
        var stand = Stage.Root.New("stand").At(Point.Centre, 626, 870);
        stand.Transform.Perspective = 1600;
        card = CardFace.Build(stand.New("card").Fill(), 0.85f, hasFoil: true);
        card.Name = "Tilting";
        BeginDrawing();
    }

    [Benchmark]
    public void Leaning()
    {
        frame++;
        var lean = new Vector2(MathF.Sin(frame * 0.07f), MathF.Cos(frame * 0.05f));
        card.Transform.EulerDegrees = new Vector3(lean.Y, -lean.X, 0) * 22;
        card.Foil!.SetVector("_Tilt", lean);
        Step();
    }
}
