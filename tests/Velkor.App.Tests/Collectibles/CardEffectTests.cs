using System.Numerics;
using SkiaSharp;
using Velkor.Backend.Worlds;
using Velkor.Caching;
using Velkor.Collectibles;
using Velkor.Core.AdjustableVisuals;
using Velkor.Engine;
using Velkor.InspectMode;
using Velkor.Testing;
using Velkor.Textures;

namespace Velkor.App.Tests.Collectibles;

public sealed class CardEffectTests : AppTest
{
    readonly VfxController effects = new();
    VfxView front = null!, back = null!;
    VfxViewData places = null!;

    /// <summary>A grey card with a white foot that fills most of the window, with a place for effects on either side.</summary>
    void ShowCard()
    {
        App.PrepareApp();
        App.Stage.Root.New("Tilt").Add<GyroscopeManager>();
        App.Stage.Root.New("Effects").Add(new CollectibleVfxFactory { CommonVFXTemplateGroup = VfxTemplates.Common });
        App.Open(root =>
        {
            root.Transform.Perspective = 2000;
            var card = root.New("Card").At(Point.Centre, 552, 768);
            card.Add(new Panel { Color = new Color(0.4f, 0.4f, 0.4f), CatchesPointer = true });
            var face = card.New("Face").Fill();
            var sheet = face.Add(new Sheet { OneSided = true });
            face.New("Ground").Fill().Add<Panel>().Color = new Color(0.4f, 0.4f, 0.4f);
            face.New("Foot").Bottom(40).Add<Panel>();
            (front, back) = (VfxView.Over(card, VfxPlaces.MeshFront, sheet), VfxView.Over(card.New("Other side").Fill(), VfxPlaces.MeshBack));
            back.Owner.Parent!.Transform.EulerDegrees = new Vector3(0, 180, 0);
            places = new VfxViewData(new(VfxViewData.Front, front), new(VfxViewData.Back, back));
        });
        App.Step();
    }

    static CollectibleModel Card(params (int Channel, string Id)[] named) => new(new UnopenableCollectibleDefinitionDTO
    {
        PrimaryName = "Ada",
        Options = new OptionsDTO { VfxChannels = [.. named.GroupBy(static one => one.Channel).Select(static side => new VfxChannelDTO { Channel = side.Key, VfxData = [.. side.Select(static one => new VfxChannelDTO.VfxDataDTO { Id = one.Id })] })] },
    }, "me");

    static void Define(string id, string template, string color = "#FFFFFF", params (string Key, object? Value)[] options) => VfxManager.Instance.Initialize(
        [new CollectibleVfxDefinitionDTO { Id = id, Template = template, Color = new VfxColor { Primary = color }, Intensity = 1, Options = options.ToDictionary(static one => one.Key, static one => one.Value) }]);

    void Load(CollectibleModel card)
    {
        App.Await(() => effects.Initialize(places, card));
        effects.SetActive(VfxViewData.Front, true);
        effects.SetActive(VfxViewData.Back, true);
        App.Step();
    }

    /// <summary>The colours of the card at some points, from the left to the right.</summary>
    Color[] Seen()
    {
        using var shot = SKBitmap.FromImage(App.Look());
        var area = App.Stage.Drawing.SeenArea(front.Owner.Parent!);
        return [.. Enumerable.Range(1, 9).Select(i => shot.GetPixel((int)(area.Left + area.Width * i / 10), (int)(area.Top + area.Height * i / 10))).Select(pixel => new Color(pixel.Red / 255f, pixel.Green / 255f, pixel.Blue / 255f))];
    }

    void Tilt(float right, float up)
    {
        App.Stage.Input.Move(0, App.Stage.Size / 2 + new Vector2(right, -up));
        App.Step(60);
    }

    [Fact]
    public void Foil_lies_on_its_side_only_wanders_as_the_card_leans_and_goes_with_the_card()
    {
        ShowCard();
        var plain = Seen();
        Define("gold", "foil", "#FF8000");
        Define("facets", "foil", "#00FF00", ("pattern", "Facets"), ("blend", "Transparency"));
        Load(Card((VfxViewData.Back, "facets")));
        Assert.Equal(plain, Seen());
        Load(Card((VfxViewData.Front, "gold")));
        var shining = Seen();
        Assert.NotEqual(plain, shining);
        Assert.All(shining, color => Assert.True(color.R >= color.G && color.G >= color.B, $"{color} is no gold on grey."));
        App.Step(5);
        Assert.Equal(shining, Seen());
        front.Owner.Parent!.Transform.EulerDegrees = new Vector3(0, 12, 0);
        App.Step();
        Assert.NotEqual(shining, Seen());

        front.Owner.Parent.Transform.EulerDegrees = new Vector3(0, 180, 0);
        App.Step();
        Assert.Equal(plain, Seen());
        Load(Card((VfxViewData.Back, "facets")));
        Assert.Contains(Seen(), color => color.G > color.R + 0.02f);
        front.Owner.Parent.Transform.EulerDegrees = Vector3.Zero;
        effects.Cleanup();
        App.Step();
        Assert.Equal(plain, Seen());
    }

