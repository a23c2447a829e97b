using Velkor.Collectibles;

namespace Velkor.App.Tests.DisplayableItems;

public sealed class SelectionTests : AppRunTest
{
    static CollectibleModel Card(string id, int owned = 0) => new(new UnopenableCollectibleDefinitionDTO { Id = id, OwnedCount = owned }, "");

    [Fact]
    public void Copies_are_counted_by_item_and_in_all()
    {
        var (a, b) = (Card("a"), Card("b"));
        var choice = new CollectibleSelectionController(2, [a, a, b]);
        var told = new List<(string, int, int)>();
        choice.OnSelectionChanged += (id, _, count, total) => told.Add((id, count, total));
        Assert.Equal((3, 2, 1, (int?)null), (choice.GetSelectedCount(), choice.GetSelectedCount("a"), choice.GetSelectedCount("b"), choice.GetSelectedCount("c")));
        Assert.Equal([a, a, b], choice.GetFlattenedSelectedModels());
        Assert.True(choice.ApplySelectionChange("a", -1));
        Assert.False(choice.ApplySelectionChange("c", 1));
        choice.ApplySelectionChange("b", -5);
        choice.Reset();
        Assert.Equal([("a", 1, 2), ("b", 0, 1), ("a", 0, 0)], told);
        Assert.Equal((false, 0), (choice.HasSelection, choice.GetSelectedCount("a")));
        // the latest choice comes last
        choice.ApplySelectionChange("b", 1);
        choice.ApplySelectionChange("a", 1);
        Assert.Equal([b, a], choice.GetSelectedModels().Keys);
    }

    [Theory]
    [InlineData(new[] { 3, 3, 1 }, 4, new[] { 2, 2, 0 })]
    [InlineData(new[] { 3, 3, 1 }, null, new[] { 3, 3, 1 })]
    [InlineData(new[] { 1, 3 }, 2, new[] { 0, 2 })]
    [InlineData(new[] { 4, 2 }, 3, new[] { 3, 0 })]
    [InlineData(new[] { 2, 1 }, 5, new[] { 2, 1 })]
    [InlineData(new int[0], 5, new int[0])]
    public void What_people_have_most_of_is_chosen_by_itself(int[] owned, int? wanted, int[] chosen)
    {
        var cards = owned.Select((count, index) => Card($"{index}", count)).ToList();
        var choice = new CollectibleSelectionController();
        choice.AutoSelect(cards, wanted);
        Assert.Equal(chosen, cards.Select(card => choice.GetSelectedCount(card.Id) ?? 0));
    }
}
