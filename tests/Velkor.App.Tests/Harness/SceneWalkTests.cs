using Velkor.Testing;

namespace Velkor.App.Tests.Harness;

public sealed class SceneWalkTests
{
    [Fact]
    public void A_walk_through_the_scenes_reports_what_is_wrong()
    {
        var problems = SceneWalk.OpenAll(() =>
        {
            var app = new AppDriver();
            app.Stage.Scenes.Register("sound", root => Things.Put<Counter>(root, "Buy", 20, 20));
            app.Stage.Scenes.Register("forgetful", root => Things.Put<Counter>(root, "Buy", 20, 20).Clicked = null!);
            app.Stage.Scenes.Register("broken", _ => throw new InvalidOperationException("no plan"));
            return app;
        }, static (app, name) => app.Open(name));
        Assert.Equal(2, problems.Count);
        Assert.Contains("no plan", problems[0]);
        Assert.Equal("forgetful: Counter on Stage/forgetful/Buy has an empty field 'Clicked'", problems[1]);
    }
}
