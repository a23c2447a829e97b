using System.Numerics;
using BenchmarkDotNet.Attributes;
using Velkor.Engine;

namespace Velkor.Benchmarks;

/// <summary>
/// Five cards fly out of a pack and turn, with three hundred sparks around them. A frame should take less than 10 ms without a graphics card, and none
/// more than 50, the first included: the cards lie ready out of sight before.
/// </summary>
public class OpenedPack : DrawnBenchmark
{
    const int Cards = 5;

    readonly List<CardFace> cards = [];
    Particles sparks = null!;
    Group hidden = null!;
    int frame;

    protected override void Build()
    {
        var room = Stage.Root.New("room").Fill();
        room.Transform.Perspective = 1800;
        hidden = room.Add(new Group { Alpha = 0 });
        for (var i = 0; i < Cards; i++)
        {
            var card = CardFace.Build(room.New($"card {i}").At(Point.Centre, 294, 410), 0.4f, hasFoil: i == 2);
            card.Name = $"Card {i}";
            cards.Add(card);
        }
        sparks = Stage.Root.New("sparks").At(Point.Centre, 0, 0).Add(new Particles
        {
            Blend = Blend.Add, Life = new(0.5f, 1.5f), Size = new(14, 46), Speed = new(150, 1100), Direction = new(20, 160), Pull = new Vector2(0, -700), Drag = 1.1f,
        });
        BeginDrawing();
        // what is drawn for the first time takes long
        sparks.Emit(1);
        for (var i = 0; i < 10; i++) Step();
    }

    [Benchmark]
    public void Opened()
    {
        frame++;
        hidden.Alpha = 1;
        var since = frame % 90;
        if (since == 1) sparks.Emit(300 - sparks.Count);
        for (var i = 0; i < Cards; i++)
        {
            var way = MathF.Min(1, since / 40f);
            cards[i].Transform.AnchoredPosition = new Vector2((i - 2) * 110, 60 - MathF.Abs(i - 2) * 40) * way;
            cards[i].Transform.EulerDegrees = new Vector3(0, 60 * (1 - way), (2 - i) * 6 * way);
        }
        cards[2].Foil!.SetVector("_Tilt", new Vector2(MathF.Sin(frame * 0.07f), 0));
        Step();
    }
}
