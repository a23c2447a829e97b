using Velkor.Testing;

namespace Velkor.App.Tests.Shell;

public sealed class LegibilityTests() : ShellTest(isMember: true)
{
    [Fact]
    public void All_that_is_written_can_be_read_also_in_German_and_in_a_wide_window()
    {
        App.AllowsRefusals = true;
        LocalizationManager.Instance.ChooseLanguage(Language.Named("German")!);
        var faults = new List<string>();
        foreach (var screen in ScreenWalk.Screens())
        {
            var layout = screen();
            Open(layout);
            App.Wait(1);
            foreach (var shape in new WindowShape[] { new(750, 1334), new(1600, 1000) })
            {
                App.Resize(shape);
                App.Step(20);
                faults.AddRange(Legibility.FindFaults(App).Select(fault => $"{layout.Tabs[Math.Max(0, layout.StartingTab)].SceneName} {shape}: {fault}"));
            }
            App.Resize(new WindowShape(750, 1334));
        }
        Assert.Equal([], faults);
    }
}
