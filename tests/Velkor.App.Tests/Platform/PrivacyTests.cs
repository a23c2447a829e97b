using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Privacy;
using Velkor.Profile;
using Velkor.Testing;

namespace Velkor.App.Tests;

public sealed class PrivacyTests : AppTest
{
    static (bool Counting, bool Films)? Kept => ProfileManager.Existing.Current!.PrivacyPreferences is { } kept ? (kept.DataTracking, kept.PersonalizedAds) : null;

    string Counted => Path.Combine(App.Run.DataFolder, "events.jsonl") is var file && File.Exists(file) ? File.ReadAllText(file) : "";

    void StartAsNewPerson()
    {
        App.PrepareApp().StartAsNewPerson();
        App.Find(Role.Button, "Start collecting").Press();
        App.Until(() => App.Sees(Role.Button, "Reject all"), 30);
    }

    void GoHomeAgain()
    {
        Navigator.Open(LayoutDefinitions.GetSettingsScreen());
        App.Wait(1);
        NavigationManager.Existing.NavigateHome();
        App.Wait(2);
    }

    [Fact]
    public void New_people_are_asked_once_and_Escape_refuses()
    {
        StartAsNewPerson();
        App.Screenshot("privacy-question");
        // also on a slow line
        App.Backend.Controls.Delay("users://profile_preferences/set_preferences", TimeSpan.FromSeconds(8));
        App.Press(Key.Escape);
        App.Until(() => Kept == (false, false));
        GoHomeAgain();
        Assert.False(App.Sees(Role.Button, "Reject all"));
        Assert.Equal("", Counted);
    }

    [Fact]
    public void Nobody_is_asked_while_the_server_does_not_say_what_they_have_answered()
    {
        App.SignInGuest();
        App.ExpectError("get_preferences");
        App.Backend.Controls.Fail("users://profile_preferences/get_preferences", new RouteFailure { Times = 1 });
        App.Start();
        App.UntilHome();
        App.Wait(2);
        Assert.False(App.Sees(Role.Button, "Reject all"));
        GoHomeAgain();
        Assert.NotNull(Kept);
    }

    [Fact]
    public void Whoever_has_refused_is_not_counted_while_the_next_start_has_yet_to_learn_of_it()
    {
        var folder = Directory.CreateTempSubdirectory("velkor-privacy-").FullName;
        var events = Path.Combine(folder, "events.jsonl");
        using (var first = new AppDriver(new AppDriverOptions { DataFolder = folder }).PrepareApp())
        {
            first.StartAsGuest();
            Assert.True(File.Exists(events));
            Assert.True(first.Await(() => ProfileManager.Existing.SetPreferences(new PrivacyPreferences { Version = "1" })));
            AnalyticsManager.Existing.TrackEvent("refused");
        }
        File.Delete(events);
        using (var next = new AppDriver(new AppDriverOptions { DataFolder = folder }).PrepareApp())
        {
            next.Start();
            next.UntilHome();
            Assert.False(File.Exists(events));
        }
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Each_choice_is_kept_by_itself_and_can_be_changed_later()
    {
        StartAsNewPerson();
        App.Find(Role.Button, "Choose").Press();
        App.Until(() => App.Sees(Role.Button, "Keep my choice"));
        App.Press(Key.Escape);
        App.Find(Role.Toggle, "All of these").Press();
        App.Find(Role.Toggle, "Reward films that suit my collection").Press();
        App.Screenshot("privacy-options");
        App.Find(Role.Button, "Keep my choice").Press();
        App.Until(() => Kept == (true, false));
        Assert.Equal("", Counted);
        GoHomeAgain();
        // now also what came before
        App.Until(() => Counted.Contains("FTUE.Start", StringComparison.Ordinal) && Counted.Contains("home.view", StringComparison.Ordinal));

        Navigator.Open(LayoutDefinitions.GetSettingsScreen());
        App.Until(() => App.Sees(Role.Button, "Your data"));
        PrivacyManager.Existing.ForceShowPrivacyPopup(backButtonEnabled: true);
        App.Until(() => App.Sees(Role.Button, "Keep my choice"));
        Assert.Equal("on", App.Find(Role.Toggle, "Count what I press").Value);
        App.Find(Role.Button, "Reject all").Press();
        App.Until(() => Kept == (false, false));
    }
}
