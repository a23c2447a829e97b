using System.Numerics;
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
        var shadow = stand.New("Shadow").Fill(10, 20, 10, -6);
        shadow.Add(new Panel { Color = Color.Clear, Radius = CollectibleFactory.FaceCorner, Shadow = 26 });
        // towards the pointer: the edge below it goes back
        var leaning = stand.New("Leaning").Fill().Add(new GyroRotation { AxisWeight = new Vector3(-LeansBy, -LeansBy, 0) });
        var vertical = leaning.Owner.New("Tilted").Fill();
        var horizontal = vertical.New("Spun").Fill();
        var body = horizontal.New("Body").Fill();
        var trigger = body.Add(new Panel { Color = Color.Clear, CatchesPointer = true }).Owner.Add(new Button { Colors = null });
        body.Add<FocusRing>().Corner = CollectibleFactory.FaceCorner;
        // equal slices between the faces: nobody sees their order
        var edge = body.New("Edge").Fill();
        for (var slice = 0; slice < Slices; slice++)
            edge.New("Slice").Fill(1, 1, 1, 1).Add(new Panel { Color = stock, Radius = CollectibleFactory.FaceCorner }).Transform.Z = Thickness * (slice / (Slices - 1f) - 0.5f);
        vertical.Add(new CardEdge { Spun = horizontal, Edge = edge });
        var back = AddSide(body, "Back", Thickness / 2);
        back.Owner.Parent!.Transform.EulerDegrees = new Vector3(0, 180, 0);
        var front = AddSide(body, "Front", -Thickness / 2);
        return item.Add(new BasicCardMeshCollectibleView
        {
            FaceSource = faces, Places = [new SubView("front", front.Owner), new SubView("back", back.Owner)], Trigger = trigger,
            Stand = stand, Leaning = leaning, VerticalRotationRoot = vertical, HorizontalRotationRoot = horizontal, OrientationRoot = body, Shadow = shadow,
            FrontSheet = front, BackSheet = back,
            VfxViewData = new VfxViewData(
                new(VfxViewData.Front, VfxView.Over(front.Owner.Parent!, VfxPlaces.MeshFront, front)), new(VfxViewData.Back, VfxView.Over(back.Owner.Parent!, VfxPlaces.MeshBack, back))),
        });
    }

    static Sheet AddSide(SceneObject body, string name, float depth)
    {
        var side = body.New(name).Fill();
        side.Transform.Z = depth;
        var face = side.New("Face").Fill();
        face.Add(new Mask { Radius = CollectibleFactory.FaceCorner });
        // a light rim keeps dark faces apart from a dark room
        face.New(BasicCardMeshCollectibleView.Rim).Fill().Add(new Panel { Color = Color.Clear, Radius = CollectibleFactory.FaceCorner, LineColor = Color.White.WithAlpha(0.3f), LineWidth = 3 });
        return face.Add(new Sheet { OneSided = true });
    }
}
