using Velkor.App.Tests.Shell;
using Velkor.Backend.Controls;
using Velkor.Backend.Worlds;
using Velkor.CuratedCollections;
using Velkor.Engine;
using Velkor.Settings;
using Velkor.SortFilter;
using Velkor.Testing;
using Velkor.UI;

namespace Velkor.App.Tests;

public sealed class CuratedCollectionTests() : ShellTest(isMember: true)
{
    static readonly WindowShape Phone = new(750, 1334);

    [Fact]
    public void A_collection_is_found_liked_and_copied_and_then_changed()
    {
        App.Wait(60);
        Open(LayoutDefinitions.GetCuratedCollectionsScreen(LayoutDefinitions.CuratedCollectionsType.PUBLIC));
        App.Until(() => App.SeesText("All collections"));
        App.Wait(3);
        App.Screenshot("collections", Phone);
        var first = App.Await(() => CuratedCollectionsService.Instance.GetCollectionsInfo(new(), 1, default)).Data!.Things[0];
        // a heart can be pressed wherever it is seen, also by whoever has opened the search and thinks better of it
        App.Find(Role.Button, "Search the collections").Press();
        App.FindAll(Role.Button).First(static button => button.Label == "Like it").Press(2);
        App.Until(() => App.Sees(Role.Button, "Like it no more"));
        App.Find(Role.Button, first.Name).Press();
        App.Until(() => App.Sees(Role.Button, "Copy"));
        App.Until(() => App.Stage.Root.GetBelow<CountingLabel>() is null, what: "The bar above tells of the owner, and not of one's own coins");
        App.Wait(2);
        App.Screenshot("collection-other", Phone);
        App.Find(Role.Button, $"{first.NumLikers + 1}").Press();
        App.Until(() => App.Sees(Role.Button, $"{first.NumLikers}"));
        App.Find(Role.Button, "Copy").Press();
        App.Until(() => App.FindAll(Role.TextField).Count > 0);
        App.Wait(1);
        App.FindAll(Role.TextField)[^1].Object.Get<TextField>()!.Text = "Mine";
        App.Step(2);
        App.FindAll(Role.Button).First(static button => button.Label == "Copy").Press();
        App.Until(() => App.Sees(Role.Button, "Edit"));
        App.Wait(2);
        App.Screenshot("collection-own", Phone);
        Assert.Equal(first.TotalCount, Mine().TotalCount);

        App.Find(Role.Button, "Edit").Press();
        App.Until(() => App.Sees(Role.Button, "Add cards"));
        App.Wait(1);
        App.Screenshot("collection-editing", Phone);
        App.FindAll(Role.Button).First(static button => button.Label == I2Loc.Get("Cards/TAKE_AWAY")).Press();
        App.Wait(1);
        if (App.SeesText("This card lies on top. Take it out anyway?")) App.Find(Role.Button, "Yes").Press();
        App.Wait(2);
        Assert.Equal(first.TotalCount, Mine().TotalCount);

        // what was changed outlives a bad line, and whoever leaves is asked
        App.Backend.Controls.Fail("collections://curated_collections/update_curated_collection", new RouteFailure { Status = 500 });
        App.ExpectError("500");
        App.Find(Role.Button, "Save").Press();
        App.Wait(4);
        App.Backend.Controls.RestoreRoutes();
        App.Press(Key.Escape);
        App.Wait(1);
        App.Press(Key.Escape);
        App.Until(() => App.SeesText("Leave without saving?"));
        App.Find(Role.Button, "No").Press();
        App.Wait(1);
        App.Find(Role.Button, "Save").Press();
        App.Until(() => App.Sees(Role.Button, "Edit"));
        Assert.Equal(first.TotalCount - 1, Mine().TotalCount);
    }

