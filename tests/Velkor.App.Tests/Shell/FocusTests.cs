using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Shell;

public sealed class FocusTests() : ShellTest(isMember: true)
{
    const int Presses = 8;

    [Fact]
    public void Wherever_the_keyboard_goes_it_is_seen()
    {
        App.AllowsRefusals = true;
        var lost = new List<string>();
        foreach (var screen in ScreenWalk.Screens())
        {
            Open(screen(), clearStack: true);
            App.Wait(0.5);
            for (var press = 0; press < Presses; press++)
            {
                App.Press(Key.Tab);
                App.Wait(0.3);
                if (App.Stage.Input.Selection.Current is not { } now) lost.Add($"{Navigation.Current!.Url}: nothing");
                else if (App.Stage.Drawing.SeenArea(now).IsEmpty || !IsMarked(now)) lost.Add(now.Path);
            }
        }
        Assert.Equal([], lost.Distinct());
    }

    [Fact]
    public void The_way_back_comes_first()
    {
        App.AllowsRefusals = true;
        var late = new List<string>();
        foreach (var screen in ScreenWalk.Screens())
        {
            Open(screen());
            App.Wait(0.5);
            var container = App.Stage.Root.GetAllBelow<LayoutContainer>().Last(static container => container.Owner.IsActive).Owner.Find("Content")!;
            if (container.GetAllBelow<WayBack>().FirstOrDefault() is not { } way) continue;
            var stops = Selection.StopsBelow(container);
            if (stops.FindIndex(stop => stop.IsBelow(way.Owner)) > 0) late.Add($"{stops[0].Path} before {way.Owner.Path}");
        }
        Assert.True(late.Count == 0, string.Join("\n", late));
    }

    // what is typed into has a look of its own, and so do the dividers of a binder
    static bool IsMarked(SceneObject item) =>
        item.Get<IControl>() is { Role: Role.TextField or Role.Slider } || item.Find("Focus") is { IsActive: true };
}
