using Velkor.Testing;

namespace Velkor.App.Tests;

public sealed class SceneTests
{
    [Fact]
    public void Every_scene_opens_alone_for_a_guest_without_errors_and_with_all_its_fields_set()
    {
        var problems = SceneWalk.OpenAll(static () =>
        {
            var app = new AppDriver { AllowsRefusals = true }.PrepareApp();
            app.SignInGuest();
            return app;
        }, static (app, name) => app.OpenAlone(name));
        Assert.True(problems.Count == 0, string.Join(Environment.NewLine, problems));
    }

    [Fact]
    public void Where_nobody_has_been_yet_a_scene_alone_finds_a_guest()
    {
        using var app = new AppDriver().PrepareApp();
        _ = app.Backend;
        using (app.Run.Enter()) AppSetup.Open("Effects", bringsGuest: true);
        app.Until(() => app.SeesText("Sterling"));
    }
}
