using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Services;
using Velkor.Testing;

namespace Velkor.App.Tests.Shell;

/// <summary>Opens all screens of somebody who has things everywhere, while each request that they make fails once.</summary>
public sealed class OnceFailingTests
{
    /// <summary>Seconds in which a screen asks for one thing after the other, and for each of them again.</summary>
    const double Patience = 15;

    /// <param name="only">How the names of the screens begin that are opened.</param>
    [Theory]
    [InlineData("Pellan", "")]
    [InlineData("Zenquo", "CollectorTimeline")]
    public void What_a_screen_has_to_say_comes_by_itself_though_the_server_has_failed_for_a_moment(string edition, string only)
    {
        var (sound, faults) = (new List<(List<string> Routes, HashSet<string> Words)>(), new List<string>());
        Visit(edition, only, (app, _, open) =>
        {
            app.Backend.Controls.ClearJournal();
            open();
            app.Wait(0.7);
            var words = Read(app);
            app.Wait(0.3);
            words.IntersectWith(Read(app));
            sound.Add(([.. app.Backend.Controls.Journal.Select(static entry => entry.Route).Distinct()], words));
        });
        Visit(edition, only, (app, number, open) =>
        {
            var (routes, words) = sound[number];
            foreach (var route in routes) app.Backend.Controls.Fail(route, new RouteFailure { Code = ErrorCodes.INTERNAL_SERVER_ERROR, Times = 1 });
            open();
            for (var seconds = 0.0; seconds < Patience && !words.IsSubsetOf(Read(app)); seconds += 0.25) app.Wait(0.25);
            if (words.Except(Read(app)).ToList() is { Count: > 0 } missing)
                faults.Add($"{number} {NavigationManager.Existing.Current!.Layout!.Tabs[0].SceneName} lacks '{string.Join("', '", missing)}' after a failure of {string.Join(", ", routes)}");
            app.Backend.Controls.RestoreRoutes();
        });
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>Each time a new start, since what is known is not asked for again.</summary>
    static void Visit(string edition, string only, Action<AppDriver, int, Action> look)
    {
        using var app = new AppDriver();
        app.AllowError(new RouteFailure().Message);
        app.PrepareApp(edition);
        app.StartAsRegular();
        ScreenWalk.Arrive(app);
        foreach (var (number, screen) in new FilledScreens(app).Find().Where(screen => screen.Tabs[0].SceneName.StartsWith(only, StringComparison.Ordinal)).Index())
            look(app, number, () =>
            {
                using (app.Run.Enter()) Navigator.Open(screen);
                ScreenWalk.Arrive(app);
            });
    }

    // numbers and times change by themselves
    static HashSet<string> Read(AppDriver app) =>
        [.. app.Stage.Drawing.FindSeen().Select(static item => item.Get<IWritten>()?.PlainText).OfType<string>().Where(static text => !text.Any(char.IsDigit))];
}
