using Velkor.Tempates;
using static Velkor.Collectibles.CollectibleModel;

namespace Velkor.Collectibles;

using Cards = TemplateGroup<CollectibleController, CollectibleModel, CollectibleCreationData, Property>;
using Face = DisplayableItems.DisplayableItemViewBase<CollectibleModel, CollectibleCreationData, Property>;

/// <summary>The faces that cards can have, by the numbers under which the backend names them. As small ones all are a picture.</summary>
static class CardFaces
{
    public static Cards WithFaces(this Cards cards)
    {
        Front("0", static parent => Picture(parent, Property.Image_FrontNormal));
        Front("18", CrestFace.Make);
        Front("5", ParallaxUICollectibleView.Make);
        Front("35", static parent => LenticularUICollectibleView.Make(parent, Easing.CubicInOut));
        Front("54", static parent => LenticularUICollectibleView.Make(parent, Easing.Linear));
        Front("36", static parent => BorderedUICollectibleView.Make(parent, 2, "006", sparkles: true));
        Front("56", static parent => BorderedUICollectibleView.Make(parent, 2, "purple"));
        Front("57", static parent => BorderedUICollectibleView.Make(parent, 5, "007"));
        Front("2022", static parent => BorderedUICollectibleView.Make(parent, 12, "14"));
        Front("53", static parent => VideoUICollectibleView.Make(parent, isFramed: true));
        Front("202", static parent => VideoUICollectibleView.Make(parent, isFramed: false));
        Front("203", static parent => VideoUICollectibleView.Make(parent, isFramed: true));
        Front("204", static parent => VideoPlayerUICollectibleView.Make(parent, isFramed: false));
        Front("205", static parent => VideoPlayerUICollectibleView.Make(parent, isFramed: true));
        cards.Face("UIBack", new Template<Face>("0", ScoringBackView.Make, static parent => Picture(parent, Property.Image_BackSmall)));
        return cards;

        void Front(string id, Func<SceneObject, Face> build) => cards.Face("UIFront", new Template<Face>(id, build, static parent => Picture(parent, Property.Image_FrontSmall)));
    }

    static CollectibleSubView Picture(SceneObject parent, Property address)
    {
        var face = FaceSheet.Make(parent, $"{address}");
        face.AddLayer(address);
        return face.Owner.Add(new CollectibleSubView { PropertyGroup = face.Values });
    }
}
