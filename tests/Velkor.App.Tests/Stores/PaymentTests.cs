using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Redemption;
using Velkor.Stores;
using Velkor.Testing;

namespace Velkor.App.Tests;

public sealed class PaymentTests : AppTest
{
    [Fact]
    public void What_was_paid_before_the_app_was_closed_comes_at_the_next_start()
    {
        App.WatchesCelebrations = true;
        App.SignInGuest();
        using var me = App.NewClient();
        using (App.Run.Enter()) me.Token = QurelPlayerPrefs.p_VorsaneToken.p_Value;
        Assert.Equal(200, App.Meanwhile(() => me.Post("payments://payments/pay", """{"code": "gems.60", "operation_id": "before the app was closed"}""")).Status);
        // also when the first answers to that are lost
        foreach (var route in new[] { "payments://payments/find", "store://purchase" })
        {
            App.ExpectError(route);
            App.Backend.Controls.Fail(route, new RouteFailure { Times = 1, LosesAnswer = true });
        }
        App.Start();
        App.UntilHome();
        App.Until(() => App.SeesText("60") && App.Sees(Role.Button, "Done"), seconds: 60);
        App.Find(Role.Button, "Done").Press();
        App.Until(() => ProfileManager.Existing.Current!.Gems == 110);
    }

    [Fact]
    public void A_payment_that_is_kept_back_is_told_and_not_lost()
    {
        App.PrepareApp();
        using (App.Run.Enter()) ConfigManager.Initialize(new KeepsBack());
        App.StartAsGuest();
        CurrencyStoreHelper.Navigate(CurrencyStoreHelper.GEMS_SUBTYPE);
        PayForGems();
        App.Until(() => App.SeesText("your items will arrive on their own"));
        var payments = App.Await(StoreService.Instance.FindPayments);
        Assert.Equal((401, "gems.60"), (payments.Data!.Purse, Assert.Single(payments.Data.Undelivered!).Code));
    }

    [Fact]
    public void Prices_that_were_not_known_are_asked_for_by_the_press()
    {
        App.ExpectError("payments://payments/find");
        App.Backend.Controls.Fail("payments://payments/find", new RouteFailure { Times = int.MaxValue });
        App.StartAsGuest();
        CurrencyStoreHelper.Navigate(CurrencyStoreHelper.GEMS_SUBTYPE);
        App.Until(() => App.Sees(Role.Button, "60 gems Price unavailable"));
        App.Backend.Controls.RestoreRoutes();
        PayForGems();
        App.Until(() => ProfileManager.Existing.Current!.Gems == 110);
    }

    [Fact]
    public void Prices_that_were_not_known_are_seen_as_soon_as_they_can_be_had()
    {
        App.ExpectError("payments://payments/find");
        App.Backend.Controls.Fail("payments://payments/find", new RouteFailure { Times = int.MaxValue });
        App.StartAsGuest();
        CurrencyStoreHelper.Navigate(CurrencyStoreHelper.GEMS_SUBTYPE);
        App.Until(() => App.Sees(Role.Button, "60 gems Price unavailable"));
        App.Backend.Controls.RestoreRoutes();
        App.Until(() => App.Sees(Role.Button, "60 gems €0.99"), seconds: 20);
    }

    [Theory]
    [InlineData("payments://payments/pay", false)]
    [InlineData("payments://payments/pay", true)]
    [InlineData("store://purchase", false)]
    [InlineData("store://purchase", true)]
    public void What_was_paid_without_an_answer_comes_a_little_later(string route, bool isDone)
    {
        App.ExpectError(route);
        App.StartAsGuest();
        CurrencyStoreHelper.Navigate(CurrencyStoreHelper.GEMS_SUBTYPE);
        App.Backend.Controls.Fail(route, new RouteFailure { Times = 3, LosesAnswer = isDone });
        PayForGems();
        App.Until(() => App.SeesText("your items will arrive on their own"));
        App.Find(Role.Button, "OK").Press();
        // the server may have gone for that
        App.Backend.Controls.Maintenance = true;
        App.AllowError("Under maintenance");
        App.Wait(40);
        App.Backend.Controls.Maintenance = false;
        App.Wait(45);
        var isPaid = isDone || route == "store://purchase";
        App.Until(() => ProfileManager.Existing.Current!.Gems == (isPaid ? 110 : 50));
        Assert.Equal(isPaid ? 401 : 500, App.Await(StoreService.Instance.FindPayments).Data!.Purse);
    }

