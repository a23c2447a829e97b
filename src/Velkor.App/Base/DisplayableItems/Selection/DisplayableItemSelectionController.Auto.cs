namespace Velkor.DisplayableItems;

public partial class DisplayableItemSelectionController<TModel>
{
    /// <summary>
    /// Chooses copies by itself, so that of what people have many they keep no more than of the next item: from the left, a copy goes wherever the next
    /// pile is not higher. Without a number all copies are chosen.
    /// </summary>
    public void AutoSelect(IReadOnlyList<TModel> items, int? numRequired)
    {
        var piles = items.Select(static item => item.OwnedCount).ToArray();
        var picked = new int[piles.Length];
        var wanted = Math.Min(piles.Sum(), numRequired ?? int.MaxValue);
        for (var at = 0; wanted > 0;)
        {
            var isLast = at == piles.Length - 1;
            var next = isLast ? -1 : piles[at + 1];
            if (piles[at] < next || piles[at] == 0)
            {
                at++;
                continue;
            }
            var wasHigher = piles[at] > next;
            piles[at]--;
            picked[at]++;
            wanted--;
            at = wasHigher ? 0 : at + 1;
        }
        SetSelectionCounts(maxCount, items.SelectMany((item, index) => Enumerable.Repeat(item, picked[index])));
    }
}
