using System.Numerics;
using Velkor.Collectibles;
using Velkor.Engine.Text;
using Velkor.Textures;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>
/// The cards of one pack, or those that came without one: the pack is torn open, then one card after the other is turned, the rare ones slower and
/// brighter. A press goes on; a press on a small card shows that one again.
/// </summary>
sealed class CardsStep : CelebrationStep
{
    /// <summary>So many large cards are there at a time: the one that is shown, and those that wait behind it.</summary>
    const int MostLarge = 5;
    const float CardWidth = 452, WaitingWidth = 400;

    readonly Dictionary<int, TurnCard> large = [];
    readonly List<int> unviewed = [];
    SceneObject table = null!, words = null!;
    SealedPack? pack;
    SmallCards row = null!;
    Label counter = null!, hint = null!;
    SceneObject? about;
    Picture? art;
    int? shown, chosen;
    bool isOpened, isTurning;

    public required ContainerRedemptionSequenceData Container { get; init; }
    public required NewCollectibleTracker Tracker { get; init; }

    IReadOnlyList<CollectibleModel> Cards => Container.Collectibles;
    string? ArtAddress => URLs.GetFullSizePackImageUrl(Container.Pack?.Image);

    public override string Says => pack is not null && !isOpened ? I2Loc.Get("Rewards/TEAR") : base.Says;

    public override async Task<bool> Prepare(CancellationToken token)
    {
        if (Cards.Count == 0) return false;
        unviewed.AddRange(Enumerable.Range(0, Cards.Count));
        table = Owner.New("Cards").Fill();
        if (ArtAddress is { } address)
        {
            art = (await TextureManager.Existing.FetchTextureAsync(address, token)).Texture;
            if (art is not null) pack = SealedPack.Make(Owner, art, Rarity.BestOf(Cards));
        }
        table.Transform.Perspective = 1700;
        BuildWords();
        for (var i = 0; i < Math.Min(MostLarge, Cards.Count); i++) await Large(i).Loaded;
        if (pack is not null) await pack.Rehearse(token);
        foreach (var card in large.Values) card.Owner.SetActive(false);
        return true;
    }

    void BuildWords()
    {
        words = Owner.New("Words").Fill();
        counter = words.AddTitle("", 40, TextAlign.Centre);
        counter.Owner.Top(58, 52);
        hint = words.AddText("", align: TextAlign.Centre, weight: Kit.Bold);
        hint.Owner.At(Point.Centre, 600, 44, 0, -396);
        row = SmallCards.Make(words, Cards, OnSlotClicked);
        row.Owner.SetActive(false);
    }

    TurnCard Large(int index)
    {
        if (large.TryGetValue(index, out var card)) return card;
        card = TurnCard.Make(table, Cards[index], 330);
        card.Turn = 180;
        // the next one lies on top
        card.Owner.MoveToBack();
        return large[index] = card;
    }

    public override async Task Play(CancellationToken token)
    {
        Room.Dress(art);
        if (pack is not null) await Open(pack, token);
        isOpened = true;
        await BringCards(token);
        while (chosen is not null || unviewed.Count > 0)
        {
            var next = chosen ?? unviewed[0];
            chosen = null;
            if (await Show(next, token)) continue;
            await Press(token);
        }
        await ShowAll(token);
    }

    async Task Open(SealedPack sealedPack, CancellationToken token)
    {
        hint.Text = I2Loc.Get("Rewards/TEAR");
        var press = Press(token);
        await Wait.Until(() => press.IsCompleted || sealedPack.Torn >= 1, token);
        hint.Text = "";
        await sealedPack.Tear(0.5f).Ended(token);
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
        foreach (var (index, card) in large)
        {
            card.Owner.SetActive(true);
            card.Transform.AnchoredPosition = new Vector2(0, 60);
            card.Roll = (index - (large.Count - 1) / 2f) * 0.8f;
            card.Owner.MoveTo(new Vector2(0, 330), 0.42f);
        }
        if (pack is not null) await Pause(0.3, token);
        pack?.Drop();
        await Pause(0.14, token);
        Fan(0.42f);
        row.Owner.SetActive(true);
        ShowHint();
        RefreshCounter();
        await Pause(0.42, token);
    }

    void ShowHint()
    {
        var views = QurelPlayerPrefs.RedemptionContainerTapHintViews;
        if (views.p_Value <= 0) return;
        views.p_Value--;
        hint.Text = I2Loc.Get("Rewards/TAP_HINT");
    }

    /// <summary>Those that wait lie behind the first, a little crooked.</summary>
    void Fan(float seconds)
    {
        var waiting = large.Where(card => card.Key != shown).OrderBy(static card => card.Key).ToList();
        for (var i = 0; i < waiting.Count; i++)
        {
            var (card, side) = (waiting[i].Value, i - (waiting.Count - 1) / 2f);
            card.Owner.MoveTo(CelebrationRoom.Middle + new Vector2(side * 34, MathF.Abs(side) * -8), seconds, Easing.BackOut);
            card.Owner.ScaleTo(TurnCard.ScaleFor(WaitingWidth), seconds);
            Move(card, TurnCard.Rolling, side * -5.5f, seconds, Easing.BackOut);
        }
    }

    static Motion Move(TurnCard card, MotionProperty<TurnCard, float> property, float to, float seconds, Func<float, float>? easing = null) =>
        card.Owner.GetOrAdd<Motions>().Start(card, property, to, seconds, easing);

    void RefreshCounter() => counter.Text = unviewed.Count > 0 ? I2Loc.Get("Rewards/LEFT", $"{unviewed.Count}") : "";

