using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Shell;

public sealed class HomeTests : ShellTest
{
    [Fact]
    public void The_table_has_two_halves_where_there_is_room_and_keeps_its_order()
    {
        string[] Places() => [.. Find("Near").Children.Select(shelf => shelf.Name)];
        var before = Places();
        App.Resize(new WindowShape(1920, 1080));
        App.Step(3);
        Assert.True(Find("Far").Find("Activities")!.Transform.Width > 500);
        Assert.DoesNotContain("Activities", Places());
        App.Resize(new WindowShape(750, 1334));
        App.Step(3);
        Assert.Equal(before, Places());
        Assert.InRange(Find("Activities").Transform.Width, 500, 750);
    }

    [Fact]
    public void A_pack_that_cannot_be_asked_for_is_not_lost()
    {
        App.Backend.Controls.Fail("packs://pack_instances/find", new RouteFailure { Status = 500 });
        App.ExpectError("pack_instances/find");
        Open(LayoutDefinitions.GetStoreScreen(), clearStack: true);
        Open(LayoutDefinitions.GetHomeScreen(), clearStack: true);
        App.Until(() => App.Sees(Role.Button, "Try again"));
        App.Backend.Controls.RestoreRoutes();
        App.Until(() => App.SeesText("3 packs are waiting"));
    }

    SceneObject Find(string name) => App.Stage.Root.GetBelow<Home.HomeTable>()!.Owner.GetAllBelow<StackGroup>(withInactive: true).First(group => group.Owner.Name == name).Owner;
}
