using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Redemption;
using Velkor.Services.Packs;
using Velkor.Testing;
using Velkor.UI;

namespace Velkor.App.Tests;

public sealed class StoreTests : AppTest
{
    static int Coins => ProfileManager.Existing.Current!.Coins;
    static int Gems => ProfileManager.Existing.Current!.Gems;

    public StoreTests() => App.PrepareApp().StartAsGuest();

    void OpenStore()
    {
        Navigator.Open(LayoutDefinitions.GetStoreScreen());
        App.Until(() => App.SeesText("This week"));
        App.Wait(1);
    }

    void Press(string start) => App.FindAll(Role.Button).First(button => button.Label.StartsWith(start)).Press();

    [Fact]
    public void A_pack_is_found_on_its_shelf_and_bought()
    {
        OpenStore();
        App.Screenshot("store", new WindowShape(750, 1334), new WindowShape(1600, 1000), new WindowShape(400, 700));
        App.FindAll(Role.Button).First(button => button.Label.Contains("from 200 coins")).Press();
        App.Until(() => App.Sees(Role.Button, "Buy 800 coins"));
        App.Wait(1);
        App.Screenshot("product", new WindowShape(750, 1334), new WindowShape(1600, 1000), new WindowShape(400, 700));
        // what can be in it is seen in its set, and the way back leads here
        App.Resize(new WindowShape(750, 3000));
        App.Wait(1);
        App.Screenshot("whole product");
        App.Find(Role.Tab, "Premium").Press();
        App.Find(Role.Button, "See the set").Press();
        App.Until(() => App.SeesText("Waves") || App.SeesText("Versions") || App.SeesText("All waves"));
        App.Screenshot("set of a pack");
        App.Press(Key.Escape);
        App.Until(() => App.Sees(Role.Button, "Buy 800 coins"));
        App.Wait(1);
        Assert.Equal("selected", App.Find(Role.Tab, "Premium").Value);
        Press("Buy 800 coins");
        App.Until(() => App.Sees(Role.Button, "OK"));
        App.Find(Role.Button, "OK").Press();
        App.Until(() => Coins == 200);
        Assert.Contains(App.Backend.Controls.Journal, entry => entry.Route == "store://purchase");
    }

    [Fact]
    public void Whoever_comes_back_from_a_pack_or_after_a_while_is_where_they_were_in_the_store()
    {
        OpenStore();
        var page = App.Stage.Root.GetAllBelow<ScrollView>().First(static view => view.IsRunning && view.Hidden(Axis.Vertical) > 700);
        page.DistanceFromTop = 700;
        App.Wait(1);
        App.FindAll(Role.Button).First(static button => button.Object.Path.Contains("/Shelves/", StringComparison.Ordinal) && button.IsInteractable).Press();
        App.Until(() => !page.IsRunning);
        App.Wait(1);
        App.Press(Key.Escape);
        App.Until(() => page.IsRunning);
        App.Wait(2);
        Assert.Equal(700, page.DistanceFromTop);
        App.Stage.Notices.SetFocus(false);
        App.Wait(1);
        App.Clock.Advance(TimeSpan.FromMinutes(10));
        App.Stage.Notices.SetFocus(true);
        App.Wait(2);
        Assert.Equal(700, page.DistanceFromTop);
    }

    [Theory]
    [InlineData(400, 700)]
    [InlineData(1600, 1000)]
    public void No_word_in_the_store_is_cut_off(int width, int height)
    {
        LocalizationManager.Instance.ChooseLanguage(Language.Named("German")!);
        App.Resize(new WindowShape(width, height));
        // early in a week its rarest pack is not sold out yet
        App.Clock.Advance(TimeSpan.FromDays(4));
        Navigator.Open(LayoutDefinitions.GetStoreScreen());
        App.Until(() => App.SeesText("Noch:"));
        App.Wait(1);
        Assert.Empty(CutOff());
        // a ticket has one line: a higher one would lie below the price
        Assert.InRange(App.FindText("Noch:").Object.Parent!.Transform.Height, 1, 80);
        Assert.InRange(App.FindText("Endet in").Object.Get<Label>()!.ShownFontSize, 23, 24);

        var shelves = App.FindAll(Role.Button).Count(static button => button.Label == "Alle");
        for (var i = 0; i < shelves; i++)
        {
            App.FindAll(Role.Button).Where(static button => button.Label == "Alle").ElementAt(i).Press();
            App.Until(() => !App.Sees(Role.Button, "Alle"));
            App.Wait(0.5);
            Assert.Empty(CutOff());
            App.Press(Key.Escape);
            App.Until(() => App.Sees(Role.Button, "Alle"));
            App.Wait(0.5);
        }

        App.FindAll(Role.Button).First(button => button.Label.Contains("ab 200 Münzen")).Press();
        App.Until(() => App.Sees(Role.Button, "Kaufen 800 Münzen"));
        App.Wait(0.5);
        Assert.Empty(CutOff());
    }

