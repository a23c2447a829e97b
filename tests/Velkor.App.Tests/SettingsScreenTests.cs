using Velkor.App.Tests.Accounts;
using Velkor.Backend.Controls;
using Velkor.Caching;
using Velkor.Engine;
using Velkor.Settings;
using Velkor.Testing;

namespace Velkor.App.Tests;

public sealed class SettingsScreenTests : AccountsTest
{
    const string Update = "users://notification_preferences/update_settings", Settings = "users://notification_preferences/get_notification_settings", Mails = "users://profiles/toggle_email";

    string Wanted => Asked(Update).Last().Body;

    void Open()
    {
        // high enough for all of them
        App.Resize(new WindowShape(750, 6000));
        Call(() => Navigator.Open(LayoutDefinitions.GetSettingsScreen()));
        See("Version");
        See("All rights reserved");
        App.Wait(0.5);
    }

    void Turn(string name, bool isOn)
    {
        var row = App.Find(Role.Toggle, name);
        Assert.Equal(isOn ? "off" : "on", row.Value);
        row.Press();
        App.Wait(0.5);
    }

    bool IsOn(string name) => App.Find(Role.Toggle, name).Value == "on";

    void StartAsMember()
    {
        RegisterElsewhere();
        StartAsNewPerson();
        SignIn("ANNIKA");
        App.Wait(2);
        Call(() => PopupManager.Existing.ClearAllPopups());
        App.Step(2);
    }

    [Fact]
    public void News_by_mail_go_back_when_the_server_refuses_and_stay_when_it_agrees()
    {
        StartAsMember();
        // the link in the mail that came with the account
        var link = Backend.Outbox.Last().Text.Split('\n').First(static line => line.StartsWith("https", StringComparison.Ordinal));
        App.Await(async () => await WebRequest.Get(link).Send());
        App.Until(() => Me.Verified, what: "The app that hears of it");
        Open();
        App.Screenshot("settings-member");
        App.ExpectError("500");
        Backend.Fail(Mails, new RouteFailure());
        Turn("News by e-mail", true);
        App.Until(() => App.Sees(Role.Button, "OK"));
        Press("OK");
        App.Wait(0.5);
        Assert.False(IsOn("News by e-mail"));
        Backend.RestoreRoutes();
        Turn("News by e-mail", true);
        App.Until(() => IsOn("News by e-mail"));
        Assert.True(Me.EmailOptIn);

        // another address has to be confirmed anew, also one that was given in another edition
        using var elsewhere = App.NewClient();
        elsewhere.Token = QurelPlayerPrefs.p_VorsaneToken.p_Value;
        elsewhere.Keep(App.Meanwhile(() => elsewhere.Get("auth://auth/brimet_app_jwt")));
        App.Wait(2);
        App.Meanwhile(() => elsewhere.Post("apigateway://auth/fan/update_email", """{"email": "annika@example.org"}"""));
        App.Until(() => !App.Sees(Role.Toggle, "News by e-mail"));
    }

    [Fact]
    public void What_hangs_on_a_switch_is_as_it_was_once_the_switch_is_on_again()
    {
        // on the first day nobody is told anything
        App.SignInGuest();
        App.Start();
        App.UntilHome();
        App.Until(() => Asked(Settings).Any(), 20);
        Open();
        App.Screenshot("settings");
        Turn("Somebody accepts yours", false);
        Turn("Trades", false);
        Assert.False(App.Sees(Role.Toggle, "Somebody offers you a trade"));
        Assert.Contains("\"trade_received\":false", Wanted, StringComparison.Ordinal);
        Turn("Notices", false);
        Assert.DoesNotContain("true", Wanted, StringComparison.Ordinal);
        Assert.False(App.Sees(Role.Toggle, "Trades"));
        // the next start does the same: what the server knows must not take the place of the choices below
        var asked = Asked(Settings).Count();
        Call(() => GlobalEventDispatcher.Existing.dispatcher.Dispatch(new LanguageChangedEvent("English")));
        App.Until(() => Asked(Settings).Count() > asked);
        App.Wait(0.5);
        Turn("Notices", true);
        Assert.False(IsOn("Trades"));
        Assert.Contains("\"follow_received\":true", Wanted, StringComparison.Ordinal);
        Turn("Trades", true);
        Assert.True(IsOn("Somebody offers you a trade"));
        Assert.False(IsOn("Somebody accepts yours"));
        Assert.Contains("\"trade_received\":true,\"trade_accepted\":false", Wanted, StringComparison.Ordinal);
    }

