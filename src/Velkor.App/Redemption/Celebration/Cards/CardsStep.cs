using System.Numerics;
using Material.Icons;
using Velkor.Collectibles;
using Velkor.Engine.Text;
using Velkor.InspectMode;
using Velkor.Textures;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>
/// The cards of one pack, or those that came without one: the pack is torn open, then one card after the other is turned, the rare ones slower and
/// brighter. A press goes on; a press on a small card shows that one again.
/// </summary>
sealed class CardsStep : CelebrationStep
{
    /// <summary>Once so much of the strip has been drawn off, the rest comes by itself: hands let go a little early.</summary>
    const float GivesWay = 0.8f;
    const float FansIn = 0.42f, StampedFrom = 2.2f;

    readonly List<int> unviewed = [];
    CardTable table = null!;
    SceneObject words = null!;
    SealedPack? pack;
    SmallCards row = null!;
    Label counter = null!, hint = null!;
    Button inspect = null!;
    CollectibleTypeOverlay kinds = null!;
    SceneObject? about;
    CardHand? hand;
    Picture? art;
    int? shown, chosen;
    Routine? makingNext;
    Task filling = Task.CompletedTask;
    bool isOpened;

    public required ContainerRedemptionSequenceData Container { get; init; }
    public required NewCollectibleTracker Tracker { get; init; }

    /// <summary>Points that came with the cards and are told below them.</summary>
    public int Points { get; init; }

    /// <summary>Whether some cards were not turned yet.</summary>
    public bool HasUnseen => unviewed.Count > 0 || !isOpened;

    IReadOnlyList<CollectibleModel> Cards => Container.Collectibles;

    /// <summary>Whether one look at a single card tells everything.</summary>
    bool IsAlone => Cards.Count == 1 && Points == 0;
    string? ArtAddress => Container.ArtAddress;

    public override string Says => pack is not null && !isOpened ? I2Loc.Get("Rewards/TEAR") : base.Says;

    public override async Task<bool> Prepare(CancellationToken token)
    {
        if (Cards.Count == 0) return false;
        unviewed.AddRange(Enumerable.Range(0, Cards.Count));
        table = Owner.New("Cards").Fill().Add(new CardTable { Models = Cards, Room = Room, Pressed = OnCardPressed });
        if (ArtAddress is { } address)
        {
            art = (await TextureManager.Existing.FetchTextureAsync(address, token)).Texture;
            token.ThrowIfCancellationRequested();
            if (art is not null) pack = SealedPack.Make(Owner, art, Rarity.BestOf(Cards), Room.IsCalm);
        }
        BuildWords();
        // a pack can be seen before there is anything in it
        filling = table.Load(token);
        if (pack is null) await filling;
        return true;
    }

    void BuildWords()
    {
        words = Owner.New("Words").Fill();
        counter = words.AddTitle("", 40, TextAlign.Centre);
        counter.Owner.Top(58, 52);
        hint = words.AddText("", align: TextAlign.Centre, weight: Kit.Bold);
        hint.Owner.At(Point.Centre, 600, 44, 0, -396);
        inspect = words.AddIconButton(MaterialIconKind.MagnifyPlusOutline, "", Inspect);
        inspect.Owner.At(Point.TopRight, Space.Touch, Space.Touch, -Space.One - Space.Touch, -Space.Two).SetActive(false);
        kinds = words.New("Kinds").At(Point.Centre, 0, 0, CelebrationRoom.Middle.X, CelebrationRoom.Middle.Y + CardTable.ShownHeight / 2).Add<CollectibleTypeOverlay>();
        row = SmallCards.Make(words, Cards, OnSlotClicked);
        row.Owner.SetActive(false);
    }

    public override Task Made => filling;

    public override async Task Rehearse(CancellationToken token)
    {
        if (pack is not null) await pack.Rehearse(token);
        await filling;
        table.Owner.SetActive(true);
        await table.Rehearse(token);
        var first = table.Get(0);
        first.Turn = 0;
        foreach (var later in new[] { row.Owner, inspect.Owner }) later.SetActive(true);
        AddSticker(first);
        AddSticker(first).Transform.Scale = new Vector3(StampedFrom, StampedFrom, 1);
        AddBand("", Rarity.BestOf(Cards));
        CardHand.Make(Owner, [.. Cards.Take(CardTable.MostCards)]).Arrive();
        await Wait.DrawnAhead(token);
    }

