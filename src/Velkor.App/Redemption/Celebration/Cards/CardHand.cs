using System.Numerics;
using Velkor.Collectibles;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>Some cards as they are held in a hand, the best in front. Many lie in rows. They are not seen until they arrive.</summary>
sealed class CardHand : Component
{
    const int InHand = 5;
    const float Width = 686, Height = 640, Gap = 12, ArrivesIn = 0.4f;

    readonly List<(SceneObject Card, Vector2 Place)> places = [];

    public static CardHand Make(SceneObject parent, IReadOnlyList<CollectibleModel> cards)
    {
        var hand = parent.New("Hand").At(Point.Centre, Width, Height, 0, 10).Add<CardHand>();
        hand.Owner.Add(new Group { Alpha = 0, BlocksPointer = false });
        if (cards.Count <= InHand) Hold(hand, [.. cards.OrderByDescending(static card => Rarity.Of(card).Step)]);
        else LayOut(hand, cards);
        return hand;
    }

    /// <summary>They come in from below.</summary>
    public void Arrive()
    {
        Owner.Get<Group>()!.Alpha = 1;
        foreach (var (card, place) in places) card.FlyTo(place, ArrivesIn, Easing.BackOut);
    }

    // the best one in the middle, the others to its sides in turn, further back the plainer they are
    static void Hold(CardHand hand, List<CollectibleModel> best)
    {
        for (var i = best.Count - 1; i >= 0; i--)
        {
            var side = (i + 1) / 2 * (i % 2 == 0 ? 1 : -1);
            Add(hand, best[i], i == 0 ? 292 : 212, new Vector2(side * 132, 20 - side * side * 16 + (i == 0 ? 40 : 0)), side * 5);
        }
    }

    static void LayOut(CardHand hand, IReadOnlyList<CollectibleModel> cards)
    {
        var columns = 4;
        while (RowsOf(columns) * Width / columns * CardPlace.Shape > Height) columns++;
        var (step, rows) = (Width / columns, RowsOf(columns));
        for (var i = 0; i < cards.Count; i++)
        {
            var (row, column) = (i / columns, i % columns);
            var inRow = Math.Min(columns, cards.Count - row * columns);
            Add(hand, cards[i], step - Gap, new Vector2((column - (inRow - 1) / 2f) * step, ((rows - 1) / 2f - row) * step * CardPlace.Shape), 0);
        }

        int RowsOf(int across) => (cards.Count + across - 1) / across;
    }

    static void Add(CardHand hand, CollectibleModel card, float width, Vector2 to, float turn)
    {
        var place = hand.Owner.AddCardPlace(width);
        place.Lift = 2;
        place.Show(card);
        place.Owner.Laid(Point.Centre, width, width * CardPlace.Shape, 0, -560, turn);
        hand.places.Add((place.Owner, to));
    }
}
