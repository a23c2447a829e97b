using System.Globalization;
using Velkor.Testing;
using Velkor.Testing.Living;

namespace Velkor.App.Tests.Shell;

/// <summary>
/// Opens all screens for somebody who has things on them, in a small window, on a phone and on a wide one. Words that are cut are looked for in all of
/// these, colours and what lies on what only in those that are drawn, since that takes long. With VELKOR_SCREENSHOTS set it keeps what it has seen.
/// </summary>
/// <param name="drawn">Windows of which a picture is looked at.</param>
public abstract class LegibilityTests(string language, params WindowShape[] drawn) : AppTest(new AppDriverOptions { Culture = CultureInfo.GetCultureInfo(language) })
{
    protected static readonly WindowShape Small = new(400, 700), Phone = new(750, 1334), Wide = new(1600, 1000);

    /// <summary>What may end in "…".</summary>
    static readonly string[] longNames = [Regular.Friend, Regular.Album];

    /// <summary>A letter begins on its envelope, and is read inside.</summary>
    const string Envelope = "(Content/Envelope/Words/Text) is cut";

    [Fact]
    public void All_that_is_written_can_be_read()
    {
        App.AllowsRefusals = true;
        App.StartAsRegular();
        ScreenWalk.Arrive(App);
        var screens = new FilledScreens(App).Find();
        Assert.Equal([], FilledScreens.FindMissing(screens));
        var faults = new List<string>();
        foreach (var (number, screen) in screens.Index())
        {
            using (App.Run.Enter()) Navigator.Open(screen);
            ScreenWalk.Arrive(App);
            App.Wait(1);
            foreach (var window in (WindowShape[])[Small, Wide, Phone])
            {
                App.Resize(window);
                App.Step(20);
                var name = $"{screen.Tabs[Math.Max(0, screen.StartingTab)].SceneName} {number} {language} {window}";
                faults.AddRange(FindFaults(drawn.Contains(window)).Select(fault => $"{name}: {fault}"));
                if (Environment.GetEnvironmentVariable("VELKOR_SCREENSHOTS") is { Length: > 0 }) App.Screenshot(name);
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    List<string> FindFaults(bool isDrawn)
    {
        var found = Look();
        if (found.Count == 0) return found;
        // a sign that just makes way for the next one is pale for a moment
        App.Wait(1);
        return [.. found.Intersect(Look())];

        List<string> Look() => [.. Legibility.FindCutWords(App, longNames).Concat(isDrawn ? Legibility.FindFaults(App) : []).Where(static fault => !fault.EndsWith(Envelope, StringComparison.Ordinal))];
    }
}

public sealed class EnglishLegibilityTests() : LegibilityTests("en-US", Small);

public sealed class GermanLegibilityTests() : LegibilityTests("de-DE", Phone, Wide);
