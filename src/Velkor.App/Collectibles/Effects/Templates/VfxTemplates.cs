using System.Numerics;
using SkiaSharp;
using Velkor.Core.AdjustableVisuals;
using Velkor.Core.PropertyField;
using Velkor.Engine.Text;
using Velkor.UI;
using static Velkor.Collectibles.CollectibleVfx;
using static Velkor.Collectibles.ShaderTextureSetter;

namespace Velkor.Collectibles;

/// <summary>The effects that cards can name. What each option does stands beside it; <c>--scene Effects</c> shows them all.</summary>
static partial class VfxTemplates
{
    static readonly string[] tilting = [VfxPlaces.MeshFront, VfxPlaces.MeshBack], flat = [VfxPlaces.UIFront, VfxPlaces.UIBack], all = [.. tilting, .. flat];

    public static CollectibleVfxTemplateGroup Common => new CollectibleVfxTemplateGroup()
        .Add("foil", static parent => Foil(parent, isFlat: false), tilting)
        .Add("foil", static parent => Foil(parent, isFlat: true), flat)
        .Add("sparkle", Sparkle, all)
        .Add("touchpaint", Paint, all)
        .Add("burst", Burst, all)
        .Add("sticker", Sticker, all)
        .Add("shake", Shake, all);

    /// <summary>Light that runs over the card as it leans. "pattern": "Sheen" or "Facets"; "blend": see <see cref="ShaderBlendModeSetter.BlendMode"/>.</summary>
    static CollectibleVfx Foil(SceneObject parent, bool isFlat)
    {
        var surface = parent.New("Foil").Fill();
        var plane = surface.Add(new Panel { OneSided = true });
        return surface.Add(new CollectibleVfx
        {
            AttributesSequence =
            [
                new VfxAttributeAssignMaterialFromKeyMap(MaterialOptions.SurfaceMaterial, "pattern") { KeyMaterialList = new Dictionary<string, Func<ShaderMaterial>> { ["Facets"] = static () => Lit("CardFacets") } },
                new VfxAttributeShaderControl(MaterialOptions.SurfaceMaterial,
                [
                    new ShaderColorSetter("_Color") { Value = Color.White, DataKey = VfxColorDataKey.Primary },
                    new ShaderTextureSetter("_Ramp") { TextureOption = TextureOptions.DataSampler, Wrap = Wrap.Repeat },
                    new ShaderTextureSetter("_Mask") { TextureOption = TextureOptions.DataMask },
                    new ShaderFloatSetter("_Scale") { Value = 1, AttributeKey = "scale" },
                    new ShaderBlendModeSetter { Value = ShaderBlendModeSetter.BlendMode.Add, AttributeKey = "blend" },
                    // what leans is lit anew by itself
                    .. isFlat ? [new ShaderGyroSetter()] : Array.Empty<BaseShaderSetter>(),
                ]),
            ],
        }).Cover(MaterialOptions.SurfaceMaterial, Lit("CardSheen"), plane);
    }

    /// <summary>Stars that light up where the mask, or the card itself, is bright. "interval": seconds between two; "size".</summary>
    static CollectibleVfx Sparkle(SceneObject parent)
    {
        var surface = parent.New("Sparkle").Fill();
        var stars = surface.Add(new Particles
        {
            OneSided = true, Blend = Blend.Add, Picture = star.Get(MakeStar).Share(), Speed = new(0, 24), Direction = 90, Turn = new(-14, 14), Spin = new(-20, 20),
            Colors = new Curve<Color>(Color.White), Sizes = new Curve<float>(0).To(1, 0.3f, Easing.CubicOut).To(0, 1, Easing.QuadraticIn),
        });
        OnlyIfWanted(stars);
        return surface.Add(new CollectibleVfx
        {
            Sprays = [stars],
            AttributesSequence =
            [
                new VfxAttributeParticleColor(stars),
                new VfxAttributeParticleMinMaxProperty(VfxAttributeParticleMinMaxProperty.ParticlePropertyOptions.Size, "size", new(24, 96), stars),
                new VfxAttributeParticleMinMaxProperty(VfxAttributeParticleMinMaxProperty.ParticlePropertyOptions.Lifetime, "life", new(0.5f, 1.1f), stars),
                new VfxAttributeParticleRenderAlignment("alignment", facesViewer: true, stars),
                new VfxAttributeParticleOnImageAlpha(stars) { EmitIntervalMinMaxAttributeKey = "interval" },
            ],
        });
    }

