using System.Numerics;
using Velkor.Collectibles;
using Velkor.DisplayableItems;
using Velkor.Tempates;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>
/// A card that nobody has seen yet: it wears the back that all cards share, until it has been turned. It is always built at one size; whoever shows it
/// scales it.
/// </summary>
sealed class TurnCard : Component, IFocusGate
{
    public static readonly MotionProperty<TurnCard, float> Turning = new(static card => card.Turn, static (card, turn) => card.Turn = turn);
    public static readonly MotionProperty<TurnCard, float> Rolling = new(static card => card.Roll, static (card, roll) => card.Roll = roll);

    const float Width = CollectibleFactory.FaceWidth, Height = CollectibleFactory.FaceHeight, Behind = 5;

    // its own back would cost as much as its face, and hardly anybody turns it here
    static readonly CollectibleCreationData faceOnly = new() { Type = TemplateType.MeshTemplate, Size = TemplateSize.Normal };

    SceneObject place = null!, plainBack = null!;
    Group secret = null!;
    CollectibleController? shown;
    Action pressed = null!;
    Routine? flipping;
    bool isTurnedOver, isAwake;

    /// <summary>Keys go on by the room's button, which stays when the card goes.</summary>
    public bool LetsFocusIn => false;

    public bool ShowsFront => !isTurnedOver;

    public CollectibleModel Card { get; private init; } = null!;
    public CollectibleController? Shown => shown;
    public Rarity Rarity { get; private init; }

    /// <summary>Ends when both sides can be seen, or cannot be had.</summary>
    public Task Loaded { get; private set; } = Task.CompletedTask;

    /// <summary>In degrees: 0 shows the front, 180 the back.</summary>
    public float Turn { get; set { field = value; Place(); } }

    /// <summary>How crooked it lies, in degrees.</summary>
    public float Roll { get; set { field = value; Place(); } }

    public static float ScaleFor(float width) => width / Width;

    /// <param name="isCalm">Whether it is never celebrated.</param>
    public static TurnCard Make(SceneObject parent, CollectibleModel card, float width, bool isCalm, Action pressed)
    {
        var body = parent.New("Card").At(Point.Centre, Width, Height);
        body.Transform.Scale = new Vector3(ScaleFor(width));
        var made = body.Add(new TurnCard { Card = card, Rarity = Rarity.Of(card), pressed = pressed });
        // without a size of its own the place leaves the card's to the card
        made.place = body.New("Face").At(Point.Centre, 0, 0);
        // until then the keyboard would come by, and say its name
        made.secret = made.place.Add(new Group { Interactable = false, BlocksPointer = false });
        made.shown = made.Create(faceOnly with { GenerateCelebrationFx = made.Rarity.IsRare && !isCalm });
        made.plainBack = body.New("Plain back").Fill();
        (made.plainBack.Transform.Z, made.plainBack.Transform.EulerDegrees) = (Behind, new Vector3(0, 180, 0));
        made.plainBack.Add(new Image { OneSided = true, Radius = CollectibleFactory.FaceCorner });
        var fetch = made.plainBack.Add<TextureFetchAsync>();
        fetch.Init(URLs.GetPlainBackImageUrl());
        made.Loaded = Task.WhenAll(fetch.FetchAsync(), made.shown?.LoadingTask ?? Task.CompletedTask);
        return made;
    }

    CollectibleController? Create(CollectibleCreationData data)
    {
        var controller = CollectibleFactory.Existing.Create(Card, data, place);
        controller?.OnTap = _ => pressed();
        return controller;
    }

    /// <summary>Its secret is out: from now on it has the back of its own.</summary>
    public void Reveal()
    {
        Turn = 0;
        plainBack.SetActive(false);
        secret.Interactable = secret.BlocksPointer = true;
    }

    /// <summary>Whether there is something to be played on the side that is seen.</summary>
    public bool CanBeTouched => shown?.Owner.GetBelow<MainCollectibleView>()?.CanBeTouched(ShowsFront) == true;

    /// <summary>Lets films and whatever else moves by itself begin, or rest. Nobody has to press for it here.</summary>
    public void Wake(bool awake)
    {
        isAwake = awake;
        _ = shown?.ExecuteAction(awake ? DisplayableItemAction.ACTIVATE : DisplayableItemAction.DEACTIVATE, new DisplayableItemActionParams().SetParam(DisplayableItemActionParams.FORCE, true));
    }

    /// <summary>Begins to celebrate a rare card, or ends that.</summary>
    public void Celebrate(bool show) => _ = shown?.PlayCelebration(show);

    /// <summary>Turns a revealed card over, and back.</summary>
    public void Flip() => Restart(ref flipping, async token =>
    {
        isTurnedOver = !isTurnedOver;
        if (shown is { CreationData.AllowRotation: false } && Create(faceOnly with { AllowRotation = true }) is { LoadingTask: { } loading } whole)
        {
            var before = shown;
            shown = whole;
            await loading.WaitAsync(token);
            CollectibleFactory.Existing.Destroy(before);
            if (isAwake) Wake(true);
        }
        var parameters = new DisplayableItemActionParams().SetParam(DisplayableItemActionParams.ROTATE_FRONT, !isTurnedOver);
        if (shown is not null) await shown.ExecuteAction(DisplayableItemAction.ROTATE_180, parameters);
    });

    /// <summary>Goes, and gives back what the factory lent.</summary>
    public void Remove()
    {
        foreach (var controller in place.GetAllBelow<CollectibleController>()) CollectibleFactory.Instance?.Destroy(controller);
        Owner.Destroy();
    }

    void Place() => Transform.EulerDegrees = new Vector3(0, Turn, Roll);
}
