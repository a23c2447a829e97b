/*
 * Runs the opening of packs as a small state machine over container and card, the positions in the
 * plan. Setup prepares a pack and plays its opening, whose event calls OnCollectibleShown to start
 * the effects of the first card. Each further card comes through ShowNextCollectible, and when
 * none is left Close plays the hiding timelines and leads to NextContainer and back to Setup.
 * Setup completes the show when the packs run out. Where a timeline is missing, the step that it
 * would have triggered is called directly, so the show does not get stuck.
 */
using Velkor.Collectibles;
using Velkor.Tempates;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>The pack that is opened.</summary>
public sealed class ContainerCelebrationModel : Component
{
    public required ImageView Wrapper { get; init; }
}

/// <summary>The places of the cards that are seen together: the present one, and those after it.</summary>
public sealed class ContainerCelebrationRig : Component
{
    /// <summary>
    /// Their order matters: after the first card has passed, the first place holds the card before
    /// and the second one the present card.
    /// </summary>
    public required IReadOnlyList<SceneObject> AttachPoints { get; init; }
}

/// <summary>What shines in the colour of a card's version.</summary>
public sealed class ContainerCollectibleFx : Component
{
    public required IReadOnlyList<Graphic> TintGroup { get; init; }

    public void SetColor(Color color)
    {
        // Keeps the transparency of each graphic and changes only its colour.
        foreach (var graphic in TintGroup) graphic.Color = color.WithAlpha(graphic.Color.A);
    }
}

/// <summary>Opens one pack after the other and brings its cards out. A press brings the next card, and at the end the next pack.</summary>
public sealed class ContainerCelebrationSequence : CelebrationSequence<ContainerCelebrationData>
{
    public const string COLLECTIBLE_SHOWN_EVENT_KEY = "CollectibleShown";
    const string Open = "ContainerOpen", CloseKey = "ContainerClose", RigShow = "RigShow", RigNext = "RigNext", RigHide = "RigHide";

    enum SequenceState { None, Open, ShowCollectible, Close }

    readonly Dictionary<string, ContainerCelebrationModel> models = [];
    readonly Dictionary<string, ContainerCelebrationRig> rigs = [];
    /// <summary>
    /// Keyed by the position in the pack and not by the card's id, since a pack may hold the same
    /// card twice.
    /// </summary>
    readonly SortedDictionary<int, CollectibleController> activeCollectibleControllers = [];
    readonly List<DirectorSet> effects = [];
    ContainerCollectibleFx? parallelFx;
    SequenceState state;
    int container, card, closing;

    ContainerRedemptionSequenceData Current => Data!.ContainerData[container];

    protected override void ViewAdded(SceneObject view, string groupKey, string setKey)
    {
        if (view.Get<ContainerCelebrationModel>() is { } model) models[groupKey] = model;
        if (view.Get<ContainerCelebrationRig>() is { } rig) rigs[groupKey] = rig;
        // A view without this part leaves the one found earlier in place.
        parallelFx = view.Get<ContainerCollectibleFx>() ?? parallelFx;
    }

    public override void Play()
    {
        if (Data is not { ContainerData.Count: > 0 })
        {
            Complete();
            return;
        }
        // Opens the background of the first pack; those of later packs are opened by
        // ShowNextBackground.
        PlaySet(Current.Key, BG_OPEN_KEY);
        Setup();
    }

    void Setup()
    {
        StopDirectors(CAMERA_IN_KEY, CAMERA_OUT_KEY, RigShow, RigNext, RigHide);
        GiveBack();
        // This check must come before any use of Current, because NextContainer raises container
        // past the last pack.
        if (container >= Data!.ContainerData.Count)
        {
            Complete();
            return;
        }
        if (container > 0) PlaySet(Data.ContainerData[container - 1].Key, CAMERA_OUT_KEY);
        PlaySet(Current.Key, CAMERA_IN_KEY);
        card = 0;
        UpdateCollectibles(0);
        models.GetValueOrDefault(Current.Key)?.Wrapper.Show(Current.ArtAddress);
        OnIterate?.Invoke();
        // Has to be set before the opening plays, since OnCollectibleShown brings in the rig only
        // in this state.
        state = SequenceState.Open;
        StopDirectors(Open, CloseKey);
        if (!PlaySet(Current.Key, Open, null, Shown)) OnCollectibleShown();
    }

