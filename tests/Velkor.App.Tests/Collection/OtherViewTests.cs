using Velkor.Backend.Controls;
using Velkor.Backend.Worlds;
using Velkor.CuratedCollections;
using Velkor.Engine;
using Velkor.SetCollection;
using Velkor.UI;

namespace Velkor.App.Tests.Collection;

/// <summary>"Another view" can be pressed while no cards are seen: they come back in the view that was chosen.</summary>
public sealed class OtherViewTests() : CollectionTest(isMember: true)
{
    const string FindCards = "collectibles://collectible_binder/find";

    /// <summary>The views of the open list in the order in which they come.</summary>
    ViewMode[] views = [ViewMode.GRID, ViewMode.ICONS, ViewMode.LIST];
    int presses;

    VirtualCells Cells => App.Stage.Root.GetBelow<PagedRemovableCollectiblesController>()!.List.Cells;

    void OpenLongestListOfSets()
    {
        views = [ViewMode.GRID, ViewMode.LIST];
        var longest = World.Sets.Where(static set => set.Availability == Availability.ForSale).SelectMany(static set => set.Variants).MaxBy(static list => list.Cards.Count)!;
        using (App.Run.Enter()) SetCollectionManager.OpenSetDetails(longest.Cards[0].Set.Id, longest.Wave.Id, longest.Id);
        Settle();
    }

    void OpenCollection(int cards)
    {
        var ids = OneIn(3).Where(static card => card.Variant.Name != "Solitaire").Take(cards).Select(static card => card.Id).ToList();
        var made = App.Await(() => CuratedCollectionsService.Instance.CreateCollection("Lamps", ids, "lamps")).Data!;
        Open(LayoutDefinitions.GetUserCuratedCollectionScreen(ProfileManager.Existing.ProfileId, made.Id));
    }

    void OpenList(bool isSet)
    {
        if (isSet) OpenLongestListOfSets();
        else OpenCollection(cards: 80);
    }

    void Press(string button)
    {
        App.Until(() => App.Sees(Role.Button, button), seconds: 60);
        App.FindAll(Role.Button).First(found => found.Label == button).Press();
        App.Wait(0.5);
    }

    void TakeAnotherView(int times = 1)
    {
        for (var i = 0; i < times; i++, presses++) Press("Another view");
    }

    void UntilChosenViewIsSeen()
    {
        App.Until(() => App.Stage.Root.GetBelow<PagedRemovableCollectiblesController>() is not null, seconds: 60, what: "The list is seen");
        UntilCardsAreSeen();
        App.Wait(1);
        Assert.True(Cells.IsRunning && Cells.IsInView(0), "The list begins with its first card.");
        Assert.All(Enumerable.Range(0, Cells.Count).Where(Cells.IsInView), index => Assert.NotNull(Cells.CellOf(index)?.GetBelow<RemovableCollectibleView>()));
        // rows are wide, and only the grid has room for names below its cards
        var cell = Cells.CellOf(0)!.Transform;
        var seen = cell.Width > cell.Height ? ViewMode.LIST : cell.Height > cell.Width * CardPlace.Shape + 1 ? ViewMode.GRID : ViewMode.ICONS;
        Assert.Equal(views[presses % views.Length], seen);
    }

    void FailCards()
    {
        App.Backend.Controls.Fail(FindCards, new RouteFailure());
        App.ExpectError("500");
    }

    [Theory]
    [InlineData(true, "Owned")]
    [InlineData(false, "Solitaire")]
    public void Cards_that_did_not_fit_or_could_not_be_had_come_back_in_the_chosen_view(bool isSet, string fitsNone)
    {
        void Search()
        {
            Press("Search cards");
            App.Type("qqqq");
            App.Press(Key.Enter);
        }
        void ToggleFilter()
        {
            Press("Sort and filter");
            App.Find(Role.Toggle, fitsNone).Press();
            Press("Apply");
        }
        void SearchInVain()
        {
            FailCards();
            Search();
        }
        void ClearAndMend()
        {
            Press("Clear the search");
            App.Backend.Controls.RestoreRoutes();
        }

        OpenList(isSet);
        UntilChosenViewIsSeen();
        (Action Hide, string Notice, Action BringBack, int Presses)[] cases =
        [
            (Search, "Nothing fits", () => Press("Clear the search"), 1),
            (ToggleFilter, "Nothing fits", ToggleFilter, 2),
            (SearchInVain, "Try again", ClearAndMend, 1),
        ];
        foreach (var (hide, notice, bringBack, times) in cases)
        {
            Cells.ScrollTo(Cells.Count - 1);
            App.Wait(1);
            hide();
            App.Until(() => App.SeesText(notice), seconds: 60);
            TakeAnotherView(times);
            bringBack();
            UntilChosenViewIsSeen();
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Cards_that_have_never_come_are_seen_in_the_chosen_view_after_a_new_try(bool isSet)
    {
        // a collection needs the same route for its cover, without which it has no button
        App.Backend.Controls.Delay(FindCards, TimeSpan.FromSeconds(4));
        OpenList(isSet);
        App.Until(() => App.Sees(Role.Button, "Another view"), seconds: 60);
        FailCards();
        App.Until(() => App.Sees(Role.Button, "Try again"), seconds: 60);
        TakeAnotherView();
        App.Backend.Controls.RestoreRoutes();
        App.Find(Role.Button, "Try again").Press();
        UntilChosenViewIsSeen();
    }

    [Fact]
    public void The_first_card_of_an_empty_collection_comes_in_the_chosen_view()
    {
        Give(OneIn(9));
        OpenCollection(cards: 0);
        Press("Edit");
        App.Until(() => App.SeesText("No cards"));
        TakeAnotherView();
        Press("Add cards");
        Settle();
        foreach (var button in (string[])["Choose", "Preview", "OK"]) Press(button);
        Settle();
        UntilChosenViewIsSeen();
    }
}
