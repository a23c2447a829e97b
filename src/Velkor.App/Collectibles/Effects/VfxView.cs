using System.Numerics;

namespace Velkor.Collectibles;

/// <summary>
/// The place over one face of a card where effects lie. Whatever size the card has, an effect is laid out on a face of the size that all templates share.
/// </summary>
public sealed class VfxView : Component, ISizeWatcher
{
    /// <summary>What kind of place it is: templates have a look for each.</summary>
    public required string PairingKey { get; init; }

    /// <summary>What the face below shows, for effects that shine where it is bright. None for a face that is no sheet.</summary>
    public Sheet? Face { get; init; }

    /// <summary>What effects are made upon.</summary>
    public SceneObject Ground => field ??= Owner.New("Effects").At(Point.Centre, CollectibleFactory.FaceWidth, CollectibleFactory.FaceHeight);

    /// <summary>Makes the place on top of one side of a card.</summary>
    public static VfxView Over(SceneObject side, string pairingKey, Sheet? face = null) =>
        side.New("Place for effects").Fill().Add(new VfxView { PairingKey = pairingKey, Face = face });

    // what is switched off is not told of a new size
    protected override void OnEnable() => OnSizeChanged();

    public void OnSizeChanged() => Ground.Transform.Scale = new Vector3(Transform.Width / CollectibleFactory.FaceWidth, Transform.Height / CollectibleFactory.FaceHeight, 1);
}

/// <summary>The kinds of places that cards have.</summary>
public static class VfxPlaces
{
    public const string MeshFront = "mesh-front", MeshBack = "mesh-back", UIFront = "ui-front", UIBack = "ui-back";
}

/// <summary>The places for effects on one view of a card, by the channel that the card's data names them with.</summary>
public sealed record VfxViewData(params IReadOnlyList<VfxViewData.VfxViewDetails> Details)
{
    /// <summary>The channels that all cards have.</summary>
    public const int Front = 0, Back = 1;

    public sealed record VfxViewDetails(int Channel, params IReadOnlyList<VfxView> Views);

    public IEnumerable<VfxView> ViewsOf(int channel) => Details.Where(detail => detail.Channel == channel).SelectMany(static detail => detail.Views);

    public VfxView? GetView(int channel, string pairingKey) => ViewsOf(channel).FirstOrDefault(view => view.PairingKey == pairingKey);
}
