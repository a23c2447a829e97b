using System.Numerics;

namespace Velkor.Collectibles;

/// <summary>A face with depth: its ground, its figure and its frame lie apart and slide against each other as the card leans.</summary>
sealed class ParallaxUICollectibleView : CollectibleSubView
{
    /// <summary>How far the ground slides when the card leans as far as it does in the hand. The figure goes half of that way.</summary>
    const float Way = 44, FurthestLean = 1.3f;

    public required SceneObject Background { get; init; }
    public required SceneObject Midground { get; init; }

    /// <summary>The ground the other way round. It comes through when one looks from far aside.</summary>
    public required Group ReversedBackground { get; init; }

    public override bool UsesCameraAngle => true;

    public static ParallaxUICollectibleView Make(SceneObject parent)
    {
        var face = FaceSheet.Make(parent, "Depth");
        // large enough to fill the card however far it slides
        var (width, height) = (1 + 2 * Way * FurthestLean / CollectibleFactory.FaceWidth, 1 + 2 * Way * FurthestLean / CollectibleFactory.FaceHeight);
        var background = face.AddLayer(CollectibleModel.Property.Image_Background);
        background.Transform.Scale = new Vector3(width, height, 1);
        var reversed = face.AddLayer(CollectibleModel.Property.Image_Background);
        reversed.Transform.Scale = new Vector3(-width, height, 1);
        var mirrored = reversed.Add(new Group { Alpha = 0 });
        var midground = face.AddLayer(CollectibleModel.Property.Image_Middleground_PNG);
        // a figure that ends at the lower edge must not rise above it
        midground.Transform.Pivot = Point.Bottom;
        midground.Transform.Scale = new Vector3(1.05f, 1.05f, 1);
        face.AddLayer(CollectibleModel.Property.Image_Foreground_PNG);
        return face.Owner.Add(new ParallaxUICollectibleView { PropertyGroup = face.Values, Background = background, ReversedBackground = mirrored, Midground = midground });
    }

    public override void Build(CollectibleModel model, CollectibleCreationData creationData)
    {
        base.Build(model, creationData);
        Refresh(Vector2.Zero);
    }

    public override void Refresh(Vector2 lean)
    {
        // whoever looks from the left sees more of what lies behind the right edge
        var way = -Way * Vector2.Clamp(lean, new(-FurthestLean), new(FurthestLean));
        Background.Transform.AnchoredPosition = way;
        ReversedBackground.Transform.AnchoredPosition = way with { X = -way.X };
        Midground.Transform.AnchoredPosition = new Vector2(way.X, Math.Min(0, way.Y)) / 2;
        ReversedBackground.Alpha = Math.Clamp(MathF.Abs(lean.X) - 0.5f, 0, 1);
    }
}
