using Material.Icons;
using Velkor.Collectibles;
using Velkor.UI;

namespace Velkor.SetCollection;

/// <summary>A line in a set, with some of its cards: one sees what is there before one reads it.</summary>
static class SetRow
{
    const float Step = 0.68f;

    public static float HeightOfWave(float cardWidth) => MathF.Round(cardWidth * CardPlace.Shape) + 42;
    public static float HeightOfVariant(float cardWidth) => MathF.Round(cardWidth * CardPlace.Shape) + 27;

    /// <summary>How many cards of some width lie over each other in a room.</summary>
    public static int CardsIn(float room, float cardWidth) => Math.Max(1, (int)((room / cardWidth - 1) / Step) + 1);

    /// <summary>A wave: its cards lie at the right.</summary>
    public static void AddWave(SceneObject parent, string name, int owned, int total, bool isSoon, bool hasAward, IReadOnlyList<CollectibleModel> faces, float cardWidth, Action chosen)
    {
        var row = Make(parent, name, owned, total, chosen);
        var fan = FanWidth(faces.Count, cardWidth);
        var words = row.New("Words").Fill(0, 30, fan + 56, 30);
        var title = words.AddText(name, TypeSize.Title, weight: Kit.Bold);
        (title.MaxLines, title.SmallestFontSize, title.Place) = (2, TypeSize.Small, TextPlace.Top);
        title.Owner.Fill(0, 0, hasAward ? 84 : 0, 54);
        if (hasAward) AddCup(words, 76).At(Point.TopRight, 76, 76, 8, 10);
        AddCount(words, owned, total, isSoon).Bottom(48);
        AddFan(row, faces, cardWidth).At(Point.Right, fan, cardWidth * CardPlace.Shape, -36);
        row.AddIcon(MaterialIconKind.ChevronRight, 40, Theme.Paper.QuietText).Owner.At(Point.Right, 40, 40, 8);
    }

    /// <summary>A list: its cards lie at the left.</summary>
    /// <param name="room">For how many cards there is room, so that all words of a sheet begin at the same place.</param>
    public static void AddVariant(SceneObject parent, VariantModel variant, string name, IReadOnlyList<CollectibleModel> faces, int room, float cardWidth, Action chosen)
    {
        var row = Make(parent, name, variant.OwnedCollectibleCount, variant.TotalCollectibleCount, chosen);
        var fan = FanWidth(room, cardWidth);
        AddFan(row, faces, cardWidth).At(Point.Left, FanWidth(faces.Count, cardWidth), cardWidth * CardPlace.Shape);
        var words = row.New("Words").Fill(fan + Space.Two, 18, variant.HasClaimableAward ? 124 : 0, 18);
        var isLarge = cardWidth > 100;
        var title = words.AddText(name, isLarge ? TypeSize.Title : TypeSize.Body, weight: Kit.Bold).OneLine();
        (title.MaxLines, title.SmallestFontSize, title.Place) = (isLarge ? 2 : 1, TypeSize.Small, isLarge ? TextPlace.Top : TextPlace.Middle);
        title.Owner.Top(isLarge ? 104 : 50);
        AddCount(words, variant.OwnedCollectibleCount, variant.TotalCollectibleCount, variant.PublishStatus == PublishStatus.coming_soon).Bottom(48);
        if (variant.HasClaimableAward) AddCup(row, 108).At(Point.Right, 108, 108, 8);
    }

    static SceneObject Make(SceneObject parent, string name, int owned, int total, Action chosen)
    {
        var cell = parent.New("Cell");
        cell.AddLine(0.35f).Top(2);
        var row = cell.New("Row").Fill(0, 2);
        var button = row.Pressable(chosen);
        (button.Label, button.Value) = (name, $"{owned} / {total}");
        row.Get<FocusRing>()!.Corner = Space.Half;
        return row;
    }

    static SceneObject AddCount(SceneObject words, int owned, int total, bool isSoon)
    {
        if (isSoon) return words.AddQuietText("").Localized("Common/Coming Soon").Owner;
        var count = words.AddCount();
        count.Show(owned, total);
        return count.Owner;
    }

    static SceneObject AddCup(SceneObject parent, float size) => parent.AddThing(URLs.GetFullSizeTrophyImageUrl("trophy-pe08"), size, size, above: 4).Owner;

    static float FanWidth(int count, float width) => width * (1 + Step * Math.Max(0, count - 1));

    static SceneObject AddFan(SceneObject row, IReadOnlyList<CollectibleModel> faces, float width)
    {
        var fan = row.New("Cards");
        for (var i = 0; i < faces.Count; i++)
        {
            var place = fan.AddCardPlace(width);
            place.ShowsTag = false;
            place.Owner.At(Point.TopLeft, width, width * CardPlace.Shape, i * width * Step);
            if (faces[i].MyOwnedCount > 0) place.Show(faces[i]);
            else place.ShowPrint(faces[i]);
        }
        return fan;
    }
}
