using System.Numerics;
using Velkor.Collectibles;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>The large cards: the one that is shown, and some that wait behind it face down. More are never there at a time, whatever the pack holds.</summary>
sealed class CardTable : Component, IAnimated
{
    public const int MostCards = 5;
    public const float ShownHeight = ShownWidth * CardPlace.Shape;
    const float ShownWidth = 452, WaitingWidth = 400, RisingWidth = 330, CalmSeconds = 0.2f, SeenAfter = 0.85f;
    const double Patience = 0.3;

    readonly SortedDictionary<int, TurnCard> cards = [];

    // whoever has seen enough goes on while cards are still being made
    readonly CancellationTokenSource cleared = new();
    Glow edgeLight = null!;
    TurnCard? turning;

    public required IReadOnlyList<CollectibleModel> Models { get; init; }
    public required CelebrationRoom Room { get; init; }

    /// <summary>A press on a card does the same as one beside it.</summary>
    public required Action Pressed { get; init; }

    protected override void OnCreate()
    {
        Transform.Perspective = CelebrationRoom.Perspective;
        edgeLight = Owner.AddGlow(Color.Clear, 620, 1150, Point.Centre, CelebrationRoom.Middle.X, CelebrationRoom.Middle.Y);
        edgeLight.Blend = Blend.Add;
    }

    /// <summary>The card at a place of the pack, made when it is first asked for.</summary>
    public TurnCard Get(int index)
    {
        if (cards.TryGetValue(index, out var card)) return card;
        card = TurnCard.Make(Owner, Models[index], RisingWidth, Room.IsCalm, Pressed);
        card.Turn = 180;
        // the next one lies on top, the light behind them all
        card.Owner.MoveToBack();
        edgeLight.Owner.MoveToBack();
        card.Transform.AnchoredPosition = CelebrationRoom.Middle;
        return cards[index] = card;
    }

    /// <summary>
    /// Makes the first cards, which lie in the pack, and draws the face of each once: that takes longest, and nobody should see it in the middle of the
    /// light. Until they rise the pack hides them.
    /// </summary>
    public async Task Load(CancellationToken token)
    {
        using var both = CancellationTokenSource.CreateLinkedTokenSource(token, cleared.Token);
        token = both.Token;
        for (var i = 0; i < Math.Min(MostCards, Models.Count); i++)
        {
            Get(i).Transform.AnchoredPosition = default;
            await Wait.Drawn(token);
        }
        foreach (var card in cards.Values.ToList())
        {
            await card.Loaded.WaitAsync(token);
            card.Turn = 0;
            await Wait.Drawn(token);
            card.Turn = 180;
        }
        Room.MakeRays();
        await Wait.Drawn(token);
        Owner.SetActive(false);
    }

    /// <summary>Draws ahead how each card is turned, celebrated and put away.</summary>
    public async Task Rehearse(CancellationToken token)
    {
        foreach (var model in Models)
        {
            var card = TurnCard.Make(Owner, model, ShownWidth, Room.IsCalm, Pressed);
            card.Transform.AnchoredPosition = CelebrationRoom.Middle;
            // a film takes long to come, and is drawn as a picture is
            await Task.WhenAny(card.Loaded, Wait.RealSeconds(Patience, token).AsTask());
            card.Turn = 20;
            await Wait.DrawnAhead(token);
            card.Reveal();
            card.Celebrate(true);
            await Wait.DrawnAhead(token);
            if (model == Models[0])
            {
                // as small as it goes away, and as large as it is held
                foreach (var width in new[] { SmallCards.CardWidth, CollectibleFactory.FaceWidth })
                {
                    card.Transform.Scale = new Vector3(TurnCard.ScaleFor(width));
                    await Wait.DrawnAhead(token);
                }
            }
            card.Remove();
        }
    }

    /// <summary>They rise out of the pack, or lie there when it has gone.</summary>
    public void Rise()
    {
        Owner.SetActive(true);
        foreach (var (index, card) in cards)
        {
            card.Transform.AnchoredPosition = Room.IsCalm ? CelebrationRoom.Middle : new Vector2(0, 60);
            card.Roll = (index - (cards.Count - 1) / 2f) * 0.8f;
            if (!Room.IsCalm) card.Owner.MoveTo(new Vector2(0, 330), 0.42f);
        }
    }