    List<string> CutOff() => [.. App.Stage.Root.GetAllBelow<Label>().Where(static label => label.IsTruncated).Select(static label => label.Text)];

    [Fact]
    public void A_lost_answer_buys_nothing_twice()
    {
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, """{"gems": 200}"""));
        OpenStore();
        App.ExpectError("store://purchase");
        Navigator.Open(LayoutDefinitions.GetCurrencyStoreScreen(["Header/COINS"], [CurrencyStoreHelper.COINS_SUBTYPE]));
        App.Until(() => App.FindAll(Role.Button).Exists(button => button.Label.StartsWith("1,000 coins")));
        var coins = Coins;
        App.Backend.Controls.Fail("store://purchase", new RouteFailure { Times = 1, LosesAnswer = true });
        Press("1,000 coins");
        App.Until(() => App.Sees(Role.Button, "OK"));
        App.Find(Role.Button, "OK").Press();
        App.Until(() => Coins == coins + 1000);
        Assert.Equal(225, Gems);
    }

    [Fact]
    public void Whoever_buys_by_keys_stays_on_what_they_have_bought()
    {
        Navigator.Open(LayoutDefinitions.GetCurrencyStoreScreen(["Header/COINS"], [CurrencyStoreHelper.COINS_SUBTYPE]));
        App.Until(() => App.Sees(Role.Button, "1,000 coins 25 gems"));
        for (var i = 0; i < 20 && Selected() != "1,000 coins 25 gems"; i++) App.Press(Key.Tab);
        App.Press(Key.Enter);
        App.Until(() => Selected() == "OK");
        App.Wait(0.5);
        App.Press(Key.Enter);
        App.Until(() => Coins == 2000);
        App.Wait(1);
        Assert.Equal("1,000 coins 25 gems", Selected());

        string? Selected() => App.Stage.Input.Selection.Current?.Get<Button>()?.Label;
    }

    [Fact]
    public void Coins_that_were_spent_elsewhere_are_missed_before_anything_is_bought()
    {
        App.ExpectError("There are not enough coins");
        OpenProduct();
        using var me = App.NewClient();
        me.Token = QurelPlayerPrefs.p_VorsaneToken.p_Value;
        App.Meanwhile(() => me.Post("store://purchase", """{"store_item_id": "pack-pe311s", "operation_id": "on another device", "receipt": null}"""));
        Press("Buy 800 coins");
        App.Until(() => App.Sees(Role.Button, "OK"));
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.SeesText("More coins needed"));
        Assert.Equal(0, Coins);
    }

    [Fact]
    public void Who_comes_back_from_a_product_finds_the_store_as_it_was()
    {
        Navigator.Open(LayoutDefinitions.GetStoreScreen(), clearStack: true);
        App.Until(() => App.SeesText("This week"));
        App.Wait(1);
        Press("Heritage: Night print");
        App.Until(() => App.SeesText("How likely each card is"));
        App.Wait(1);
        App.Press(Key.Escape);
        App.Until(() => App.SeesText("This week"));
        App.Wait(1);
        Assert.False(App.Sees(Role.Button, "Back"));
    }

    [Fact]
    public void A_shelf_is_called_in_the_language_of_who_comes_back_to_it()
    {
        OpenStore();
        Press("See all");
        App.Until(() => !App.Sees(Role.Button, "See all") && App.SeesText("This week"));
        App.Wait(1);
        Navigator.Open(LayoutDefinitions.GetSettingsScreen());
        ScreenWalk.Arrive(App);
        LocalizationManager.Instance.ChooseLanguage(Language.Named("German")!);
        App.Press(Key.Escape);
        App.Until(() => App.SeesText("Diese Woche"));
    }

    [Fact]
    public void Who_can_buy_nothing_because_of_their_clock_reads_so()
    {
        App.ExpectError("Clock error");
        OpenProduct();
        App.Backend.Controls.ClockOffset = TimeSpan.FromHours(1);
        Press("Buy 800 coins");
        App.Until(() => App.Sees(Role.Button, "OK"));
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.SeesText("Check your clock"));
    }

    [Fact]
    public void Who_has_bought_all_that_one_person_can_reads_so_and_pays_nothing()
    {
        App.ExpectError("You can't buy any more of this");
        OpenProduct();
        using var me = App.NewClient();
        me.Token = QurelPlayerPrefs.p_VorsaneToken.p_Value;
        App.Meanwhile(async () =>
        {
            await App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, """{"coins": 4000}""");
            var shelves = await me.Post("store://store", """{"filter_fields": {"type_ids": {"has_any": ["store_front"]}}}""");
            var offer = shelves.Data.GetProperty("categories")[0].GetProperty("products")[1].GetProperty("store_items")[0].GetProperty("id").GetString();
            for (var i = 0; i < 5; i++) Assert.Equal(200, (await me.Post("store://purchase", $$"""{"store_item_id": "{{offer}}", "operation_id": "elsewhere {{i}}", "receipt": null}""")).Status);
            return true;
        });
        Press("Buy 800 coins");
        App.Until(() => App.Sees(Role.Button, "OK"));
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.SeesText("You have not paid for another."));
        App.Until(() => App.SeesText("Limit reached") && !App.Sees(Role.Button, "Buy 800 coins"));
    }

    [Fact]
    public void An_offer_ends_before_the_eyes_of_who_looks_at_it()
    {
        OpenProduct();
        App.Clock.Advance(TimeSpan.FromDays(4));
        App.Until(() => App.SeesText("This product is no longer available."));
        Assert.False(App.Sees(Role.Button, "Buy 800 coins"));
    }

    [Fact]
    public void What_is_left_of_an_evening_buys_loose_cards()
    {
        OpenProduct();
        App.Resize(new WindowShape(750, 2400));
        App.Wait(1);
        // how many are left is seen at once, however long the news take
        App.Backend.Controls.Delay("store://products/find_by_id_for_profile", TimeSpan.FromSeconds(8));
        foreach (var (left, says) in new[] { (800, "You can buy 2 more today."), (600, "You can buy 1 more today."), (400, "Limit reached") })
        {
            App.Find(Role.Button, "Buy 200 coins").Press();
            App.Until(() => App.SeesText("One card of "));
            var asked = PopupManager.Existing.Owner.GetBelow<Thing>()!.Address;
            App.Find(Role.Button, "OK").Press();
            // what rises is as large as what was bought, and not as the product's picture
            App.Until(() => App.Stage.Root.GetBelow<PackLift>()?.Owner.GetBelow<Thing>() is not null);
            Assert.Equal(asked, App.Stage.Root.GetBelow<PackLift>()!.Owner.GetBelow<Thing>()!.Address);
            App.Until(() => Coins == left && App.SeesText(says), seconds: 6);
            App.Wait(1);
        }
        App.Screenshot("loose cards");
        App.Backend.Controls.RestoreRoutes();
        App.Wait(8);

        // the window stands open over night
        App.Stage.Notices.SetFocus(false);
        App.Wait(1);
        App.Clock.Advance(TimeSpan.FromHours(20));
        App.Stage.Notices.SetFocus(true);
        App.Until(() => App.SeesText("You can buy 3 more today."));
    }

    [Fact]
    public void The_shelf_of_the_week_has_the_packs_of_the_week()
    {
        OpenStore();
        App.FindAll(Role.Button).First(static button => button.Label == "See all").Press();
        App.Until(() => !App.Sees(Role.Button, "See all") && Packs().Count > 0);
        Assert.EndsWith("Sold out", App.FindAll(Role.Button).Last(static button => button.Object.Path.Contains("/Shelves/", StringComparison.Ordinal)).Label);
        var before = Packs();
        App.Wait(1);
        App.Find(Role.Button, before[0]).Press();
        App.Until(() => App.Sees(Role.Button, "Buy 800 coins"));
        App.Clock.Advance(TimeSpan.FromDays(7));
        App.Wait(1);
        App.Press(Key.Escape);
        App.Until(() => Packs() is { Count: > 0 } now && !now.SequenceEqual(before));
        before = Packs();
        // also before the eyes of somebody who stands there
        App.Clock.Advance(TimeSpan.FromDays(7));
        App.Until(() => Packs() is { Count: > 0 } now && !now.SequenceEqual(before));

        List<string> Packs() => [.. App.FindAll(Role.Button).Select(static button => button.Label).Where(static label => label.EndsWith("from 200 coins"))];
    }

    [Fact]
    public void Who_leaves_the_store_open_finds_what_the_next_week_offers()
    {
        OpenStore();
        App.Clock.Advance(TimeSpan.FromDays(4));
        App.Until(() => App.SeesText("Ends in 6d"));
    }

    [Fact]
    public void A_store_that_does_not_answer_still_has_its_way_back()
    {
        App.ExpectError("HTTP 500");
        App.Backend.Controls.Fail("store://store", new RouteFailure { Times = int.MaxValue, Status = 500 });
        Navigator.Open(LayoutDefinitions.GetStoreScreen());
        App.Until(() => App.Sees(Role.Button, "Try again"));
        App.Find(Role.Button, "Back").Press();
        App.Until(() => !App.Sees(Role.Button, "Try again"));
    }

    void OpenProduct()
    {
        OpenStore();
        App.FindAll(Role.Button).First(button => button.Label.Contains("from 200 coins")).Press();
        App.Until(() => App.Sees(Role.Button, "Buy 800 coins"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_presses_again_after_silence_gets_what_they_have_paid_for(bool failsBetween)
    {
        App.ExpectError("store://purchase");
        OpenProduct();
        App.Backend.Controls.Fail("store://purchase", new RouteFailure { Times = 3, LosesAnswer = true });
        Press("Buy 800 coins");
        App.Until(() => App.Sees(Role.Button, "OK"));
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.SeesText("The store did not answer."));
        Assert.True(App.SeesText("0001-0001"));
        App.Until(() => Coins == 200);
        Assert.Equal(4, CountPacks());
        App.Find(Role.Button, "OK").Press();
        App.Until(() => !App.Sees(Role.Button, "OK"));

        if (failsBetween)
        {
            App.ExpectError("This failure was asked for");
            App.Backend.Controls.Fail("store://purchase", new RouteFailure { Times = 3, Code = 500 });
            Press("Buy 800 coins");
            App.Until(() => App.Sees(Role.Button, "OK"));
            App.Find(Role.Button, "OK").Press();
            App.Wait(5);
            App.Press(Key.Escape);
            App.Wait(1);
        }
        Press("Buy 800 coins");
        App.Until(() => App.Sees(Role.Button, "OK"));
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.SeesText("You can buy this 4 more times."));
        Assert.Equal((200, 3), (Coins, CountPacks()));

        int CountPacks() => App.Await(() => PacksService.Instance.FindPacksAsync("profile", ProfileManager.Existing.ProfileId))!.Count;
    }

    [Fact]
    public void Play_money_buys_gems_until_the_purse_is_empty()
    {
        Navigator.Open(LayoutDefinitions.GetCurrencyStoreScreen(["Header/GEMS"], [CurrencyStoreHelper.GEMS_SUBTYPE]));
        App.Until(() => App.FindAll(Role.Button).Exists(button => button.Label.StartsWith("330 gems")));
        App.Wait(1);
        App.Screenshot("gems");
        Assert.False(App.Find(Role.Button, "Get more").IsInteractable);
        Press("330 gems");
        App.Until(() => App.Sees(Role.Button, "Buy anyway"));
        App.Find(Role.Button, "Buy anyway").Press();
        App.Until(() => App.Sees(Role.Button, "Pretend to pay"));
        App.Wait(1);
        App.Screenshot("payment");
        App.Find(Role.Button, "Pretend to pay").Press();
        App.Until(() => Gems == 380);

        App.Wait(2);
        Press("60 gems");
        App.Until(() => App.Sees(Role.Button, "Buy anyway"));
        App.Find(Role.Button, "Buy anyway").Press();
        App.Until(() => App.SeesText("Your purse holds only"));
        App.Press(Key.Escape);
        App.Until(() => App.SeesText("You have not been charged."));
    }

    [Fact]
    public void What_was_paid_and_never_arrived_comes_by_itself()
    {
        using var me = App.NewClient();
        me.Token = QurelPlayerPrefs.p_VorsaneToken.p_Value;
        Assert.Equal(200, App.Meanwhile(() => me.Post("payments://payments/pay", """{"code": "gems.60", "operation_id": "before the app was closed"}""")).Status);
        Navigator.Open(LayoutDefinitions.GetCurrencyStoreScreen(["Header/GEMS"], [CurrencyStoreHelper.GEMS_SUBTYPE]));
        App.Until(() => Gems == 110);
    }

    [Fact]
    public void What_home_offers_goes_with_its_week()
    {
        Shell.FirstEvening.Begin(App);
        App.Resize(new WindowShape(1600, 1000));
        App.Until(() => App.Sees(Role.Button, "Premium pack 2,500 coins"));
        App.Wait(1);
        Press("Standard pack 800 coins");
        App.Until(() => App.Sees(Role.Button, "Buy 800 coins"));
        var page = App.Stage.Root.GetBelow<Velkor.Stores.DPMPopupController>()!.Owner.GetBelow<ScrollView>()!;
        page.DistanceFromTop = 100;
        App.Press(Key.Escape);
        App.Wait(1);
        Press("Premium pack 2,500 coins");
        App.Until(() => App.Sees(Role.Button, "Buy 2,500 coins"));
        // the other one was read to its end
        Assert.Equal(0, page.DistanceFromTop, 1f);
        App.Clock.Advance(TimeSpan.FromDays(4));
        App.Until(() => !App.Sees(Role.Button, "Buy 2,500 coins") && App.Sees(Role.Button, "Premium pack 2,500 coins"));
        Assert.False(App.SeesText("Expired"));
    }

    [Fact]
    public void A_tier_of_the_week_is_bought_from_home()
    {
        Shell.FirstEvening.Begin(App);
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, """{"coins": 2000}"""));
        App.Await(() => ProfileManager.Existing.RefreshCurrentProfile());
        App.Resize(new WindowShape(1600, 1000));
        App.Until(() => App.Sees(Role.Button, "Premium pack 2,500 coins"));
        App.Wait(1);
        App.Screenshot("offers", new WindowShape(1600, 1000));
        Press("Premium pack 2,500 coins");
        App.Until(() => App.Sees(Role.Button, "Buy 2,500 coins"));
        App.Wait(1);
        App.Screenshot("offer", new WindowShape(1600, 1000));
        App.Find(Role.Button, "Buy 2,500 coins").Press();
        App.Until(() => App.Sees(Role.Button, "OK"));
        App.Find(Role.Button, "OK").Press();
        App.Until(() => Coins == 900);
        App.Until(() => !App.Sees(Role.Button, "Buy 2,500 coins"));
        App.Wait(1);
        // the tier that was looked at is marked, and the product's page begins with it
        App.Screenshot("chosen tier", new WindowShape(1600, 1000));
        Assert.Equal("selected", App.FindAll(Role.Button).First(static button => button.Label.StartsWith("Premium pack")).Value);
        App.FindAll(Role.Button).First(static button => button.Label == "Heritage 2026").Press();
        App.Resize(new WindowShape(750, 3000));
        App.Until(() => App.Sees(Role.Tab, "Premium"));
        Assert.Equal("selected", App.Find(Role.Tab, "Premium").Value);
    }
}