    /// <summary>A finger paints light onto the card. "brush": its size; "trail": see <see cref="TouchPaintView.PaintTrailType"/>.</summary>
    static CollectibleVfx Paint(SceneObject parent)
    {
        var surface = parent.New("Paint").Fill();
        var plane = surface.Add(new Panel { OneSided = true });
        var view = surface.Add<TouchPaintView>();
        surface.Add(new TouchController { Views = [view] });
        return surface.Add(new CollectibleVfx
        {
            HasInspectInteraction = true,
            AttributesSequence =
            [
                new VfxAttributeShaderControl(MaterialOptions.SurfaceMaterial,
                [
                    new ShaderColorSetter("_Color") { Value = Color.White, DataKey = VfxColorDataKey.Primary },
                    new ShaderTextureSetter("_Ramp") { TextureOption = TextureOptions.DataSampler, Wrap = Wrap.Mirror },
                    new ShaderTextureSetter("_Mask") { TextureOption = TextureOptions.DataMask },
                    new ShaderTextureSetter("_Face") { TextureOption = TextureOptions.RenderTexture },
                ]),
                new VfxAttributeTouchPaint(view, MaterialOptions.SurfaceMaterial)
                {
                    BrushSizeAttributeKey = "brush", PaintTypeAttributeKey = "trail", DefaultPaintTrailType = TouchPaintView.PaintTrailType.MediumTrail,
                },
                new VfxAttributeTouchViewControl(plane),
            ],
        }).Cover(MaterialOptions.SurfaceMaterial, Lit("CardPaint"), plane);
    }

    /// <summary>Sparks fly from the finger. "size".</summary>
    static CollectibleVfx Burst(SceneObject parent)
    {
        var surface = parent.New("Burst").Fill();
        var plane = surface.Add(new Panel { OneSided = true, Color = Color.Clear });
        var light = surface.New("Light").At(Point.Centre, 300, 300).Add(new Image { OneSided = true, Blend = Blend.Add, Picture = glow.Get(MakeGlow).Share() });
        var sparks = surface.New("Sparks").Fill().Add(new Particles
        {
            OneSided = true, Blend = Blend.Add, Life = new(0.3f, 0.9f), Speed = new(120, 760), Pull = new Vector2(0, -900), Drag = 1.6f, Sizes = new Curve<float>(1).To(0.2f, 1),
        });
        surface.Add(new TouchController
        {
            Views = [surface.Add(new TouchSpawnView { Sparks = sparks, Light = light, Spawns = TouchSpawnView.SpawnOption.SpawnOnTouchStart | TouchSpawnView.SpawnOption.SpawnDuringDrag })],
        });
        return surface.Add(new CollectibleVfx
        {
            HasInspectInteraction = true, Sprays = [sparks],
            AttributesSequence =
            [
                new VfxAttributeParticleColor(sparks),
                new VfxAttributeParticleMinMaxProperty(VfxAttributeParticleMinMaxProperty.ParticlePropertyOptions.Size, "size", new(14, 46), sparks),
                new VfxAttributeGraphicColor(light) { DataKey = VfxColorDataKey.Primary },
                new VfxAttributeTouchViewControl(plane),
            ],
        });
    }

