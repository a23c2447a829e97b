using Velkor.Backend.Worlds;
using Velkor.Collectibles;
using Velkor.Engine;
using Velkor.Redemption;
using Velkor.Testing;

namespace Velkor.App.Tests.Collection;

public sealed class BinderTests : CollectionTest
{
    void OpenBinder()
    {
        Open(LayoutDefinitions.GetLocalUserCollectionScreen(), clearStack: true);
        UntilCardsAreSeen();
    }

    void Picture(string name)
    {
        App.Wait(0.5);
        App.Screenshot(name, new WindowShape(750, 1334));
    }

    [Fact]
    public void Cards_are_leafed_through()
    {
        Give(OneIn(9));
        Give(OneIn(60), 2);
        OpenBinder();
        Picture("binder");
        App.Find(Role.Button, "My cards").Press();
        App.Wait(0.5);
        App.Find(Role.Button, "All cards").Press();
        App.Wait(1);
        UntilCardsAreSeen();
        Picture("binder-all");
        var year = Cards[0].Model!.Year;
        App.Find(Role.Slider, "Pages").Press();
        App.Press(Key.Left);
        App.Until(() => Cards.Count > 0 && Cards.All(card => card.Model!.Year == year - 1 && card.LoadedSuccessfully), seconds: 60);
        Picture("binder-turned");
        App.Find(Role.Button, "Sort and filter").Press();
        App.Until(() => App.SeesText("Newest first"));
        Assert.True(App.SeesText("League"));
        Picture("binder-sort");
    }

    [Fact]
    public void Whoever_goes_through_their_cards_by_keys_goes_on_there_after_a_while()
    {
        Give(OneIn(60));
        OpenBinder();
        App.Wait(1);
        for (var i = 0; i < 20 && Selected()?.GetAbove<CollectibleController>() is null; i++) App.Press(Key.Tab);
        App.Press(Key.Right);
        var (before, asked) = (CardOf(Selected()), App.Backend.Controls.Journal.Count);
        Assert.NotNull(before);
        App.Stage.Notices.SetFocus(false);
        App.Wait(1);
        App.Clock.Advance(TimeSpan.FromMinutes(10));
        App.Stage.Notices.SetFocus(true);
        App.Wait(2);
        // the cards were fetched anew
        Assert.Contains(App.Backend.Controls.Journal.Skip(asked), static entry => entry.Route.EndsWith("collectible_binder/find", StringComparison.Ordinal));
        Assert.Equal(before, CardOf(Selected()));

        SceneObject? Selected() => App.Stage.Input.Selection.Current;
        static string? CardOf(SceneObject? selected) => selected?.GetAbove<CollectibleController>()?.Model?.Id;
    }

    [Fact]
    public void Signs_that_were_put_away_in_one_binder_are_away_in_another()
    {
        Give(OneIn(60), copies: 2);
        OpenBinder();
        Open(LayoutDefinitions.GetCollectiblesSelectionScreen("Cards/Cards", new() { InitializationData = new(ScreenTypes.MY_COLLECTION, ProfileManager.Existing.ProfileId) }));
        App.Find(Role.Button, "Hide signs").Press();
        App.Press(Key.Escape);
        Settle();
        Assert.True(App.Sees(Role.Button, "Show signs"));
    }

    [Fact]
    public void The_binder_opens_where_the_new_cards_lie_and_finds_doubles()
    {
        OpenBinder();
        var year = Cards[0].Model!.Year;
        var others = OneIn(1).Where(card => card.Set.Year != year).GroupBy(static card => card.Set.Year).MaxBy(static cards => cards.Count())!.Take(9).ToList();
        // what comes while somebody leafs through them turns no leaf
        Acquire(others.Take(8), copies: 1);
        App.Wait(2);
        Assert.All(Cards, card => Assert.Equal(year, card.Model!.Year));
        App.Stage.DrawAhead = static () => true;
        Open(LayoutDefinitions.GetHomeScreen(), clearStack: true);
        Acquire(others.Take(1), copies: 1);
        Acquire(others.TakeLast(1), copies: 2);
        // home draws a binder ahead, and nobody sees the new cards in it
        var asked = App.Backend.Controls.Journal.Count;
        App.Until(() => App.Backend.Controls.Journal.Skip(asked).Any(static entry => entry.Route.EndsWith("collectible_binder/index", StringComparison.Ordinal)));
        OpenBinder();
        Assert.All(Cards, card => Assert.Equal(others[0].Set.Year, card.Model!.Year));
        App.Find(Role.Button, "Sort and filter").Press();
        App.Until(() => App.SeesText("Newest first"));
        App.Wait(0.5);
        App.Screenshot("binder-filters");
        App.FindText("More than one copy").Press();
        // neither takes back what was chosen, nor asks again
        App.Press(Key.Enter);
        App.Press(Key.Enter);
        App.Until(() => Cards.Count == 2 && Cards.TrueForAll(static card => card.Model!.OwnedCount == 2));
        Assert.False(App.Sees(Role.Button, "Apply"));
        Picture("binder-doubles");
    }

