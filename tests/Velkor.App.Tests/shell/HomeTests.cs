using Velkor.Testing;

namespace Velkor.App.Tests.Shell;

public sealed class HomeTests : ShellTest
{
    [Fact]
    public void The_tiles_fit_again_when_a_large_window_has_become_small()
    {
        App.Resize(new WindowShape(1920, 1080));
        App.Resize(new WindowShape(750, 1334));
        App.Step(3);
        var places = App.Stage.Root.GetAllBelow<Home.TileColumns>().Single();
        Assert.InRange(places.Transform.Width, 300, 750);
    }
}
