using System.Numerics;
using Velkor.Core.PropertyField;
using Velkor.UI;
using static Velkor.Collectibles.CollectibleModel;

namespace Velkor.Collectibles;

/// <summary>
/// What a face is laid out on. It has the same size for every card, whatever room the card is given, and shows values of the card where they are put.
/// </summary>
sealed class FaceSheet : Component, ISizeWatcher
{
    PropertyFieldEvaluatorGroup<Property> values = null!;

    public SceneObject Ground { get; private init; } = null!;
    public PropertyFieldEvaluatorGroup<Property> Values => values;

    public static FaceSheet Make(SceneObject parent, string name)
    {
        var face = parent.New(name).Fill();
        face.Add<Mask>();
        var made = face.Add(new FaceSheet { Ground = face.New("Ground").At(Point.Centre, CollectibleFactory.FaceWidth, CollectibleFactory.FaceHeight) });
        made.values = face.Add<PropertyFieldEvaluatorGroup<Property>>();
        return made;
    }

    // what is switched off is not told of a new size
    protected override void OnEnable() => OnSizeChanged();

    public void OnSizeChanged()
    {
        Ground.Transform.Scale = new Vector3(Transform.Width / CollectibleFactory.FaceWidth, Transform.Height / CollectibleFactory.FaceHeight, 1);
        Owner.Get<Mask>()!.Radius = Transform.Width * CollectibleFactory.FaceCorner / CollectibleFactory.FaceWidth;
    }

    /// <summary>Adds a picture of the card that fills the face until it is placed otherwise.</summary>
    public SceneObject AddLayer(Property address, SceneObject? below = null)
    {
        var layer = (below ?? Ground).New($"{address}").Fill();
        var fetch = layer.Add<TextureFetchAsync>();
        values.Show(address, layer.Add(new TextureFetchAsyncPropertyField { TextureFetchAsync = fetch }));
        return layer;
    }
}
