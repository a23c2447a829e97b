using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Shell;

/// <summary>Forms stay as they are when another language is chosen behind them, with all that was put into them: only their words change.</summary>
public sealed class LanguageTests
{
    [Theory]
    [InlineData("Pellan", "CollectiblesSelection", "TradeDetail", "ContestLineupEditor", "CraftingCards", "ProfileCustomization")]
    [InlineData("Zenquo", "CollectorTimelinePostCreation")]
    public void Whoever_has_chosen_another_language_comes_back_to_forms_that_speak_it(string edition, params string[] forms)
    {
        var faults = new List<string>();
        using var app = new AppDriver();
        app.PrepareApp(edition);
        app.StartAsRegular();
        ScreenWalk.Arrive(app);
        var screens = new FilledScreens(app).Find();
        foreach (var form in forms)
        {
            var screen = screens.First(screen => screen.Tabs[0].SceneName == form);
            Choose("English");
            Open(app, screen);
            Write("Moths");
            Open(app, LayoutDefinitions.GetSettingsScreen());
            Choose("German");
            app.Press(Key.Escape);
            var back = Read(app);
            Write("");
            Open(app, LayoutDefinitions.GetHomeScreen(), clearStack: true);
            Open(app, screen);
            Write("Moths");
            var fresh = Read(app);
            Write("");
            if (!back.SetEquals(fresh)) faults.Add($"{form} says '{string.Join("', '", back.Except(fresh))}' in place of '{string.Join("', '", fresh.Except(back))}'");
            Open(app, LayoutDefinitions.GetHomeScreen(), clearStack: true);
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        // without words nobody is asked whether they may be lost
        void Write(string words)
        {
            foreach (var field in app.FindAll(Role.TextField)) field.Object.Get<TextField>()!.Text = words;
        }

        void Choose(string language)
        {
            using (app.Run.Enter()) LocalizationManager.Instance.ChooseLanguage(Language.Named(language)!);
        }
    }

    static void Open(AppDriver app, LayoutTemplateData screen, bool clearStack = false)
    {
        using (app.Run.Enter()) Navigator.Open(screen, clearStack: clearStack);
        ScreenWalk.Arrive(app);
    }

    /// <summary>What is written, and what symbols are called. Times change by themselves.</summary>
    static HashSet<string> Read(AppDriver app)
    {
        ScreenWalk.Arrive(app);
        app.Wait(1);
        var written = app.Stage.Drawing.FindSeen().Select(static item => item.Get<IWritten>()?.PlainText).OfType<string>();
        return [.. written.Concat(app.FindAll(Role.Button).Select(static button => button.Label)).Where(static text => !text.Contains(':', StringComparison.Ordinal))];
    }
}