    [Fact]
    public void An_effect_that_is_missing_or_wrong_leaves_the_card_and_the_other_effects_as_they_are()
    {
        ShowCard();
        Define("unknown", "origami");
        Define("wrong", "sparkle", "#FFFFFF", ("size", "large"));
        Define("gold", "foil", "#FF8000");
        App.ExpectError("VFX template is unknown! vfxId='origami' pairingKey='mesh-front'");
        App.ExpectError("key=size");
        var plain = Seen();
        Load(Card((VfxViewData.Front, "unknown"), (VfxViewData.Front, "wrong"), (VfxViewData.Front, "gold")));
        Assert.NotEqual(plain, Seen());
    }

    [Fact]
    public void A_finger_paints_light_that_fades_and_the_next_card_is_clean()
    {
        ShowCard();
        Define("paint", "touchpaint", "#FFFFFF", ("trail", "ShortTrail"), ("brush", 2f));
        var card = Card((VfxViewData.Front, "paint"));
        Load(card);
        var plain = Seen();
        Assert.True(effects.HasInteractionLayer(InteractionLayer.Vfx, VfxViewData.Front));
        Assert.False(effects.HasInteractionLayer(InteractionLayer.Vfx, VfxViewData.Back));
        App.FindObject("Card").Drag(-250, 0);
        Assert.Equal(plain, Seen());

        effects.EnableInteraction(InteractionLayer.Vfx, true);
        App.FindObject("Card").Drag(-250, 0, 6);
        var painted = Seen();
        Assert.True(painted[4].G > plain[4].G + 0.1f && painted[8] == plain[8], string.Join(", ", painted));
        App.Wait(3.2);
        Assert.Equal(plain, Seen());

        App.Stage.Input.Press(0, App.Stage.Size / 2);
        App.Wait(5);
        Assert.NotEqual(plain, Seen());
        App.Stage.Input.Release(0, App.Stage.Size / 2);
        App.Wait(3.2);
        Assert.Equal(plain, Seen());

        App.FindObject("Card").Drag(-250, 0, 6);
        Load(card);
        Assert.Equal(plain, Seen());
    }

    [Fact]
    public void Sparks_come_when_the_card_is_moved_touched_or_shaken_and_else_nothing_stirs()
    {
        ShowCard();
        Define("stars", "sparkle", "#FFFFFF", ("interval", "0.02,0.04"));
        Define("sparks", "burst");
        Define("glitter", "shake");
        Load(Card((VfxViewData.Front, "stars"), (VfxViewData.Front, "sparks"), (VfxViewData.Front, "glitter")));
        var sprays = front.Owner.GetAllBelow<CollectibleVfx>().ConvertAll(static vfx => vfx.Sprays[0]);
        Assert.Equal(3, sprays.Count);
        App.Step(30);
        Assert.All(sprays, static spray => Assert.Equal(0, spray.Count));
        effects.EnableInteraction(InteractionLayer.Vfx, true);
        App.FindObject("Card").Press();
        Assert.InRange(sprays[1].Count, 20, 30);
        for (var i = 0; i < 12; i++)
        {
            App.Stage.Input.Move(0, App.Stage.Size / 2 + new Vector2(i % 2 == 0 ? 200 : -200, 0));
            App.Step(4);
        }
        Assert.InRange(sprays[0].Count, 5, 50);
        Assert.All(sprays[0].Points!, point => Assert.InRange(point.Y, -512, -455));
        Assert.InRange(sprays[2].Count, 60, 400);
        App.Wait(6);
        Assert.All(sprays, static spray => Assert.Equal(0, spray.Count));
    }

    [Fact]
    public void Whoever_wants_no_decoration_sees_it_go_at_once_and_is_not_surprised_later()
    {
        ShowCard();
        App.Await(() => AdjustableVisualManager.Create().StartupAsync());
        Define("glitter", "shake");
        Load(Card((VfxViewData.Front, "glitter")));
        var flakes = front.Owner.GetBelow<CollectibleVfx>()!.Sprays[0];
        Shake();
        Assert.True(flakes.Count > 0);
        AdjustableVisualManager.Existing.SetValue(KeyType.Ambient, false);
        Assert.Equal(0, flakes.Count);
        Shake();
        AdjustableVisualManager.Existing.SetValue(KeyType.Ambient, true);
        Assert.Equal(0, flakes.Count);
        App.Wait(2);
        Shake();
        Assert.True(flakes.Count > 0);

        void Shake()
        {
            for (var i = 0; i < 12; i++)
            {
                App.Stage.Input.Move(0, App.Stage.Size / 2 + new Vector2(i % 2 == 0 ? 200 : -200, 0));
                App.Step(4);
            }
        }
    }