    /// <summary>Puts the shown card away and turns another one. True when the person was in too much of a hurry to look at it.</summary>
    async Task<bool> Show(int index, CancellationToken token)
    {
        PutAway();
        shown = index;
        var isFirst = unviewed.Contains(index);
        var card = Large(index);
        if (isFirst && index + MostLarge - 1 < Cards.Count) Large(index + MostLarge - 1).Owner.SetActive(true);
        await card.Loaded.WaitAsync(token);
        card.Owner.MoveToFront();
        Fan(0.3f);
        Move(card, TurnCard.Rolling, 0, 0.3f);
        isTurning = true;
        var hurried = await TurnOver(card, isFirst && card.Rarity.IsRare, token);
        isTurning = false;
        OnCollectibleShown(index, card, isFirst);
        // whoever presses while a rare card turns sees its face at once, and only then goes on
        return hurried && !card.Rarity.IsRare;
    }

    async Task<bool> TurnOver(TurnCard card, bool slowly, CancellationToken token)
    {
        var rarity = card.Rarity;
        var hurried = false;
        if (slowly)
        {
            Room.Darken(rarity);
            card.Owner.MoveTo(CelebrationRoom.Middle + new Vector2(0, 14), 0.35f);
            card.Owner.ScaleTo(TurnCard.ScaleFor(CardWidth * 0.96f), 0.35f);
            hurried = await Pause(0.3, token);
        }
        else card.Owner.MoveTo(CelebrationRoom.Middle, 0.3f);
        var seconds = slowly ? rarity.TurnsIn : 0.42f;
        card.Owner.ScaleTo(TurnCard.ScaleFor(slowly ? CardWidth * 1.07f : CardWidth), seconds, slowly ? Easing.CubicInOut : Easing.BackOut);
        var turn = Move(card, TurnCard.Turning, 360, seconds, slowly ? Easing.CubicInOut : Easing.CubicOut);
        hurried = hurried || await Pause(seconds, token);
        turn.Finish();
        card.Turn = 0;
        return hurried;
    }

    void OnCollectibleShown(int index, TurnCard card, bool isFirst)
    {
        unviewed.Remove(index);
        RefreshCounter();
        row.Reveal(index, card.Card);
        row.Choose(index);
        if (isFirst && card.Rarity.IsRare)
        {
            Room.Celebrate(card.Rarity);
            AddVersion(card);
        }
        if (Tracker.ClearNew(card.Card.Id)) AddSticker(card);
    }

    void AddVersion(TurnCard card)
    {
        var version = card.Card.Parallel!;
        about = words.New("Version").At(Point.Centre, 420, 64, 0, CelebrationRoom.Middle.Y - 398);
        about.Add(new FoilBand { Color = version.Color });
        var text = card.Card.LimitedCount > 0 ? I2Loc.Get("Rewards/VERSION", version.Name!, $"{card.Card.LimitedCount}") : version.Name!;
        about.AddTitle(text, 36, TextAlign.Centre, Theme.Paper.Text).OneLine().Owner.Fill(30, 0, 30);
        about.Transform.Scale = new Vector3(0.7f, 0.7f, 1);
        about.ScaleTo(1, 0.3f, Easing.BackOut);
    }

    static void AddSticker(TurnCard card)
    {
        var sticker = card.Owner.AddBadge(I2Loc.Get("Rewards/NEW"), Color.Parse("#C9301E")).At(Point.TopLeft, 200, 90, -40, 40);
        sticker.Transform.Z = -8;
        sticker.Transform.Scale = new Vector3(2.2f, 2.2f, 1);
        sticker.ScaleTo(1, 0.2f, Easing.BackOut);
    }

    /// <summary>The shown card becomes the small one in the row.</summary>
    void PutAway()
    {
        if (shown is not { } index) return;
        shown = null;
        about.Live()?.Destroy();
        Room.Rest();
        if (!large.Remove(index, out var card)) return;
        card.Owner.MoveTo(row.PlaceOf(index, table), 0.3f, Easing.CubicInOut);
        card.Owner.ScaleTo(TurnCard.ScaleFor(SmallCards.CardWidth), 0.3f, Easing.CubicInOut, card.Owner.Destroy);
    }

    /// <summary>A press on a small card: the shown one is turned, another one is shown again.</summary>
    void OnSlotClicked(int index)
    {
        if (index == shown && !isTurning) Move(large[index], TurnCard.Turning, large[index].Turn < 90 ? 180 : 0, 0.42f);
        else
        {
            if (index != shown) chosen = index;
            Iterate();
        }
    }

    /// <summary>All cards lie there once more, the best in front.</summary>
    async Task ShowAll(CancellationToken token)
    {
        PutAway();
        words.SetActive(false);
        Room.Shine(Rarity.BestOf(Cards).Light.WithAlpha(0.5f));
        CardHand.Make(Owner, Cards);
        var after = Owner.New("All").Fill();
        after.AddTitle(I2Loc.Get("Rewards/ALL_YOURS"), 92, TextAlign.Centre).Owner.Top(96, 170);
        after.AddText(I2Loc.GetPlural("Store/CARD_COUNT_PER_PACK", Cards.Count), align: TextAlign.Centre).Owner.Top(44, 276);
        after.AddButton(I2Loc.Get(IsLast ? "Rewards/DONE" : "Rewards/NEXT"), Iterate, ButtonLook.Main).Owner.At(Point.Bottom, 420, 96, 0, 150);
        await Pause(0.4, token);
        await Press(token);
    }

    protected override void OnDestroy()
    {
        if (art is not null) TextureManager.Existing.FreeTexture(ArtAddress, art);
    }
}
