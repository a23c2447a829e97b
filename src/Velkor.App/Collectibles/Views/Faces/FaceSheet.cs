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
    /// <summary>How long it takes after loading until the face alone is seen.</summary>
    public const float Fades = 0.3f;

    /// <summary>A picture as wide as this is known already from wherever the card was pressed.</summary>
    const float SmallPicture = 184;

    PropertyFieldEvaluatorGroup<Property> values = null!;
    CardPlace? standIn;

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

    /// <summary>Shows the card as small as it is known, or at least its name, over a face that has not come.</summary>
    public void ShowStandIn(CollectibleModel model, bool isBack)
    {
        standIn ??= MakeStandIn();
        standIn.Owner.SetActive(true);
        standIn.Owner.FadeTo(1, 0);
        standIn.ShowsBack = isBack;
        standIn.Show(model);
    }

    CardPlace MakeStandIn()
    {
        var made = Ground.New("Stand-in").At(Point.Centre, SmallPicture, SmallPicture * CardPlace.Shape).Add(new CardPlace { ShowsTag = false });
        made.Transform.Scale = new Vector3(CollectibleFactory.FaceWidth / SmallPicture);
        made.Owner.Add<Group>();
        return made;
    }

    /// <summary>The face has come. What stood in for it goes once its pictures have appeared below.</summary>
    public void FadeStandIn() => standIn?.Owner.FadeTo(0, Fades, static time => Math.Max(0, 2 * time - 1), ClearStandIn);

    public void ClearStandIn()
    {
        if (standIn.Live() is not { } shown) return;
        shown.Clear();
        shown.Owner.SetActive(false);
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