    /// <summary>A seal that shines in all colours and bears the card's year. "image": another picture than the usual one.</summary>
    static CollectibleVfx Sticker(SceneObject parent)
    {
        var surface = parent.New("Sticker").Fill();
        var place = surface.New("Seal").At(Point.BottomRight, 108, 108, -10, 122);
        var seal = place.Add(new Image { OneSided = true });
        var year = place.New("Year").Fill(0, 56, 0, 22).Add(new Label { OneSided = true, FontSize = 22, Weight = Kit.Bold, Align = TextAlign.Centre, Color = Color.Parse("#1B1630") });
        var text = year.Owner.Add(new TextPropertyField { TextField = year });
        return surface.Add(new CollectibleVfx
        {
            Graphics = [seal],
            AttributesSequence =
            [
                new VfxAttributeGraphicTexture("image", seal) { DefaultValue = disc.Get(MakeDisc) },
                new VfxAttributeShaderControl(MaterialOptions.SurfaceMaterial,
                [
                    new ShaderColorSetter("_Color") { Value = Color.White, DataKey = VfxColorDataKey.Primary },
                    new ShaderTextureSetter("_Ramp") { TextureOption = TextureOptions.DataSampler, Wrap = Wrap.Repeat },
                    new ShaderGyroSetter(),
                ]),
                new VfxAttributeCollectibleModel(surface.Add<PropertyFieldEvaluatorGroup<CollectibleModel.Property>>().Show(CollectibleModel.Property.Year, text)),
            ],
        }).Cover(MaterialOptions.SurfaceMaterial, new ShaderMaterial(Shaders.Get("CardSeal")), seal);
    }

    /// <summary>Flakes of foil lie at the foot of the card until somebody shakes it. "size".</summary>
    static CollectibleVfx Shake(SceneObject parent)
    {
        var surface = parent.New("Shake").Fill();
        surface.Add(new Mask { Radius = CollectibleFactory.FaceCorner });
        var flakes = surface.New("Flakes").Fill().Add(new Particles
        {
            OneSided = true, Picture = flake.Get(MakeFlake).Share(), Area = new Vector2(CollectibleFactory.FaceWidth, CollectibleFactory.FaceHeight) * 0.9f,
            Life = new(1.6f, 3.2f), Speed = new(60, 420), Pull = new Vector2(0, -260), Drag = 1.4f, Spin = new(-320, 320),
            Colors = new Curve<Color>(Color.White.WithAlpha(0)).To(Color.White, 0.08f).Hold(0.75f).To(Color.White.WithAlpha(0), 1),
        });
        OnlyIfWanted(flakes);
        return surface.Add(new CollectibleVfx
        {
            Sprays = [flakes],
            AttributesSequence =
            [
                new VfxAttributeParticleColor(flakes),
                new VfxAttributeParticleMinMaxProperty(VfxAttributeParticleMinMaxProperty.ParticlePropertyOptions.Size, "size", new(12, 34), flakes),
                new VfxAttributeGyroShake { ShakeDuration = 0.6f, OnShakeStart = () => flakes.Emit(60), DuringShake = _ => flakes.Emit(3) },
            ],
        });
    }

    /// <summary>What stirs by itself on a card is decoration, and is gone at once for whom wants none.</summary>
    static void OnlyIfWanted(Particles spray) => spray.Owner.Add(new AdjustableVisualController
    {
        Type = KeyType.Ambient,
        UpdateVisuals = wanted =>
        {
            spray.Enabled = wanted;
            // nor does any come back later
            spray.Clear();
        },
    });

    /// <summary>A material over the whole face, which shines everywhere as long as the data says nothing else.</summary>
    static ShaderMaterial Lit(string shader)
    {
        var material = new ShaderMaterial(Shaders.Get(shader));
        foreach (var picture in new[] { "_Mask", "_Ramp" }) material.SetPicture(picture, white.Get(static () => Picture.Draw(1, 1, static canvas => canvas.Clear(SKColors.White))));
        return material;
    }
}