    /// <summary>Brings the cards onto the rig that are seen from a card on. What is further back comes when it is needed.</summary>
    /// <param name="shift">-1 leaves the card before in the first place, from where the timeline takes it away.</param>
    void UpdateCollectibles(int shift)
    {
        if (!rigs.TryGetValue(Current.Key, out var rig)) return;
        // With card 2, shift -1 and three places, the rig holds cards 1, 2 and 3, and card 0 is
        // destroyed. When the pack closes, card equals the number of cards, so the last one stands
        // in the first place and the other places are hidden.
        var (first, points) = (card + shift, rig.AttachPoints);
        // The keys are copied with ToList because removing entries during the enumeration would
        // throw.
        foreach (var passed in activeCollectibleControllers.Keys.Where(index => index < first).ToList())
        {
            CollectibleFactory.Existing.Destroy(activeCollectibleControllers[passed]);
            activeCollectibleControllers.Remove(passed);
        }
        for (var i = 0; i < points.Count; i++)
        {
            var index = first + i;
            points[i].SetActive(index < Current.Collectibles.Count);
            if (index >= Current.Collectibles.Count) continue;
            // A card that is already there moves to its new place instead of being made again.
            if (activeCollectibleControllers.TryGetValue(index, out var shown)) shown.Owner.SetParent(points[i], keepWorldPlace: false);
            else if (CollectibleFactory.Existing.Create(Current.Collectibles[index], new() { Size = TemplateSize.Normal }, points[i]) is { } made) activeCollectibleControllers[index] = made;
        }
    }

    DirectorTimelineEventCallback Shown => new(COLLECTIBLE_SHOWN_EVENT_KEY, OnCollectibleShown);

    void OnCollectibleShown()
    {
        if (state == SequenceState.Open)
        {
            StopDirectors(RigShow, RigNext, RigHide);
            PlaySet(Current.Key, RigShow);
        }
        parallelFx?.SetColor(Current.Collectibles[card].Parallel?.Color ?? Color.White);
        foreach (var (group, key) in Data!.GetFxKeys(container, card))
        {
            // what has no timeline was named in the log when the show was put together
            if (Find(group, key) is not { } effect) continue;
            effect.Play();
            effects.Add(effect);
        }
    }

    public override void Skip()
    {
        // For a pack of two cards whose opening still runs, the first press jumps to the first
        // card, the second brings the other card, the third closes the pack and the fourth goes on
        // without waiting for the closing.
        if (state == SequenceState.Close) NextContainer();
        else if (state == SequenceState.ShowCollectible || (state == SequenceState.Open && !JumpTo(Current.Key, Open, Shown))) ShowNextCollectible();
    }

    void ShowNextCollectible()
    {
        // The effects of the card before are brought to their end, so that they do not run on over
        // the next one.
        foreach (var effect in effects) effect.JumpToEnd();
        effects.Clear();
        card++;
        if (card >= Current.Collectibles.Count)
        {
            Close();
            return;
        }
        // Set before OnCollectibleShown can run, which would otherwise play RigShow again.
        state = SequenceState.ShowCollectible;
        UpdateCollectibles(-1);
        StopDirectors(RigShow, RigNext, RigHide);
        if (!PlaySet(Current.Key, RigNext, null, Shown)) OnCollectibleShown();
    }

    void Close()
    {
        state = SequenceState.Close;
        ShowNextBackground();
        UpdateCollectibles(-1);
        StopDirectors(Open, CloseKey, RigShow, RigNext, RigHide);
        // Two timelines must end before the next pack. The number is set before the loop because a
        // missing timeline counts down at once.
        closing = 2;
        foreach (var key in new[] { RigHide, CloseKey })
            if (!PlaySet(Current.Key, key, Closed)) Closed();
    }

    // packs of one kind share their background
    void ShowNextBackground()
    {
        // After the last pack nothing follows, so its background is not closed here.
        if (container + 1 >= Data!.ContainerData.Count || Data.ContainerData[container + 1].Key is var next && next == Current.Key) return;
        StopDirectors(BG_OPEN_KEY, BG_CLOSE_KEY);
        PlaySet(Current.Key, BG_CLOSE_KEY);
        PlaySet(next, BG_OPEN_KEY);
    }

    void Closed()
    {
        // The state is checked because a press may already have gone on to the next pack; a late
        // end must not pass over another one.
        if (--closing <= 0 && state == SequenceState.Close) NextContainer();
    }

    void NextContainer()
    {
        container++;
        Setup();
    }

    void GiveBack()
    {
        // Reset also runs from OnDestroy, when cards may already be destroyed and the factory may
        // be null. That is why this does not use Existing, as UpdateCollectibles does.
        foreach (var shown in activeCollectibleControllers.Values)
            if (!shown.IsDestroyed) CollectibleFactory.Instance?.Destroy(shown);
        activeCollectibleControllers.Clear();
    }

    public override void Reset()
    {
        GiveBack();
        (state, container, card, parallelFx) = (SequenceState.None, 0, 0, null);
        models.Clear();
        rigs.Clear();
        effects.Clear();
        base.Reset();
    }
}
