using System.Numerics;
using Velkor.Collectibles;
using Velkor.Core.PropertyField;
using Velkor.Timeline.Value;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>How rare cards are celebrated when their faces are seen. All of it happens behind the card or runs once over its face, and then a rim of light stays.</summary>
static class CardCelebrations
{
    const float RimShines = 0.6f;

    static readonly Color gold = Color.Parse("#FFD36A");

    public static CelebrationFxTemplateGroup Common => new CelebrationFxTemplateGroup()
        .Add(CelebrationFxTemplateType.Reveal, CelebrationFxFactory.DEFAULT_CELEBRATION_KEY, static parent => Reveal(parent, Color.White, 0))
        .Add(CelebrationFxTemplateType.Reveal, "gold-burst", static parent => Reveal(parent, gold, 90))
        .Add(CelebrationFxTemplateType.Parallel, "Prism", static parent => Glitter(parent, 1))
        .Add(CelebrationFxTemplateType.Parallel, "Solitaire", static parent => Glitter(parent, 2));

    /// <summary>A ring of light leaves the card, and a gleam runs over its face.</summary>
    /// <param name="flakes">Scraps of foil that fly out from behind it.</param>
    static CelebrationFx Reveal(SceneObject parent, Color gleam, int flakes)
    {
        var item = parent.New("Reveal").Fill();
        var (ring, rim) = (AddRim(item, "Ring", 4, 30), AddRim(item, "Rim", 7, 12));
        var light = item.Add(new RarityLight { Rims = [ring, rim] });
        var sparks = item.New("Flakes").Fill().Add(new Particles
        {
            Blend = Blend.Add, Color = gleam, Area = new Vector2(CollectibleFactory.FaceWidth, CollectibleFactory.FaceHeight) * 0.9f, Life = new(0.6f, 1.5f), Size = new(14, 44),
            Speed = new(300, 1100), Drag = 2, Pull = new(0, -500), Sizes = new Curve<float>(1).To(0.2f, 1),
        });
        var over = Over(item, gleam, "Sheen");
        var come = item.New("Comes").Add<TimelinePlayer>()
            .Add(new CurveTrack<SceneObject, float>("ring", MotionProperty.Scale, new Curve<float>(1).To(1.13f, 0.5f, Easing.CubicOut)))
            .Add(new CurveTrack<SceneObject, float>("ring", MotionProperty.Alpha, new Curve<float>(0).To(0.8f, 0.04f).To(0, 0.5f)))
            .Add(new CurveTrack<SceneObject, float>("rim", MotionProperty.Alpha, new Curve<float>(0).To(1, 0.1f).To(RimShines, 0.9f)))
            .Add(new CurveTrack<SceneObject, float>("card", MotionProperty.Scale, new Curve<float>(1).To(1.035f, 0.12f, Easing.CubicOut).To(1, 0.5f, Easing.CubicInOut)))
            .Add(new EventTrack().At(0.02, () => sparks.Emit(flakes)))
            .Add(Running(0.9f)).Add(Shining(0.9f, 0.4f));
        var go = item.New("Goes").Add<TimelinePlayer>()
            .Add(new CurveTrack<SceneObject, float>("rim", MotionProperty.Alpha, new Curve<float>(RimShines).To(0, 0.15f)))
            .Add(new EventTrack().At(0, sparks.Clear));
        foreach (var player in new[] { come, go })
        {
            player.Bind("ring", ring.Owner);
            player.Bind("rim", rim.Owner);
            player.Bind("over", over);
        }
        var (shown, hidden) = (Play(come), Play(go));
        return item.Add(new CelebrationFx
        {
            ShowAction = shown, HideAction = hidden, DirectorSets = [shown.DirectorSet], CollectibleVfxTracks = [over], Sprays = [sparks],
            CollectiblePropertyGroup = item.Add<PropertyFieldEvaluatorGroup<CollectibleModel.Property>>().ShowModel(light),
        });
    }

    /// <summary>What a version adds that has all colours: they flash up in many small planes.</summary>
    static CelebrationFx Glitter(SceneObject parent, int times)
    {
        var item = parent.New("Glitter").Fill();
        var over = Over(item, Color.White, "Facets");
        var player = item.Add<TimelinePlayer>().Add(Running(0.7f * times)).Add(Shining(0.7f * times, 1));
        player.Bind("over", over);
        return item.Add(new CelebrationFx { ShowAction = Play(player), CollectibleVfxTracks = [over] });
    }

    /// <param name="beyond">How far it reaches beyond the card, which hides the rest of it.</param>
    static Panel AddRim(SceneObject item, string name, float beyond, float width)
    {
        var rim = item.New(name).Fill(-beyond, -beyond, -beyond, -beyond);
        rim.Add<Group>().Alpha = 0;
        return rim.Add(new Panel { Color = Color.Clear, LineWidth = width, Blend = Blend.Add, Radius = CollectibleFactory.FaceCorner + beyond });
    }

    static CollectibleVfxGeneratorTrack Over(SceneObject item, Color color, string pattern) => item.Add(new CollectibleVfxGeneratorTrack
    {
        VfxData = new([VfxViewData.Front], [VfxPlaces.MeshFront], ["foil"])
        {
            Colors = new Dictionary<VfxColorDataKey, Color> { [VfxColorDataKey.Primary] = color }, Attributes = new Dictionary<string, object?> { ["pattern"] = pattern },
        },
    });

    // the lamp goes from one side of the card to the other: half of the way towards its middle, half away from it
    static ValueTrack<CollectibleVfxGeneratorTrack, Color> Running(float seconds)
    {
        var lamp = CollectibleVfxGeneratorTrack.MaterialColor("over", CollectibleVfx.MaterialOptions.SurfaceMaterial, "_NormalOffset");
        lamp.Clips.Add(new ValueClip<Color>(0, seconds / 2, new Color(0, 1, 0, 0)) { EaseOut = seconds / 2 });
        lamp.Clips.Add(new ValueClip<Color>(seconds / 2, seconds / 2, new Color(0, -1, 0, 0)) { EaseIn = seconds / 2 });
        return lamp;
    }

    static ValueTrack<CollectibleVfxGeneratorTrack, float> Shining(float seconds, float strength)
    {
        var light = CollectibleVfxGeneratorTrack.MaterialFloat("over", CollectibleVfx.MaterialOptions.SurfaceMaterial, "_Intensity");
        light.Clips.Add(new ValueClip<float>(0, seconds, strength) { EaseIn = 0.1, EaseOut = seconds / 2 });
        return light;
    }

    static SequenceActionDirectorSet Play(TimelinePlayer player) => player.Owner.Add(new SequenceActionDirectorSet { DirectorSet = player.Owner.Add(new DirectorSet { Director = player }) });

    /// <summary>Gives rims the light that belongs to the rarity of a card.</summary>
    sealed class RarityLight : PropertyField
    {
        public required IReadOnlyList<Panel> Rims { get; init; }

        public override Task<(bool Success, string? Error)> SetValue(object? value)
        {
            if (value is not CollectibleModel card) return Failed("There is no card to take the light from");
            foreach (var rim in Rims) rim.LineColor = Rarity.Of(card).Light;
            return Done;
        }
    }
}