    [Fact]
    public void Another_address_counts_once_it_is_confirmed_and_a_taken_one_is_refused_beside_the_field()
    {
        RegisterElsewhere("BERTRAM");
        StartAsMember();
        Open();
        Press("Change e-mail");
        See("Your address now: ANNIKA@example.com");
        App.Screenshot("settings-email");
        App.Type("nobody");
        App.Press(Key.Enter);
        See("Please check the e-mail address.");
        App.Press(Key.A, KeyModifiers.Control);
        App.Type("bertram@example.com");
        App.Press(Key.Enter);
        See("There is already an account with this.");
        App.Press(Key.A, KeyModifiers.Control);
        App.Type("annika@example.org");
        // the address is changed, and nobody says so: then it is one's own
        Backend.Fail("gateway://auth/fan/update_email", new RouteFailure { LosesAnswer = true, Times = 3 });
        App.ExpectError("can't connect");
        App.Press(Key.Enter);
        See("No connection");
        Press("OK");
        App.Wait(0.5);
        App.Press(Key.Enter);
        App.Until(() => Me.Email == "annika@example.org");
        Assert.False(Me.Verified);
        App.Until(() => App.Sees(Role.Button, "Read the e-mail"));
        Assert.Equal("annika@example.org", Backend.Outbox.Last().To);
    }

    [Fact]
    public void A_switch_that_was_turned_without_the_server_is_told_to_it_as_soon_as_it_is_there()
    {
        // on the first day nobody is told anything
        App.SignInGuest();
        App.Start();
        App.UntilHome();
        App.Until(() => Asked(Settings).Any(), 20);
        Open();
        App.ExpectError("500");
        Backend.Fail(Update, new RouteFailure { Times = 1 });
        Turn("Somebody follows you", false);
        App.Until(() => Asked(Update).Count() == 2, 30);
        Assert.Contains("\"follow_received\":false", Wanted, StringComparison.Ordinal);
        App.Wait(30);
        Assert.Equal(2, Asked(Update).Count());
    }

    [Fact]
    public void Notices_that_the_system_holds_back_are_off_until_it_lets_them_through()
    {
        DebugManager.IsDebugMode = true;
        StartCollecting();
        Open();
        Press("Notices in the system's settings Allowed");
        Press("DeniedForGood");
        App.Until(() => !IsOn("Notices"));
        Turn("Notices", true);
        Press("Cancel");
        App.Wait(0.5);
        Assert.False(IsOn("Notices"));
        Turn("Notices", true);
        App.Screenshot("settings-permission");
        Press("Open its settings");
        Press("Allow");
        App.Until(() => IsOn("Notices"));
        Assert.True(App.Sees(Role.Toggle, "Trades"));
    }

    [Fact]
    public void The_size_of_the_kept_pictures_is_written_as_the_chosen_language_has_it()
    {
        var folder = Directory.CreateDirectory(Path.Combine(App.Run.DataFolder, "Cache/ImageCache")).FullName;
        using (var large = File.Create(Path.Combine(folder, "large.png"))) large.SetLength(1200L << 20);
        Call(() =>
        {
            DiskCacheManager.PicturesOf.p_Value = $"{typeof(DiskCacheManager).Module.ModuleVersionId:N}";
            AppSettings.SetValueForSetting(AppSettings.CACHE_MODE_KEY, CacheMode.High);
            Localization.Current.Language = Language.Named("German")!;
        });
        App.StartAsGuest();
        App.Resize(new WindowShape(750, 6000));
        Call(() => Navigator.Open(LayoutDefinitions.GetSettingsScreen()));
        See("Zwischenspeicher: 1.2");
    }
}