    public override async Task Play(CancellationToken token)
    {
        Room.Dress(ArtAddress);
        PrepareSounds();
        if (pack is not null) await Open(pack, token);
        isOpened = true;
        await BringCards(token);
        while (chosen is not null || unviewed.Count > 0)
        {
            var next = chosen ?? unviewed[0];
            chosen = null;
            var isFirst = unviewed.Count == Cards.Count;
            var isHurried = await Show(next, token);
            // whoever presses while a rare card turns sees its face at once, and only then goes on; so does whoever calls for the first one
            if (chosen is null && (!isHurried || isFirst || Rarity.Of(Cards[next]).IsRare)) await Press(token);
        }
        if (!IsAlone) await ShowAll(token);
    }

    void PrepareSounds()
    {
        var steps = Cards.Select(static card => Rarity.Of(card).Step).Distinct().ToList();
        Sounds.Prepare([(Sound.Rip, 0), (Sound.Breath, Rarity.BestOf(Cards).Step), .. steps.Where(static step => step > 0).SelectMany(static step => new[] { (Sound.Rise, step), (Sound.Reveal, step) })]);
    }

    async Task Open(SealedPack sealedPack, CancellationToken token)
    {
        hint.Text = I2Loc.Get("Rewards/TEAR");
        var press = Press(token);
        await Wait.Until(() => press.IsCompleted || sealedPack.Torn >= GivesWay, token);
        hint.Text = "";
        await sealedPack.Tear(token);
        sealedPack.Burst();
        Room.Flash(Color.Parse("#FFF3D6").WithAlpha(0.5f), 0.55f);
        await Pause(0.34, token);
    }

    public override void Drag(Vector2 way)
    {
        if (!isOpened) pack?.Pull(way.X);
    }

    async Task BringCards(CancellationToken token)
    {
        await Room.Await(filling, token);
        table.Rise();
        if (pack is not null) await Pause(0.3, token);
        pack?.Drop();
        await Pause(0.14, token);
        Sounds.Play(Sound.Slide);
        table.Fan(FansIn);
        // the wrapper still falls across their place
        await Pause(FansIn / 2, token);
        if (!IsAlone)
        {
            row.Appear();
            ShowHint();
        }
        RefreshCounter();
        await Pause(FansIn / 2, token);
    }

    // nobody needs to be told for ever
    void ShowHint()
    {
        var views = QurelPlayerPrefs.RedemptionContainerTapHintViews;
        if (views.p_Value <= 0) return;
        views.p_Value--;
        hint.Text = I2Loc.Get("Rewards/TAP_HINT");
    }

    void RefreshCounter() => counter.Text = unviewed.Count > 0 ? I2Loc.Get("Rewards/LEFT", $"{unviewed.Count}") : "";

    /// <summary>Puts the shown card away and turns another one. Tells whether the person was in a hurry.</summary>
    async Task<bool> Show(int index, CancellationToken token)
    {
        PutAway();
        var isFirst = unviewed.Contains(index);
        var card = table.Get(index);
        await Room.Await(card.Loaded, token);
        var isHurried = await table.TurnOver(index, isFirst && card.Rarity.IsRare, seconds => Pause(seconds, token));
        shown = index;
        OnCollectibleShown(index, card, isFirst);
        if (isFirst) Restart(ref makingNext, alive => MakeNext(index + CardTable.MostCards, alive));
        return isHurried;
    }

    // while everything rests nobody sees that it takes longer than a frame
    async Task MakeNext(int index, CancellationToken token)
    {
        await Wait.Seconds(0.4, token);
        if (index < Cards.Count && unviewed.Contains(index)) table.Get(index);
        // their faces are there when they come
        if (unviewed.Count == 0 && !IsAlone) hand ??= CardHand.Make(Owner, Cards);
    }