    [Theory]
    [InlineData("payments://payments/pay")]
    [InlineData("store://purchase")]
    public void Whoever_pays_again_after_silence_has_paid_once(string route)
    {
        App.ExpectError(route);
        App.StartAsGuest();
        CurrencyStoreHelper.Navigate(CurrencyStoreHelper.GEMS_SUBTYPE);
        App.Backend.Controls.Fail(route, new RouteFailure { Times = 3, LosesAnswer = true });
        PayForGems();
        App.Until(() => App.SeesText("your items will arrive on their own"));
        App.Find(Role.Button, "OK").Press();
        App.Wait(1);
        // what is known to be paid has no receipt any more
        PayForGems(hasReceipt: route != "store://purchase");
        App.Until(() => ProfileManager.Existing.Current!.Gems == 110);
        App.Wait(30);
        Assert.Equal((110, 401), (ProfileManager.Existing.Current!.Gems, App.Await(StoreService.Instance.FindPayments).Data!.Purse));
        // and whoever wants more pays for it
        PayForGems();
        App.Until(() => ProfileManager.Existing.Current!.Gems == 170);
    }

    [Fact]
    public void What_comes_later_waits_until_the_person_has_read_that_it_will()
    {
        App.ExpectError("store://purchase");
        App.StartAsGuest();
        App.WatchesCelebrations = true;
        CurrencyStoreHelper.Navigate(CurrencyStoreHelper.GEMS_SUBTYPE);
        App.Backend.Controls.Fail("store://purchase", new RouteFailure { Times = 3, LosesAnswer = true });
        PayForGems();
        App.Until(() => App.SeesText("your items will arrive on their own"));
        App.Wait(30);
        Assert.False(RedemptionCelebrationManager.Existing.IsPlaying);
        App.Find(Role.Button, "OK").Press();
        App.Until(static () => RedemptionCelebrationManager.Existing.IsPlaying);
    }

    [Fact]
    public void Who_cannot_pay_because_of_their_clock_reads_so()
    {
        App.ExpectError("Clock error");
        App.StartAsGuest();
        CurrencyStoreHelper.Navigate(CurrencyStoreHelper.GEMS_SUBTYPE);
        App.Until(() => App.Sees(Role.Button, "60 gems €0.99"));
        App.Backend.Controls.ClockOffset = TimeSpan.FromHours(1);
        PayForGems();
        App.Until(() => App.SeesText("Check your clock"));
    }

    [Fact]
    public void Whoever_may_have_paid_reads_so_also_when_the_server_has_failed_since()
    {
        const string pay = "payments://payments/pay";
        App.ExpectError(pay);
        App.StartAsGuest();
        CurrencyStoreHelper.Navigate(CurrencyStoreHelper.GEMS_SUBTYPE);
        App.Backend.Controls.Fail(pay, new RouteFailure { LosesAnswer = true });
        PayForGems();
        App.Until(() => App.Backend.Controls.Journal.Any(static entry => entry.Route == pay));
        App.Backend.Controls.Fail(pay, new RouteFailure { Code = 500 });
        App.Until(() => App.SeesText("your items will arrive on their own"));
    }

    void PayForGems(bool hasReceipt = true)
    {
        App.Until(() => App.FindAll(Role.Button).Exists(static button => button.Label.StartsWith("60 gems")));
        App.FindAll(Role.Button).First(static button => button.Label.StartsWith("60 gems")).Press();
        foreach (var answer in new[] { "Buy anyway", "Pretend to pay" }.Take(hasReceipt ? 2 : 1))
        {
            App.Until(() => App.Sees(Role.Button, answer));
            // the receipt is still being printed
            App.Wait(1);
            App.Find(Role.Button, answer).Press();
        }
    }

    /// <summary>The switch by which developers try out deliveries at the next start.</summary>
    sealed class KeepsBack : IConfig
    {
        public bool TryGetConfigValue<T>(ConfigSection section, string key, out T? value)
        {
            var isAsked = key == "PaymentBehaviour";
            value = isAsked ? (T)(object)"next_start" : default;
            return isAsked;
        }
    }
}
