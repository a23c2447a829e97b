using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests;

/// <summary>The whole start, with systems of a test's own in it.</summary>
public sealed class BootTests : AppTest
{
    static readonly RunSlot<Dictionary<Type, TaskCompletionSource<bool>>> starts = new();

    public BootTests() => App.PrepareApp();

    /// <summary>A system whose start a test ends by hand.</summary>
    abstract class Held<T> : StartupSingleton<T>, IStartupSystemAsync where T : StartupSingleton<T>, new()
    {
        public Task<bool> StartupAsync() => (starts.Get(static () => [])[typeof(T)] = new()).Task;
    }

    sealed class Content : Held<Content>;
    sealed class Late : Held<Late>;
    sealed class Messages : Held<Messages>;
    sealed class Pushes : Held<Pushes>;

    static bool HasBegun<T>() => starts.Value?.ContainsKey(typeof(T)) == true;
    static void End<T>() => starts.Value![typeof(T)].SetResult(true);

    static bool IsHome => StartupManager.Instance is { IsStarted: true };

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nobody_gets_past_content_that_is_still_downloaded(bool wasHere)
    {
        FeatureBook.Current.System<Content>(StartupStep.Content, 1);
        if (wasHere) App.SignInGuest();
        App.Start();
        App.Wait(5);
        Assert.True(HasBegun<Content>());
        Assert.Equal((false, null), (IsHome, LayoutTemplate.Instance));
        Assert.False(App.Sees(Role.Button, "Skip"));
        Assert.True(App.Sees(Role.Heading, "Velkor"));
        End<Content>();
        if (wasHere) App.UntilHome();
        else App.Until(() => App.Sees(Role.Button, "Skip"));
    }

    [Fact]
    public void Notifications_start_one_after_the_other_and_may_have_to_wait_for_a_guide()
    {
        FeatureBook.Current.System<Messages>(StartupStep.Notifications, 1, waitsFor: StartupStep.SecondFeatures);
        FeatureBook.Current.System<Pushes>(StartupStep.PushNotifications, 1);
        var guide = new TaskCompletionSource();
        FeatureBook.Current.At(StartupMoment.FeaturesStarted, 99, "guide", () => { StartupManager.Existing.NotificationsCanBeActivated = guide.Task; });
        App.StartAsGuest();
        App.Wait(1);
        Assert.False(HasBegun<Messages>());
        guide.SetResult();
        App.Until(HasBegun<Messages>);
        App.Wait(1);
        Assert.False(HasBegun<Pushes>());
        End<Messages>();
        App.Until(HasBegun<Pushes>);
    }

    [Fact]
    public void A_late_system_keeps_no_failure_from_being_told()
    {
        FeatureBook.Current.System<Late>(StartupStep.SecondFeatures, 1);
        App.StartAsGuest();
        PopupManager.Existing.DisplayServerErrorPopup();
        App.Until(() => App.Sees(Role.Dialog, "Something went wrong"));
    }

    [Fact]
    public void One_finger_does_everything_and_may_tremble()
    {
        ((NoHost)App.Stage.Host).DotsPerInch = 420;
        App.StartAsGuest();
        Assert.Equal((false, 63f), (App.Stage.Input.Pointers.AllowsSeveral, App.Stage.Input.Pointers.DragThreshold));
    }

    [Fact]
    public void Settings_from_afar_come_after_a_failed_request_too()
    {
        const string route = "configuration://resources/get";
        App.Meanwhile(async () =>
        {
            await App.Backend.Controls.Configure("UI", "Probe", "7");
            await App.Backend.Controls.Configure("FeatureStates", "Store", "Off");
            return true;
        });
        App.Backend.Controls.Fail(route, new RouteFailure { Status = 503, Times = 3 });
        App.ExpectError("503");
        App.StartAsGuest();
        Assert.Equal(0, ConfigManager.Get(ConfigSection.UI, "Probe", 0));
        App.Wait(5);
        Assert.Equal(7, ConfigManager.Get(ConfigSection.UI, "Probe", 0));
        App.Find(Role.Button, "Collection").Press();
        App.Until(() => !App.Sees(Role.Button, "Store"));
    }

    [Fact]
    public void Whoever_comes_back_finds_what_was_switched_off_and_on_meanwhile()
    {
        App.StartAsGuest();
        foreach (var (state, isThere) in new[] { ("Off", false), ("On", true) })
        {
            App.Stage.Notices.SetFocus(false);
            App.Meanwhile(async () =>
            {
                await App.Backend.Controls.Configure("FeatureStates", "Store", state);
                return true;
            });
            App.Stage.Notices.SetFocus(true);
            App.Wait(1);
            App.Find(Role.Button, "Collection").Press();
            App.Until(() => App.Sees(Role.Button, "Store") == isThere);
        }
    }

    [Fact]
    public void Whoever_cannot_get_in_is_told_so_after_some_seconds_and_gets_in_once_the_server_is_back()
    {
        App.SignInGuest();
        foreach (var route in new[] { "users://profiles/find_one_with_social", "discovery://on_app_focus" })
        {
            App.Backend.Controls.Fail(route, new RouteFailure());
            App.ExpectError(route);
        }
        App.ExpectError("ProfileManager");
        App.Start();
        App.Until(() => App.Sees(Role.Button, "Try again"), seconds: 8);
        App.Wait(1);
        App.Backend.Controls.RestoreRoutes();
        App.Until(() => App.Sees(Role.Button, "Home"), seconds: 30);
    }
}