    /// <summary>Those that wait lie behind the shown one, a little crooked. A rare one is alone in its light.</summary>
    public void Fan(float seconds, int? shown = null, bool isAlone = false)
    {
        var waiting = cards.Where(card => card.Key != shown).ToList();
        for (var i = 0; i < waiting.Count; i++)
        {
            var (card, side) = (waiting[i].Value, i - (waiting.Count - 1) / 2f);
            card.Owner.MoveTo(CelebrationRoom.Middle + new Vector2(side * 34, MathF.Abs(side) * -8), seconds, Easing.BackOut);
            card.Owner.ScaleTo(TurnCard.ScaleFor(WaitingWidth), seconds);
            Move(card, TurnCard.Rolling, side * -5.5f, seconds, Easing.BackOut);
            card.Owner.FadeTo(isAlone ? 0 : 1, 0.25f);
        }
    }

    /// <summary>Brings a card to the front and turns it; a rare one slowly, and light escapes at its edge.</summary>
    /// <param name="pause">Waits, and tells whether the person is in a hurry.</param>
    /// <returns>Whether they were.</returns>
    public async Task<bool> TurnOver(int index, bool isSlow, Func<double, Task<bool>> pause)
    {
        var card = cards[index];
        var rarity = card.Rarity;
        card.Owner.MoveToFront();
        card.Owner.FadeTo(1, 0.15f);
        Fan(0.3f, index, isSlow);
        Move(card, TurnCard.Rolling, 0, 0.3f);
        var isHurried = false;
        if (isSlow)
        {
            Room.Darken(rarity);
            card.Owner.MoveTo(CelebrationRoom.Middle + new Vector2(0, 14), 0.35f);
            card.Owner.ScaleTo(TurnCard.ScaleFor(ShownWidth * 0.96f), 0.35f);
            isHurried = await pause(0.3);
            edgeLight.Color = rarity.Light.WithAlpha(0);
            turning = card;
        }
        else card.Owner.MoveTo(CelebrationRoom.Middle, 0.3f);
        // a rare one is heard while it turns, and its face has a chord of its own
        Sounds.Play(isSlow ? Sound.Rise : Sound.Flip, rarity.Step);
        var seconds = Room.IsCalm ? CalmSeconds : isSlow ? rarity.TurnsIn : Rarity.Plain.TurnsIn;
        card.Owner.ScaleTo(TurnCard.ScaleFor(isSlow ? ShownWidth * 1.07f : ShownWidth), seconds, isSlow ? Easing.CubicInOut : Easing.BackOut);
        var turn = Move(card, TurnCard.Turning, 360, seconds, isSlow ? Easing.QuadraticInOut : Easing.CubicOut, () =>
        {
            card.Reveal();
            if (isSlow) card.Celebrate(true);
            (turning, edgeLight.Color) = (null, Color.Clear);
        });
        // its face can be seen before it has come to rest
        isHurried = isHurried || await pause(seconds * SeenAfter);
        if (isHurried) turn.Finish();
        return isHurried;
    }

    /// <summary>A card becomes small, and is gone when it has come to a place; or it fades.</summary>
    public void PutAway(int index, Vector2 place, float width)
    {
        if (!cards.Remove(index, out var card)) return;
        card.Celebrate(false);
        card.Wake(false);
        if (Room.IsCalm)
        {
            card.Owner.FadeTo(0, CalmSeconds, ended: card.Remove);
            return;
        }
        card.Owner.MoveTo(place, 0.3f, Easing.CubicInOut);
        card.Owner.ScaleTo(TurnCard.ScaleFor(width), 0.3f, Easing.CubicInOut, card.Remove);
    }

    static Motion Move(TurnCard card, MotionProperty<TurnCard, float> property, float to, float seconds, Func<float, float>? easing = null, Action? ended = null) =>
        card.Owner.GetOrAdd<Motions>().Start(card, property, to, seconds, easing, ended);

    public void Animate(float seconds)
    {
        if (turning is null || Room.IsCalm) return;
        var open = MathF.Abs(MathF.Sin(turning.Turn * MathF.PI / 180));
        edgeLight.Color = edgeLight.Color.WithAlpha(open * open * 0.95f);
    }

    /// <summary>Gives all cards back, also those that are on their way.</summary>
    public void Clear()
    {
        cleared.Cancel();
        foreach (var card in Owner.GetAllBelow<TurnCard>()) card.Remove();
        cards.Clear();
    }
}
