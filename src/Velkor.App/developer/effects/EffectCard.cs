using System.Numerics;
using Velkor.Collectibles;
using Velkor.InspectMode;
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>A card with two faces that leans and turns, with its effects over both.</summary>
sealed class EffectCard : Component
{
    readonly VfxController effects = new();
    SceneObject turning = null!;
    Button press = null!;
    bool isBackSeen;

    /// <summary>Otherwise a press turns the card over.</summary>
    public bool CanBeTouched
    {
        set
        {
            press.Enabled = !value;
            effects.EnableInteraction(InteractionLayer.Vfx, value);
        }
    }

    public static EffectCard Make(SceneObject place, CollectibleModel model)
    {
        place.Transform.Perspective = 1100;
        var leaning = place.New("Leaning").Fill();
        leaning.Add<Leaning>();
        var card = place.Add(new EffectCard { turning = leaning.New("Turning").Fill() });
        card.press = card.turning.Add(new Panel { Color = Color.Clear, CatchesPointer = true }).Owner.Add(new Button { Colors = null, Label = model.FullName });
        card.press.Clicked.Add(card.TurnOver);
        var back = card.AddSide("Back", VfxPlaces.MeshBack, model.GetPropertyFieldValue(CollectibleModel.Property.Image_BackNormal));
        back.Owner.Parent!.Transform.EulerDegrees = new Vector3(0, 180, 0);
        var front = card.AddSide("Front", VfxPlaces.MeshFront, model.GetPropertyFieldValue(CollectibleModel.Property.Image_FrontNormal));
        card.Run(_ => card.Load(new VfxViewData(new(VfxViewData.Front, front), new(VfxViewData.Back, back)), model));
        return card;
    }

    VfxView AddSide(string name, string pairingKey, object? picture)
    {
        var side = turning.New(name).Fill();
        var face = side.New("Face").Fill();
        face.Add<Mask>();
        var sheet = face.Add(new Sheet { OneSided = true });
        face.AddPicture(corner: 0, category: PictureCategory.Card).Show(picture as string);
        face.Add<CornerOfCard>();
        return VfxView.Over(side, pairingKey, sheet);
    }

    async Task Load(VfxViewData places, CollectibleModel model)
    {
        await effects.Initialize(places, model);
        effects.SetActive(VfxViewData.Front, true);
        effects.SetActive(VfxViewData.Back, true);
    }

    void TurnOver()
    {
        isBackSeen = !isBackSeen;
        turning.TurnTo(new Vector3(0, isBackSeen ? 180 : 0, 0), 0.5f, Easing.BackOut);
    }

    protected override void OnDestroy() => effects.Cleanup();
}

/// <summary>Leans its object as the app is being tilted.</summary>
sealed class Leaning : Component
{
    protected override void OnEnable() => GyroscopeManager.Instance?.Register(Lean);
    protected override void OnDisable() => GyroscopeManager.Instance?.Deregister(Lean);

    void Lean(GyroscopeData data) => Transform.Rotation = data.calculatedAttitude;
}

/// <summary>Rounds the face of a card of any size.</summary>
sealed class CornerOfCard : Component, ISizeWatcher
{
    protected override void OnCreate() => OnSizeChanged();
    public void OnSizeChanged() => Owner.Get<Mask>()!.Radius = Transform.Width * CollectibleFactory.FaceCorner / CollectibleFactory.FaceWidth;
}
