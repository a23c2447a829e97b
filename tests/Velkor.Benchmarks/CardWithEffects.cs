using System.Numerics;
using BenchmarkDotNet.Attributes;
using Velkor.Collectibles;
using Velkor.Engine;

namespace Velkor.Benchmarks;

/// <summary>The rarest card fills most of the window and leans, with all its effects. A frame should take less than 10 ms without a graphics card.</summary>
public class CardWithEffects : DrawnBenchmark
{
    readonly VfxController effects = new();
    SceneObject card = null!;
    int frame;

    protected override void Build()
    {
        AppSetup.Prepare("Pellan");
        Stage.Root.New("effects").Add(new CollectibleVfxFactory { CommonVFXTemplateGroup = VfxTemplates.Common });
        var stand = Stage.Root.New("stand").At(Point.Centre, 626, 870);
        stand.Transform.Perspective = 1600;
        card = stand.New("card").Fill();
        var face = card.New("face").Fill();
        CardFace.Build(face, 0.85f, hasFoil: false).Name = "Leaning";
        var place = VfxView.Over(card, VfxPlaces.MeshFront, face.Get<Sheet>());
        VfxManager.Instance.Initialize(
        [
            new() { Id = "foil", Template = "foil", Intensity = 1, Options = { ["pattern"] = "Facets" } }, new() { Id = "stars", Template = "sparkle", Intensity = 1 },
            new() { Id = "glitter", Template = "shake", Intensity = 1 },
        ]);
        var options = new OptionsDTO { VfxChannels = [new() { Channel = VfxViewData.Front, VfxData = [new() { Id = "foil" }, new() { Id = "stars" }, new() { Id = "glitter" }] }] };
        var loading = effects.Initialize(new VfxViewData(new VfxViewData.VfxViewDetails(VfxViewData.Front, place)), new CollectibleModel(new() { Options = options }, "me"));
        if (!loading.IsCompletedSuccessfully || !loading.Result.Success) throw new InvalidOperationException("The effects cannot be set up.");
        effects.SetActive(VfxViewData.Front, true);
        BeginDrawing();
    }

    [Benchmark]
    public void Leaning()
    {
        frame++;
        card.Transform.EulerDegrees = new Vector3(MathF.Cos(frame * 0.05f), -MathF.Sin(frame * 0.07f), 0) * 22;
        foreach (var spray in effects.Effects.SelectMany(static vfx => vfx.Sprays)) spray.Emit(frame % 3 == 0 ? 1 : 0);
        Step();
    }
}