    void OnCollectibleShown(int index, TurnCard card, bool isFirst)
    {
        unviewed.Remove(index);
        card.Wake(true);
        OfferInspection(card);
        kinds.SetCollectible(card.Shown, kinds.Owner);
        RefreshCounter();
        row.Reveal(index);
        row.Choose(index);
        if (IsAlone) AddEnd(words);
        if (isFirst && card.Rarity.Step > 0) Sounds.Play(Sound.Reveal, card.Rarity.Step);
        if (isFirst && card.Rarity.IsRare && card.Card.Parallel is { PlayCelebrationFx: true })
        {
            Room.Celebrate(card.Rarity.Light, card.Rarity.Sparks);
            AddVersion(card);
        }
        else if (isFirst && !card.Rarity.IsRare) Room.Spray(card.Rarity.Sparks);
        if (!Tracker.ClearNew(card.Card.Id)) return;
        AddSticker(card).GrowFrom(StampedFrom, 0.2f);
        Sounds.Play(Sound.New);
    }

    static SceneObject AddSticker(TurnCard card)
    {
        var sticker = card.Owner.AddSticker(I2Loc.Get("Rewards/NEW"), 230, Point.TopLeft, -116, 96, -14);
        sticker.Transform.Z = -12;
        return sticker;
    }

    void AddVersion(TurnCard card)
    {
        var version = card.Card.Parallel!;
        about = AddBand(card.Card.LimitedCount > 0 ? I2Loc.Get("Rewards/VERSION", version.Name!, $"{card.Card.LimitedCount}") : version.Name!, card.Rarity);
        about.GrowFrom(0.7f, 0.3f);
    }

    SceneObject AddBand(string text, Rarity rarity)
    {
        var band = words.AddFoilBand(rarity.Light).At(Point.Centre, 420, 64, 0, CelebrationRoom.Middle.Y - 398);
        band.AddTitle(text, 36, TextAlign.Centre).OneLine().Owner.Fill(30, 0, 30);
        return band;
    }

    /// <summary>The shown card becomes the small one in the row.</summary>
    void PutAway()
    {
        if (shown is not { } index) return;
        shown = null;
        inspect.Owner.SetActive(false);
        kinds.Reset();
        about.Live()?.Destroy();
        Room.Rest();
        table.PutAway(index, row.PlaceOf(index, table.Owner), SmallCards.CardWidth);
    }

    /// <summary>A card with something to be played on it says so.</summary>
    void OfferInspection(TurnCard card)
    {
        inspect.Owner.SetActive(true);
        inspect.Localized(card.CanBeTouched ? "Cards/TOUCH" : "Cards/INSPECT");
        inspect.Owner.GetBelow<VectorIcon>()!.Path = Icons.Path(card.CanBeTouched ? MaterialIconKind.GestureTap : MaterialIconKind.MagnifyPlusOutline);
    }

    /// <summary>The shown card is taken into the hand, and comes back.</summary>
    void Inspect()
    {
        if (shown is not { } index) return;
        var card = table.Get(index);
        AnalyticsManager.Instance?.Track("inspect_mode.open", "collectible_id", card.Card.Id, "from", SceneNames.RedemptionCelebration);
        LeaveKeysToRoom();
        // a film is seen and heard in the hand meanwhile
        card.Wake(false);
        InspectModeManager.Inspect(card.Card, card.Owner, card.CanBeTouched ? Mode.Interact : Mode.Inspect, card.ShowsFront, () =>
        {
            if (shown == index && !card.IsDestroyed) card.Wake(true);
        });
    }

    void OnCardPressed()
    {
        LeaveKeysToRoom();
        Iterate();
    }

    /// <summary>A press on a small card: the shown one is turned over, another one is shown again.</summary>
    void OnSlotClicked(int index)
    {
        // whoever came here by keys stays, to turn it over
        if (!Stage.Input.Selection.IsByKeyboard) LeaveKeysToRoom();
        if (index == shown)
        {
            Sounds.Play(Sound.Flip);
            var card = table.Get(index);
            card.Flip();
            OfferInspection(card);
            return;
        }
        chosen = index;
        Iterate();
    }

    /// <summary>All cards lie there once more, the best in front.</summary>
    async Task ShowAll(CancellationToken token)
    {
        PutAway();
        words.SetActive(false);
        AddEnd(AllCardsStep.Show(Owner, Room, hand ??= CardHand.Make(Owner, Cards), Cards, Container.Pack?.Name, Points));
        await Pause(0.4, token);
        await Press(token);
    }

    public override void Cleanup() => table.Live()?.Clear();

    protected override void OnDestroy()
    {
        if (art is not null) TextureManager.Existing.FreeTexture(ArtAddress, art);
    }
}
