using System.Globalization;
using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Testing;
using Velkor.Testing.Living;
using Velkor.UI;

namespace Velkor.App.Tests.Shell;

/// <summary>
/// Whether somebody who has things on all screens can read what is written there, in small, tall, square and wide windows. With
/// VELKOR_SCREENSHOTS set it keeps what it has seen.
/// </summary>
public abstract class LegibilityTest(string language) : AppTest(new AppDriverOptions { Culture = CultureInfo.GetCultureInfo(language) })
{
    protected static readonly WindowShape Small = new(400, 700), Phone = new(750, 1334), Square = new(800, 800), Wide = new(1600, 1000);

    /// <summary>What people have typed may end in "…".</summary>
    static readonly string[] typed = [Regular.Friend, Regular.Album];

    /// <summary>A letter begins on its envelope, and what somebody shows begins at home: both are read inside.</summary>
    static readonly string[] begun = ["(Content/Envelope/Words/Text) is cut", "(Post/Person/Words/Text) is cut"];

    readonly List<string> faults = [];

    protected List<LayoutTemplateData> Begin(string edition = "Pellan")
    {
        App.PrepareApp(edition);
        App.AllowsRefusals = true;
        App.StartAsRegular();
        ScreenWalk.Arrive(App);
        App.Resize(Small);
        var screens = new FilledScreens(App).Find();
        var missing = string.Join(", ", FilledScreens.FindMissing(screens));
        Assert.True(missing == "", $"Nobody looks at {missing}: say in {nameof(FilledScreens)} what it is opened with.");
        return screens;
    }

    protected void Open(LayoutTemplateData screen)
    {
        using (App.Run.Enter()) Navigator.Open(screen);
        ScreenWalk.Arrive(App);
        App.Wait(0.6);
    }

    protected static string NameOf(LayoutTemplateData screen) => screen.Tabs[Math.Max(0, screen.StartingTab)].SceneName;

    /// <summary>Looks at what is open now, and ends in a small window.</summary>
    /// <param name="drawn">Windows in which also colours are looked at, and what lies on what: that takes long.</param>
    protected void Look(string name, WindowShape[] windows, params WindowShape[] drawn)
    {
        foreach (var window in windows)
        {
            App.Resize(window);
            App.Step(20);
            var found = Find(drawn.Contains(window));
            if (found.Count > 0)
            {
                // a sign that just makes way for the next one is pale for a moment
                App.Wait(1);
                found = [.. found.Intersect(Find(drawn.Contains(window)))];
            }
            faults.AddRange(found.Select(fault => $"{name} {window}: {fault}"));
            if (Environment.GetEnvironmentVariable("VELKOR_SCREENSHOTS") is { Length: > 0 }) App.Screenshot($"{language} {name} {window}");
        }
        App.Resize(Small);
    }

    protected void End() => Assert.True(faults.Count == 0, string.Join('\n', faults));

    List<string> Find(bool isDrawn) =>
        [.. Legibility.FindCutWords(App, typed).Concat(isDrawn ? Legibility.FindFaults(App) : []).Where(static fault => !Array.Exists(begun, fault.EndsWith))];
}

/// <param name="drawn">Windows in which also colours are looked at, and what lies on what.</param>
public abstract class ScreenLegibilityTests(string language, params WindowShape[] drawn) : LegibilityTest(language)
{
    /// <summary>Whether there is more than what was seen.</summary>
    bool ScrollToEnd()
    {
        var pages = App.Stage.Drawing.FindSeen().Select(static item => item.Get<ScrollView>()).OfType<ScrollView>().Where(static page => page.Vertical && page.Hidden(Axis.Vertical) > Space.Touch).ToList();
        foreach (var page in pages) page.DistanceFromTop = page.Hidden(Axis.Vertical);
        return pages.Count > 0;
    }

    [Fact]
    public void All_that_is_written_on_screens_can_be_read()
    {
        foreach (var (number, screen) in Begin().Index())
        {
            Open(screen);
            Look($"{number} {NameOf(screen)}", [Phone, Square, Wide, Small], drawn);
            if (ScrollToEnd()) Look($"{number} {NameOf(screen)}, its end", [Small], drawn);
            foreach (var tab in App.FindAll(Role.Tab).FindAll(static tab => tab.IsInteractable && tab.Value != "selected").ConvertAll(static tab => tab.Label))
            {
                App.FindAll(Role.Tab).Find(found => found.Label == tab)?.Press();
                ScreenWalk.Arrive(App);
                App.Wait(0.6);
                Look($"{number} {NameOf(screen)}, {tab}", [Small]);
            }
        }
        End();
    }
}