    [Fact]
    public void Whoever_takes_cards_out_goes_on_where_they_were()
    {
        var cards = WorldCatalogue.Of("pellan").Cards.Where(static card => !card.IsAward && card.Set.Availability != Availability.ComingSoon).Take(80).Select(static card => card.Id).ToList();
        var made = App.Await(() => CuratedCollectionsService.Instance.CreateCollection("Many", cards, "many")).Data!;
        Open(LayoutDefinitions.GetUserCuratedCollectionScreen(ProfileManager.Existing.ProfileId, made.Id));
        App.Find(Role.Button, "Edit").Press();
        List<Found> Signs() => App.FindAll(Role.Button).FindAll(static button => button.Label == I2Loc.Get("Cards/TAKE_AWAY"));
        App.Until(() => Signs().Count > 0);
        for (var turns = 0; turns < 8; turns++)
        {
            App.Find(Role.List).Scroll(-20);
            App.Wait(0.4);
        }
        foreach (var left in new[] { 79, 78 })
        {
            Signs()[^1].Press(2);
            App.Until(() => App.SeesText($"/ {left}"));
            App.Wait(1);
            // at the top it would be 100 %
            Assert.InRange(App.Stage.Root.GetAllBelow<PagedRemovableCollectiblesController>()[0].Owner.GetBelow<ScrollView>()!.NormalizedPosition.Y, -0.01f, 0.2f);
        }
        Signs()[^2].Object.Get<Button>()!.Select();
        App.Press(Key.Enter);
        App.Until(() => App.SeesText("/ 77"));
        App.Wait(1);
        Assert.Equal(I2Loc.Get("Cards/TAKE_AWAY"), App.Stage.Input.Selection.Current?.Get<Button>()?.Label);
    }

    [Fact]
    public void Whoever_is_at_the_tools_by_keys_stays_there_when_there_is_news()
    {
        var card = WorldCatalogue.Of("pellan").Cards.First(static card => !card.IsAward && card.Set.Availability != Availability.ComingSoon).Id;
        var made = App.Await(() => CuratedCollectionsService.Instance.CreateCollection("Lamps", [card], "lamps")).Data!;
        Open(LayoutDefinitions.GetUserCuratedCollectionScreen(ProfileManager.Existing.ProfileId, made.Id));
        App.Find(Role.Button, "More").Object.Get<Button>()!.Select();
        // from another device
        App.Await(() => CuratedCollectionsService.Instance.UpdateCollection(made.Id, "Bright lamps"));
        using (App.Run.Enter()) App.Stage.Root.GetBelow<CuratedCollectionController>()!.Owner.GetBelow<ContentArea>()!.Renew();
        App.Until(() => App.SeesText("Bright lamps"));
        Assert.Equal("More", App.Stage.Input.Selection.Current.Live()?.Get<Button>()?.Label);
        App.Press(Key.Enter);
        App.Until(() => App.Sees(Role.Button, "Copy"));
        App.Wait(0.5);
        App.Find(Role.Button, "Copy").Press();
        App.Until(() => App.Sees(Role.TextField, "Name"));
        // its own name is taken
        Assert.Equal("", App.Find(Role.TextField, "Name").Value);
    }

    [Fact]
    public void A_heart_that_was_pressed_twice_is_on_a_bad_line_as_the_server_has_it()
    {
        App.Wait(60);
        var seen = App.Await(() => CuratedCollectionsService.Instance.GetCollectionsInfo(new(), 1, default)).Data!.Things[0];
        Open(LayoutDefinitions.GetUserCuratedCollectionScreen(seen.OwnerProfileId, seen.Id));
        App.ExpectError("500");
        foreach (var failures in new[] { 1, int.MaxValue })
        {
            App.Backend.Controls.Fail("collections://curated_collections/like", new RouteFailure { Times = failures });
            App.Find(Role.Button, $"{seen.NumLikers}").Press();
            // later than a double click
            App.Wait(0.5);
            App.Find(Role.Button, $"{seen.NumLikers + 1}").Press();
            App.Wait(15);
            Assert.True(App.Sees(Role.Button, $"{seen.NumLikers}"));
            Assert.False(App.Await(() => CuratedCollectionsService.Instance.GetCollectionsDetailedInfo(seen.Id, default)).Data!.LikedByMe);
        }
    }

