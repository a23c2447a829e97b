using Velkor.Testing;

namespace Velkor.App.Tests;

public sealed class SceneTests : AppTest
{
    [Fact]
    public void Every_scene_opens_without_errors_and_with_all_its_fields_set()
    {
        App.PrepareApp();
        Assert.NotEmpty(App.Stage.Scenes.Names);
        var problems = SceneWalk.OpenAll(App);
        Assert.True(problems.Count == 0, string.Join(Environment.NewLine, problems));
    }
}
