using System.Numerics;
using Velkor.Core.PropertyField;
using Velkor.DisplayableItems;
using Velkor.UI;

namespace Velkor.Collectibles;

/// <summary>Builds the card that is held. Each rotation has an object of its own, so that leaning, tilting, spinning and lying on its side never disturb each other.</summary>
static class CardInSpace
{
    const float Thickness = 8, LeansBy = 8f / 25;
    const int Slices = 5;

    static readonly Color stock = Color.Parse("#D8D1C2");

    public static MainCollectibleView Build(SceneObject parent, IFaceSource<CollectibleModel, CollectibleCreationData, CollectibleModel.Property> faces)
    {
        var item = parent.New("Card in space").Fill();
        var stand = item.New("Stand").At(Point.Centre, CollectibleFactory.FaceWidth, CollectibleFactory.FaceHeight);
        item.Add(new CardStand { Stand = stand });
        var cast = stand.New("Cast").Fill();
        var shadow = cast.New("Shadow").Fill(10, 20, 10, -6);
        shadow.Add(new Panel { Color = Color.Clear, Radius = CollectibleFactory.FaceCorner, Shadow = 26 });
        // towards the pointer: the edge below it goes back
        var leaning = stand.New("Leaning").Fill().Add(new GyroRotation { AxisWeight = new Vector3(-LeansBy, -LeansBy, 0) });
        var vertical = leaning.Owner.New("Tilted").Fill();
        var horizontal = vertical.New("Spun").Fill();
        var body = horizontal.New("Body").Fill();
        var trigger = body.Add(new Panel { Color = Color.Clear, CatchesPointer = true }).Owner.Add(new Button { Colors = null });
        // first, so that it lies behind the card
        var celebration = body.New("Place for celebration").Fill();
        body.Add(new FocusRing { Corner = CollectibleFactory.FaceCorner, Thickness = 2.5f });
        // equal slices between the faces: nobody sees their order
        var edge = body.New("Edge").Fill();
        var slices = Enumerable.Range(0, Slices).Select(slice =>
        {
            var panel = edge.New("Slice").Fill(1, 1, 1, 1).Add(new Panel { Radius = CollectibleFactory.FaceCorner });
            panel.Transform.Z = Thickness * (slice / (Slices - 1f) - 0.5f);
            return panel;
        }).ToList();
        // a rare card is coloured at its edge, too
        var values = item.Add<PropertyFieldEvaluatorGroup<CollectibleModel.Property>>()
            .Show(CollectibleModel.Property.Parallel_Color, edge.Add(new ColorSetterPropertyField { ColorSetters = [new(slices)], DefaultColor = stock }));
        vertical.Add(new CardEdge { Spun = horizontal, Edge = edge, Cast = cast });
        var back = AddSide(body, "Back", Thickness / 2);
        back.Owner.Parent!.Transform.EulerDegrees = new Vector3(0, 180, 0);
        var front = AddSide(body, "Front", -Thickness / 2);
        return item.Add(new BasicCardMeshCollectibleView
        {
            PropertyGroup = values, FaceSource = faces, Places = [new SubView("front", front.Owner), new SubView("back", back.Owner)], Trigger = trigger,
            Stand = stand, Leaning = leaning, VerticalRotationRoot = vertical, HorizontalRotationRoot = horizontal, OrientationRoot = body, Shadow = shadow,
            FrontSheet = front, BackSheet = back,
            CelebrationFxView = new CelebrationFxView(celebration, new Dictionary<string, SceneObject> { ["card"] = body }),
            VfxViewData = new VfxViewData(
                new(VfxViewData.Front, VfxView.Over(front.Owner.Parent!, VfxPlaces.MeshFront, front)), new(VfxViewData.Back, VfxView.Over(back.Owner.Parent!, VfxPlaces.MeshBack, back))),
        });
    }

    static Sheet AddSide(SceneObject body, string name, float depth)
    {
        // what is on a card looks the same wherever it lies
        var side = body.New(name).Fill().Themed(Theme.Current);
        side.Transform.Z = depth;
        var face = side.New("Face").Fill();
        face.Add(new Mask { Radius = CollectibleFactory.FaceCorner });
        // a light rim keeps dark faces apart from a dark room
        face.New(BasicCardMeshCollectibleView.Rim).Fill().Add(new Panel { Color = Color.Clear, Radius = CollectibleFactory.FaceCorner, LineColor = Color.White.WithAlpha(0.3f), LineWidth = 3 });
        return face.Add(new Sheet { OneSided = true });
    }
}