    [Fact]
    public void What_its_owner_has_deleted_is_gone_for_whoever_likes_it()
    {
        using var frieda = App.NewClient();
        App.Meanwhile(() => frieda.BecomeMember("FRIEDA"));
        var made = App.Meanwhile(() => frieda.Post("collections://curated_collections", """{"name": "Lamps", "collectible_definition_ids": ["pe3111001"]}"""));
        var id = made.Data.GetProperty("curated_collections")[0].GetProperty("id").GetString()!;
        Open(LayoutDefinitions.GetUserCuratedCollectionScreen(frieda.Profile!, id));
        App.Meanwhile(() => frieda.Send(frieda.Request("DELETE", "collections://curated_collections", $$"""{"filter_fields": {"id": "{{id}}"} }""")));
        App.ExpectError("There is no such collection");
        App.Find(Role.Button, "0").Press();
        App.Until(() => App.Sees(Role.Button, "OK"));
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.SeesText("This collection no longer exists.") && !App.Sees(Role.Button, "Copy"));
    }

    [Fact]
    public void A_single_one_is_called_so_in_the_profile()
    {
        foreach (var expected in new[] { "1 Collection", "2 Collections" })
        {
            App.Await(() => CuratedCollectionsService.Instance.CreateCollection(expected, [], expected));
            Open(LayoutDefinitions.GetLocalUserProfileScreen(OwnProfile.Current.Model), clearStack: true);
            App.Until(() => App.Sees(Role.Button, expected));
        }
    }

    [Fact]
    public void A_name_that_cannot_be_had_is_asked_for_again_and_nothing_is_lost()
    {
        foreach (var name in new[] { "Lamps", "Moths" }) App.Await(() => CuratedCollectionsService.Instance.CreateCollection(name, [], name));
        // nobody can show one without cards
        Assert.Empty(App.Await(() => CuratedCollectionsService.Instance.GetCollectionsInfo(new(ProfileManager.Existing.ProfileId, OnlyFilled: true), 1, default)).Data!.Things);
        Open(LayoutDefinitions.GetUserCuratedCollectionScreen(ProfileManager.Existing.ProfileId, Mine().Id, LayoutDefinitions.CuratedCollectionScreenInitMode.EDIT_CURATED_COLLECTIBLE));
        App.Find(Role.Button, "Rename").Press();
        Type("  ", "Ok");
        App.Until(() => App.SeesText("It needs a name."));
        Type("<b></b>", "Ok");
        App.Until(() => App.SeesText("It needs a name."));
        Type("<size=90>Moths", "Ok");
        App.Until(() => App.SeesText("'<size=' can't be used in a name."));
        var taken = Mine().Name == "Lamps" ? "moths" : "lamps";
        Type(taken, "Ok");
        App.Until(() => !App.Sees(Role.TextField, "Name"));
        App.ExpectError("You have a collection with this name");
        App.Find(Role.Button, "Save").Press();
        App.Until(() => App.SeesText("You already have a collection with this name."));
        Type("Owls", "Save");
        App.Until(() => App.Sees(Role.Button, "Edit"));
        Assert.Equal("Owls", Mine().Name);
    }

    [Fact]
    public void A_full_one_takes_no_other_card_on_top_either()
    {
        var cards = WorldCatalogue.Of("pellan").Cards.Where(static card => card.Set.Availability != Availability.ComingSoon).TakeLast(100).Select(static card => card.Id);
        App.Await(() => CuratedCollectionsService.Instance.CreateCollection("Lamps", cards, "lamps"));
        Open(LayoutDefinitions.GetUserCuratedCollectionScreen(ProfileManager.Existing.ProfileId, Mine().Id, LayoutDefinitions.CuratedCollectionScreenInitMode.EDIT_CURATED_COLLECTIBLE));
        App.Find(Role.Button, "Choose the card on top").Press();
        App.Until(() => App.Sees(Role.Button, "Choose"), seconds: 60);
        App.Wait(1);
        App.FindAll(Role.Button).First(static button => button.Label == "Choose").Press();
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.SeesText("A collection holds 100 cards at most."));
        Settle();
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.Sees(Role.Button, "Save"));
        Assert.False(App.Find(Role.Button, "Save").IsInteractable);
    }

    [Fact]
    public void What_was_added_on_another_device_is_not_taken_out_by_whoever_saves_their_changes()
    {
        var cards = WorldCatalogue.Of("pellan").Cards.TakeLast(4).Select(static card => card.Id).ToList();
        App.Await(() => CuratedCollectionsService.Instance.CreateCollection("Lamps", cards[..1], "lamps"));
        Open(LayoutDefinitions.GetUserCuratedCollectionScreen(ProfileManager.Existing.ProfileId, Mine().Id, LayoutDefinitions.CuratedCollectionScreenInitMode.EDIT_CURATED_COLLECTIBLE));
        Assert.True(App.Await(() => CuratedCollectionsService.Instance.UpdateCollection(Mine().Id, "Bright lamps", added: cards[1..])).IsSuccess);
        App.Find(Role.Button, "Choose the card on top").Press();
        App.Until(() => App.Sees(Role.Button, "Choose"), seconds: 60);
        App.Wait(1);
        App.FindAll(Role.Button).First(static button => button.Label == "Choose").Press();
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.Sees(Role.Button, "Save"));
        App.Wait(2);
        App.Find(Role.Button, "Save").Press();
        App.Until(() => App.Sees(Role.Button, "Edit"));
        Assert.Equal(("Bright lamps", 5), (Mine().Name, Mine().TotalCount));
    }

    [Fact]
    public void A_filter_of_last_time_is_to_blame_when_nothing_is_there()
    {
        App.Await(() => CuratedCollectionsService.Instance.CreateCollection("Lamps", [], "lamps"));
        using (App.Run.Enter()) new KeptOrder(0, [0]).Keep(AppSettings.OwnCuratedCollectionsSortFilter);
        Open(LayoutDefinitions.GetUserCuratedCollectionsScreen(ProfileManager.Existing.ProfileId));
        App.Until(() => App.SeesText(I2Loc.Get("Cards/NOTHING_FITS")));
    }

    [Fact]
    public void Whoever_wants_the_cards_of_one_year_finds_them_so_again()
    {
        var oneOfEachYear = WorldCatalogue.Of("pellan").Cards.Where(static card => card.Set.Availability != Availability.ComingSoon).DistinctBy(static card => card.Set.Year);
        App.Await(() => CuratedCollectionsService.Instance.CreateCollection("Years", oneOfEachYear.Select(static card => card.Id), "years"));
        void OpenIt() => Open(LayoutDefinitions.GetUserCuratedCollectionScreen(ProfileManager.Existing.ProfileId, Mine().Id));
        OpenIt();
        App.Find(Role.Button, "Sort and filter").Press();
        App.Until(() => App.Sees(Role.Button, "Apply"));
        App.Wait(1);
        // all cards lie on one page
        Assert.False(App.SeesText("Group by"));
        App.Find(Role.Toggle, "2025").Press();
        App.Find(Role.Button, "Apply").Press();
        App.Until(() => App.Find(Role.List).Value == "1");
        App.Press(Key.Escape);
        Settle();
        OpenIt();
        App.Until(() => App.Find(Role.List).Value == "1");
    }

    void Type(string name, string confirm)
    {
        App.Until(() => App.Sees(Role.TextField, "Name"));
        App.Wait(1);
        App.Find(Role.TextField, "Name").Object.Get<TextField>()!.Text = name;
        App.Step(2);
        App.FindAll(Role.Button).First(button => button.Label.Equals(confirm, StringComparison.OrdinalIgnoreCase)).Press();
        App.Wait(1);
    }

    CollectionInfo Mine() => App.Await(() => CuratedCollectionsService.Instance.GetCollectionsInfo(new(ProfileManager.Existing.ProfileId), 1, default)).Data!.Things[0];
}