    void Acquire(IEnumerable<Card> cards, int copies)
    {
        var granted = App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId,
            System.Text.Json.JsonSerializer.Serialize(new { collectibles = cards.ToDictionary(static card => card.Id, _ => copies) })));
        App.Await(() => RedemptionAcquisitionHelper.AcquireAsync(JsonMapper.Read<RedemptionResponseData>(granted)!));
    }

    [Fact]
    public void Who_has_few_cards_sees_what_belongs_beside_them()
    {
        OpenBinder();
        var (owned, prints) = (Cards.FindAll(card => card.Model!.MyOwnedCount > 0), Cards.FindAll(card => card.Model!.MyOwnedCount == 0));
        Assert.NotEmpty(prints);
        Assert.All(prints, print => Assert.Equal(owned[0].Model!.Set!.SetId, print.Model!.Set!.SetId));
        Picture("binder-first");
        App.Find(Role.Button, "My cards").Press();
        App.Wait(0.5);
        App.Find(Role.Button, "Favourites").Press();
        App.Until(() => App.SeesText("No cards"));
    }

    [Fact]
    public void A_choice_never_brings_what_a_screen_leaves_out()
    {
        Give(OneIn(9));
        var binder = Velkor.Collection.CollectionController.Make(App.Stage.Root.New("Binder").Fill(), static _ => { });
        binder.Initialize(new(ScreenTypes.FUSION, ProfileManager.Existing.ProfileId)
        {
            PermanentFilters = new Dictionary<string, object?> { ["parallel_id"] = World.Parallels[0].Id }, DefaultFilterNames = [World.Parallels[0].Name, World.Parallels[1].Name],
        });
        App.Until(() => binder.GetAllModels().Count > 4);
        Assert.All(binder.GetAllModels(), static card => Assert.Equal(World.Parallels[0].Id, card.ParallelId));
    }

    [Fact]
    public void Each_card_lies_behind_a_divider_however_they_are_grouped()
    {
        Acquire(OneIn(1).Where(static card => card.Person.Club.League == World.Leagues[^1]).Take(9), copies: 1);
        Give(new { trophies = World.Trophies.Take(1).Select(static trophy => trophy.Id) });
        var binder = Velkor.Collection.CollectionController.Make(App.Stage.Root.New("Binder").Fill(), static _ => { });
        binder.Initialize(new(ScreenTypes.MY_COLLECTION, ProfileManager.Existing.ProfileId) { DefaultCategoryName = "LEAGUE" });
        App.Until(() => binder.CurrentCategoryFilterKey == World.Leagues[^1].Id);
        // an umpire belongs to no team, and is found behind all of them
        var teams = new Velkor.Collection.CollectionInitializationData(ScreenTypes.MY_COLLECTION, ProfileManager.Existing.ProfileId) { DefaultCategoryName = "TEAM", SaveSortFilterFeatureKey = "teams" };
        binder.Initialize(teams);
        App.Until(() => binder.CurrentCategoryFilterKey is { } first && first != World.Leagues[^1].Id);
        Assert.NotEqual("", binder.CurrentCategoryFilterKey);
        binder.Initialize(teams with { DefaultCategoryFilterKey = "" });
        App.Until(() => binder.GetAllModels() is [{ AffiliationId: null }]);
        Assert.True(App.SeesText("Others"));
    }

    [Fact]
    public void What_was_searched_for_is_offered_again()
    {
        Give(OneIn(20));
        OpenBinder();
        static string NameOn(CollectibleController card) => World.Cards.First(known => known.Id == card.Model!.Id).Person.Name;
        var wanted = NameOn(Cards[0]);
        void AwaitFound() => App.Until(() => Cards.Count > 0 && Cards.TrueForAll(card => NameOn(card) == wanted && card.LoadedSuccessfully), seconds: 60);
        App.Find(Role.Button, "Search cards").Press();
        // a name that was pasted often ends in a space, and is the same
        App.Type(wanted + " ");
        AwaitFound();
        App.Press(Key.Enter);
        App.Find(Role.Button, "Clear the search").Press();
        App.Until(() => Cards.Exists(card => NameOn(card) != wanted), seconds: 60);
        Picture("binder-searches");
        // it does not lie over what else there is to see
        foreach (var tool in (string[])["Turn all cards over", "Hide signs"])
        {
            App.Find(Role.Button, tool).Press();
            App.Until(() => !App.Sees(Role.Button, "Forget this search"));
            App.Find(Role.Button, "Search cards").Press();
            App.Until(() => App.Sees(Role.Button, "Forget this search"));
        }
        App.Find(Role.Button, "Sort and filter").Press();
        App.Until(() => App.Sees(Role.Button, "Apply"));
        App.Find(Role.Button, "Apply").Press();
        App.Until(() => !App.SeesText(wanted + "/Term") && !App.Sees(Role.Button, "Forget this search"));
        App.Find(Role.Button, "Search cards").Press();
        App.FindObject($"{wanted}/Term").Press();
        AwaitFound();
        Picture("binder-found");
        Assert.False(App.Sees(Role.Button, "Forget this search"));
    }

    [Fact]
    public void New_cards_lie_on_the_table_at_home()
    {
        Give(OneIn(90));
        App.Resize(new WindowShape(750, 2600));
        Open(LayoutDefinitions.GetHomeScreen(), clearStack: true);
        UntilCardsAreSeen();
        Assert.True(App.SeesText("New in your collection"));
        Picture("home");
        App.Screenshot("home", new WindowShape(1600, 1000));
        App.FindAll(Role.Button).First(static button => button.Label == "View all").Press();
        App.Until(() => App.SeesText("My cards"));
    }
}
