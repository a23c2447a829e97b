using System.Numerics;
using Velkor.Core.PropertyField;

namespace Velkor.Collectibles;

/// <summary>A face in a border of metal or enamel, on which the light runs as the card leans. Its colour is the card's own.</summary>
sealed class BorderedUICollectibleView : CollectibleSubView
{
    static readonly (string Key, string Light, string Deep)[] colors =
    [
        ("purple", "#D9A6FF", "#4A1A7A"), ("orange", "#FFC27A", "#9A3B05"), ("diamond", "#F2FBFF", "#7FA6C4"), ("magma", "#FFB15C", "#5E0D05"), ("water", "#A8E9FF", "#0B4A78"),
        ("006", "#FFE9A8", "#8A5A10"), ("007", "#FFE9A8", "#8A5A10"), ("009", "#E8EEF6", "#5A6675"), ("010", "#F2C4A0", "#6E3516"), ("016", "#BFE8C0", "#1C5A34"),
        ("017", "#F7B7D2", "#7E1B4A"), ("018", "#C9D4FF", "#26357E"),
        ("14", "#FFE9A8", "#8A5A10"), ("15", "#E8EEF6", "#5A6675"), ("16", "#F2C4A0", "#6E3516"), ("17", "#BFE8C0", "#1C5A34"), ("18", "#A8E9FF", "#0B4A78"),
        ("19", "#F7B7D2", "#7E1B4A"), ("20", "#C9D4FF", "#26357E"), ("21", "#FFFFFF", "#3A3A44"),
    ];

    public required CollectibleTemplateLoaderPropertyField Border { get; init; }

    public override bool UsesCameraAngle => true;

    /// <param name="lights">How many lights there are on the band: few on smooth metal, many on cut one.</param>
    /// <param name="usual">The border of cards that name none.</param>
    /// <param name="sparkles">Whether stars in the colour of the club twinkle on it.</param>
    public static BorderedUICollectibleView Make(SceneObject parent, int lights, string usual, bool sparkles = false)
    {
        var face = FaceSheet.Make(parent, "Border");
        face.AddLayer(CollectibleModel.Property.Image_FrontNormal);
        var borders = new KeyTable<Action<SceneObject>>();
        foreach (var (key, light, deep) in colors) borders.With(key, item => item.Add(new CardBorder(Color.Parse(light), Color.Parse(deep), lights)));
        var slot = face.Ground.New("Border").Fill();
        var loader = slot.Add(new CollectibleTemplateLoaderPropertyField { Attach = slot, Lookup = borders, Usual = usual });
        face.Values.ShowModel(loader);
        return face.Owner.Add(new BorderedUICollectibleView { PropertyGroup = face.Values, Border = loader, EmbeddedVfxList = sparkles ? [AddSparkles(face)] : [] });
    }

    static EmbeddedVfx AddSparkles(FaceSheet face)
    {
        var effect = face.Ground.New("Sparkles").Add(new EmbeddedVfx { EmbeddedVfxData = new([VfxViewData.Front], [VfxPlaces.MeshFront], ["sparkle"]) { Intensity = 0.5f } });
        face.Values.Show(CollectibleModel.Property.Team_Color, effect.Owner.Add(new EmbeddedVfxColorPropertyField { EmbeddedVfxList = [effect] }));
        return effect;
    }

    public override void Refresh(Vector2 lean) => Border.Content?.Get<CardBorder>()?.Lean = lean;
}
