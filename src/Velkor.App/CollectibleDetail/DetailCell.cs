using System.Numerics;
using Velkor.Collectibles;
using Velkor.Core.PropertyField;
using Velkor.DisplayableItems;
using Velkor.Tempates;
using Velkor.UI;

namespace Velkor.CollectibleDetail;

/// <summary>One place of the carousel: the card as it is held.</summary>
sealed class DetailCell : Component
{
    /// <summary>The widest card, and how much smaller those at its sides are.</summary>
    const float Widest = 640, Aside = 0.81f;

    /// <summary>How long a card waits until it asks for its film again.</summary>
    const float FilmRests = 5;

    static readonly CollectibleCreationData creationData = new()
    {
        Type = TemplateType.MeshTemplate, Size = TemplateSize.Normal, AllowRotation = true, EnabledInteractionLayers = [InspectMode.InteractionLayer.Whole, InspectMode.InteractionLayer.Nested],
    };

    SceneObject spinner = null!;
    Routine? completing;
    bool isSelected, isFront;

    /// <summary>Which card belongs here; −1 for none.</summary>
    public int Index { get; set; } = -1;

    /// <summary>Where the card lies, at its size.</summary>
    public SceneObject Place { get; private set; } = null!;
    public CollectibleController? Card { get; private set; }

    /// <summary>Whether the card is still being fetched.</summary>
    public bool IsWaiting
    {
        get => spinner.ActiveSelf;
        set => spinner.SetActive(value);
    }

    /// <summary>Whether there is no card, or something of it could not be had.</summary>
    public bool HasGaps => Card is null or { FinishedLoading: true, SuccessLoading: false };

    public static void Build(SceneObject thing)
    {
        var made = thing.Add<DetailCell>();
        made.Place = thing.New("Place").At(Point.Centre, Widest, Widest * CardPlace.Shape);
        made.spinner = thing.AddSpinner().Owner;
        made.IsWaiting = false;
    }

    /// <summary>How wide a card is in a window of some size.</summary>
    public static float WidthIn(Vector2 window) => Math.Min(Math.Min(Widest, window.X * 0.66f), (window.Y - Space.Four) / CardPlace.Shape);

    /// <param name="steps">How far it is from the middle.</param>
    public void PutAside(float steps, Vector2 window)
    {
        var scale = WidthIn(window) / Widest * (1 - (1 - Aside) * Math.Min(1, MathF.Abs(steps)));
        Place.Transform.Scale = new Vector3(scale, scale, scale);
    }

    public void Show(CollectibleModel model, bool showsFront, Action<CollectibleController> tapped)
    {
        if (Card?.Model == model && !HasGaps) return;
        GiveBack();
        if (CollectibleFactory.Existing.Create(model, creationData, Place) is not { } made) return;
        (Card, isFront) = (made, showsFront);
        made.OnTap = tapped;
        made.OnLoadComplete += (isWhole, _) =>
        {
            if (!isWhole) Restart(ref completing, token => Complete(model, tapped, token));
        };
        if (!showsFront) Turn(false, isImmediate: true);
        if (isSelected) SetSelected(true);
    }

    /// <summary>A card that could not be had for want of a connection is shown anew when there is one.</summary>
    async Task Complete(CollectibleModel model, Action<CollectibleController> tapped, CancellationToken token)
    {
        var missed = Place.GetAllBelow<TextureFetchAsync>(withInactive: true).Find(static picture => picture.Missed is not null);
        if (missed is not null)
        {
            if (await missed.ShowAsync(missed.Missed!, static () => { }, token) is null) return;
        }
        else
        {
            if (!Place.GetAllBelow<FilmPropertyField>(withInactive: true).Exists(static film => film.IsMissed)) return;
            await Wait.RealSeconds(FilmRests, token);
            await Wait.Until(() => Stage.Host.Reachability != Reachability.NotReachable, token);
        }
        GiveBack();
        Show(model, isFront, tapped);
    }

    public void Turn(bool showsFront, bool isImmediate = false)
    {
        isFront = showsFront;
        _ = Card?.ExecuteAction(DisplayableItemAction.ROTATE_180, new DisplayableItemActionParams(isImmediate).SetParam(DisplayableItemActionParams.ROTATE_FRONT, showsFront));
    }

    /// <summary>Lets films and whatever else moves by itself begin, or rest.</summary>
    public void SetSelected(bool selected)
    {
        isSelected = selected;
        _ = Card?.ExecuteAction(selected ? DisplayableItemAction.ACTIVATE : DisplayableItemAction.DEACTIVATE);
    }

    public void Clear()
    {
        (Index, isSelected, IsWaiting) = (-1, false, false);
        GiveBack();
    }

    void GiveBack()
    {
        completing?.Stop();
        CollectibleFactory.Instance?.Destroy(Card);
        Card = null;
    }

    protected override void OnDestroy() => CollectibleFactory.Instance?.Destroy(Card);
}
