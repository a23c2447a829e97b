using Velkor.App.Tests.Shell;
using Velkor.Engine;
using Velkor.Guides;
using Velkor.Testing;

namespace Velkor.App.Tests.Guides;

/// <summary>Tips: about screens, beside buttons, and those that come when somebody first does something.</summary>
public sealed class TipTests() : ShellTest(isMember: true)
{
    static float SizeOfHint(Found hint) => hint.Object.Transform.Scale.X;

    [Fact]
    public void A_screen_that_needs_explaining_offers_a_tip_until_it_was_read()
    {
        Open(LayoutDefinitions.GetSettingsScreen());
        Assert.False(App.Sees(Role.Button, "What is this?"));
        Open(LayoutDefinitions.GetMissionsScreen());
        var hint = App.Find(Role.Button, "What is this?");
        App.Wait(8);
        Assert.Equal(1, SizeOfHint(hint));
        App.Until(() => SizeOfHint(hint) > 1.1f, seconds: 4);

        hint.Press();
        Assert.True(App.SeesText("Small tasks with a reward."));
        App.Press(Key.Escape);
        App.Until(() => App.FindAll(Role.Dialog).Count == 0);
        App.Wait(1);
        for (var second = 0; second < 45; second++, App.Wait(1)) Assert.Equal(1, SizeOfHint(hint), 0.01);
    }

    [Fact]
    public void A_tip_beside_a_button_goes_as_it_was_told()
    {
        (CloseMode Modes, PopupEnd? ByItself, bool HasButton)[] cases =
        [
            (CloseMode.ForceInteraction, null, false), (CloseMode.ForceInteraction | CloseMode.Button, null, true),
            (CloseMode.TapAnywhere, PopupEnd.Dismissed, false), (CloseMode.Timed, PopupEnd.TimedOut, false),
        ];
        foreach (var (modes, byItself, hasButton) in cases)
        {
            Task<PopupEnd> ended;
            using (App.Run.Enter())
                ended = TooltipManager.Existing.ShowTrackerTooltip(TooltipData.Of("Guides/START_3"), new(modes) { DisplayTime = 3 }, App.Find(Role.Button, "Collection").Object.Get<Button>()!);
            App.Wait(1);
            Assert.Equal(hasButton, App.Sees(Role.Button, "Got it"));
            PressInTheDark();
            App.Wait(3);
            Assert.Equal(byItself, ended.IsCompleted ? ended.Result : null);
            App.Find(Role.Button, "Collection").Press();
            Settle();
            Assert.Equal("UserCollection", Navigation.Current!.Layout!.Tabs[0].SceneName);
            Assert.Equal(byItself ?? PopupEnd.Confirmed, ended.Result);
            App.Find(Role.Button, "Home").Press();
            Settle();
        }
    }

    void PressInTheDark()
    {
        var at = new System.Numerics.Vector2(App.Stage.PixelSize.Width / 2f, App.Stage.PixelSize.Height / 5f);
        App.Stage.Input.Move(0, at);
        App.Stage.Input.Press(0, at);
        App.Step(2);
        App.Stage.Input.Release(0, at);
        App.Step();
    }

    [Fact]
    public void A_tip_goes_with_what_it_is_about()
    {
        Open(LayoutDefinitions.GetMissionsScreen());
        var lit = App.Find(Role.Button, "What is this?").Object.Get<Button>()!;
        Task<PopupEnd> ended;
        using (App.Run.Enter()) ended = TooltipManager.Existing.ShowTrackerTooltip(TooltipData.Of("Guides/START_3"), new(CloseMode.ForceInteraction), lit);
        App.Wait(1);
        using (App.Run.Enter()) Navigation.NavigateHome();
        App.Until(() => ended.IsCompleted);
        Assert.Equal(PopupEnd.Removed, ended.Result);
        App.Wait(1);
        App.Find(Role.Button, "Store").Press();
    }
}
