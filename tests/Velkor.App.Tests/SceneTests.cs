using Velkor.Testing;

namespace Velkor.App.Tests;

public sealed class SceneTests
{
    [Fact]
    public void Every_scene_opens_without_errors_and_with_all_its_fields_set()
    {
        var problems = SceneWalk.OpenAll(static () =>
        {
            var app = new AppDriver().PrepareApp();
            _ = app.Backend;
            return app;
        }, static (app, name) => app.OpenAlone(name));
        Assert.True(problems.Count == 0, string.Join(Environment.NewLine, problems));
    }
}