    [Fact]
    public void Whoever_leafs_through_cards_in_haste_keeps_none_of_their_pictures()
    {
        App.PrepareApp().StartAsGuest();
        App.Open(root => front = VfxView.Over(root.New("Card").At(Point.Centre, 552, 768), VfxPlaces.MeshFront));
        places = new VfxViewData(new VfxViewData.VfxViewDetails(VfxViewData.Front, front));
        Load(Card((VfxViewData.Front, "foil-gold")));
        effects.Cleanup();
        // so many pictures are on their way that the next card's has to wait
        var others = WorldCatalogue.Of("pellan").Packs.Take(20).Select(static pack => TextureManager.Existing.FetchTextureAsync(URLs.GetFullSizePackImageUrl(pack.Id))).ToList();
        _ = effects.Initialize(places, Card((VfxViewData.Front, "foil-rainbow")));
        Load(Card((VfxViewData.Front, "foil-gold")));
        App.Until(() => others.TrueForAll(static other => other.IsCompleted));
        effects.Cleanup();
        MemoryCacheManager.Existing.Clear(1);
        Assert.Null(MemoryCacheManager.Existing.GetTexture(URLs.GetVfxDefinitionImageSamplerUrl("sampler-gold")!, default));
    }

    [Fact]
    public void A_timeline_adds_an_effect_to_any_card_and_leads_it()
    {
        ShowCard();
        var plain = Seen();
        var generator = App.Stage.Root.New("Celebration").Add(new CollectibleVfxGeneratorTrack
        {
            VfxData = new([VfxViewData.Front], [VfxPlaces.MeshFront], ["foil"]) { Colors = new Dictionary<VfxColorDataKey, Color> { [VfxColorDataKey.Primary] = new(1, 0, 0) } },
        });
        App.Await(() => generator.Initialize(null, places));
        var light = CollectibleVfxGeneratorTrack.MaterialFloat("light", CollectibleVfx.MaterialOptions.SurfaceMaterial, "_Intensity");
        light.Clips.Add(new ValueClip<float>(1, 1, 1.5f));
        var player = generator.Owner.Add<TimelinePlayer>().Add(light);
        player.Bind("light", generator);
        player.Duration = 3;
        player.Play();
        App.Wait(0.5);
        Assert.Equal(plain, Seen());
        App.Wait(1);
        Assert.Contains(Seen(), color => color.R > color.G + 0.2f);
        App.Wait(1);
        Assert.Equal(plain, Seen());
        generator.Cleanup();
        Assert.Empty(front.Owner.GetAllBelow<CollectibleVfx>());
    }

    [Theory]
    [InlineData("warm", true, 3, 1, 0.5f)]
    [InlineData("cold", false, 0, 2, 0.25f)]
    [InlineData(null, null, 0, 2, 0.25f)]
    public void The_options_of_an_effect_choose_what_is_written(string? mood, bool? isDay, float seed, float light, float deep)
    {
        App.PrepareApp();
        using var material = new ShaderMaterial(Velkor.UI.Shaders.Get("CardSheen"));
        var options = new Dictionary<string, object?> { ["tilt"] = "0.5,1" };
        if (mood is not null) options["mood"] = mood;
        if (isDay is not null) options["day"] = isDay;
        var setter = new ShaderGroupSetter(
            new ShaderVectorSetter("tilt") { Value = new Vector4(9), AttributeKey = "tilt", PositionKeys = [null, null, "none"] },
            new ShaderStringSelectionFloatSetter("seed") { Value = 0, AttributeKey = "mood", FloatList = new Dictionary<string, float> { ["warm"] = 3 } },
            new ShaderBoolSetter("day") { Value = false, AttributeKey = "day" },
            new ShaderStringSelectionSetter("mood")
            {
                SetterList = new Dictionary<string, BaseShaderSetter> { ["warm"] = new ShaderFloatSetter("light") { Value = 1 } }, DefaultSetter = new ShaderFloatSetter("light") { Value = 2 },
            },
            new ShaderPassFailSetter("day", static value => value is true) { SuccessSetter = new ShaderFloatSetter("deep") { Value = 0.5f }, FailSetter = new ShaderFloatSetter("deep") { Value = 0.25f } });
        var data = new VfxDataModel(VfxViewData.Front, new CollectibleVfxDefinitionModel("any", 1, attributeValues: options));
        Assert.Equal((true, null), App.Await(() => setter.Apply([material], new CollectibleVfxData(null!, null!, null, data), default)));
        Assert.Equal((new Vector4(0.5f, 1, 9, 9), seed, light, deep, isDay == true ? 1 : 0),
            (material.GetVector("tilt"), material.GetFloat("seed"), material.GetFloat("light"), material.GetFloat("deep"), material.GetFloat("day")));
    }
}
