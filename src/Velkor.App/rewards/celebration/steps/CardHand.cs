using System.Numerics;
using Velkor.Collectibles;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>Some cards as they are held in a hand, the best in front. Many lie in rows.</summary>
static class CardHand
{
    const int InHand = 5;
    const float Ratio = CollectibleFactory.FaceHeight / CollectibleFactory.FaceWidth;

    public static void Make(SceneObject parent, IReadOnlyList<CollectibleModel> cards)
    {
        var hand = parent.New("Hand").At(Point.Centre, 686, 640, 0, 10);
        if (cards.Count <= InHand) Hold(hand, [.. cards.OrderByDescending(static card => Rarity.Of(card).Step)]);
        else LayOut(hand, cards);
    }

    // the best one in the middle, the others to its sides in turn, further back the plainer they are
    static void Hold(SceneObject hand, List<CollectibleModel> best)
    {
        for (var i = best.Count - 1; i >= 0; i--)
        {
            var side = (i + 1) / 2 * (i % 2 == 0 ? 1 : -1);
            var width = i == 0 ? 292 : 212;
            Add(hand, best[i], width, new Vector2(side * 132, 20 - side * side * 16 + (i == 0 ? 40 : 0)), side * -5);
        }
    }

    static void LayOut(SceneObject hand, IReadOnlyList<CollectibleModel> cards)
    {
        var columns = 4;
        float Width() => Math.Min(686f / columns, 640 / (MathF.Ceiling((float)cards.Count / columns) * Ratio));
        while (columns < cards.Count && 640 / (MathF.Ceiling((float)cards.Count / columns) * Ratio) < 686f / columns) columns++;
        var (width, rows) = (Width(), (cards.Count + columns - 1) / columns);
        for (var i = 0; i < cards.Count; i++)
        {
            var (row, column) = (i / columns, i % columns);
            var inRow = Math.Min(columns, cards.Count - row * columns);
            Add(hand, cards[i], width - 12, new Vector2((column - (inRow - 1) / 2f) * width, ((rows - 1) / 2f - row) * width * Ratio), 0);
        }
    }

    static void Add(SceneObject hand, CollectibleModel card, float width, Vector2 to, float turn)
    {
        var corner = width * CollectibleFactory.FaceCorner / CollectibleFactory.FaceWidth;
        var item = hand.New("Card").At(Point.Centre, width, width * Ratio, 0, -560);
        item.AddPanel("Shadow", Color.Clear, corner, 20).Fill();
        item.AddPicture("Face", corner, PictureCategory.Card).Show((string?)card.GetPropertyFieldValue(CollectibleModel.Property.Image_FrontNormal));
        item.Transform.EulerDegrees = new Vector3(0, 0, turn);
        item.MoveTo(to, 0.4f, Easing.BackOut);
    }
}
