using System.Numerics;

namespace Velkor.Collectibles;

/// <summary>Makes a card in space as large as the place that it was put into. In the world of an <see cref="Eye"/> it keeps its own size.</summary>
sealed class CardStand : Component, ISizeWatcher
{
    const float EyeDistance = 1600;

    public required SceneObject Stand { get; init; }

    protected override void OnEnable() => OnSizeChanged();

    public void OnSizeChanged()
    {
        var isPlaced = Transform.Width > 0 && Transform.Height > 0;
        var scale = isPlaced ? Math.Min(Transform.Width / CollectibleFactory.FaceWidth, Transform.Height / CollectibleFactory.FaceHeight) : 1;
        Stand.Transform.Scale = new Vector3(scale, scale, scale);
        Transform.Perspective = isPlaced ? EyeDistance * scale : 0;
    }
}