public sealed class EnglishLegibilityTests() : ScreenLegibilityTests("en-US", Small);

public sealed class GermanLegibilityTests() : ScreenLegibilityTests("de-DE", Small, Wide);

/// <summary>Some screens are only in this edition, and some look different there.</summary>
public sealed class ZenquoLegibilityTests() : LegibilityTest("de-DE")
{
    [Fact]
    public void All_that_is_written_in_another_edition_can_be_read()
    {
        foreach (var (number, screen) in Begin("Zenquo").Index())
        {
            Open(screen);
            Look($"Zenquo {number} {NameOf(screen)}", [Small], Small);
        }
        End();
    }
}

/// <summary>The same for what opens above the screens. In German, whose words are longer.</summary>
public sealed class PopupLegibilityTests() : LegibilityTest("de-DE")
{
    /// <summary>Buttons that ask or show something, and change nothing.</summary>
    static readonly string[] asking =
    [
        "Popups/SORT_AND_FILTER", "Common/Info", "Common/MORE", "Common/Filter", "Social/Comments", "Social/Add Comment", "Common/STATUS", "Common/DUPLICATE", "ProfileMenu/MORE",
        "Cards/ADD_TO", "Cards/SHARE", "Cards/My Cards", "Sets/MY_SETS", "CuratedCollections/MY_COLLECTIONS", "CuratedCollections/NEW", "CuratedCollections/RENAME",
        "Trades/COUNTER", "Trades/CHANGE", "Trades/ACCEPT", "Trades/DECLINE", "Trades/TAKE_BACK", "Trades/KIND", "Trades/ADD_NOTE", "Contests/MORE", "Contests/FILTER_POINTS",
        "Progressions/GET_PASS", "Progressions/ABOUT", "Campaigns/LEAVE", "Store/FREE_COINS", "NavMenu/MENU",
        "Settings/LANGUAGES", "Settings/PRIVACY_TITLE", "Settings/CHANGE_EMAIL", "Settings/REQUEST_ACCOUNT_DELETION_HEADER", "Profiles/SIGN_OUT",
    ];

    [Fact]
    public void All_that_is_written_in_popups_can_be_read()
    {
        var pressed = new HashSet<(string, string)>();
        foreach (var screen in Begin())
        {
            Open(screen);
            foreach (var label in asking.Select(static term => I2Loc.Get(term)))
            {
                if (App.FindAll(Role.Button).Find(button => button.IsInteractable && IsCalled(button.Label, label)) is not { } found) continue;
                if (!pressed.Add((label == I2Loc.Get("NavMenu/MENU") ? "" : NameOf(screen), label))) continue;
                found.Press();
                App.Wait(0.6);
                Look($"{NameOf(screen)}, {label}", [Wide, Small]);
                for (var more = 5; more > 0 && (App.FindAll(Role.Dialog).Count > 0 || more == 5); more--) App.Press(Key.Escape);
                ScreenWalk.Arrive(App);
                Open(screen);
            }
        }
        Assert.InRange(pressed.Count, 50, int.MaxValue);
        End();
    }

    // some say how many wait, or what is chosen now
    static bool IsCalled(string label, string name) => label == name || label.StartsWith(name + " ", StringComparison.Ordinal);
}

public sealed class GapLegibilityTests() : LegibilityTest("de-DE")
{
    [Fact]
    public void Why_cards_are_missing_in_the_middle_of_many_can_be_read()
    {
        App.PrepareApp().SignInGuest();
        App.OpenAlone("Cards");
        App.Until(() => App.FindAll(Role.List).Count > 0);
        App.Wait(1);
        App.Backend.Controls.Fail("collectibles://collectible_binder/find", new RouteFailure { Status = 500 });
        App.AllowError("500");
        App.Press(Key.End);
        App.Until(() => App.Sees(Role.Button, I2Loc.Get("Error/Try Again")));
        Look("Cards", [Wide, Small]);
        End();
    }
}
