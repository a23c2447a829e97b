using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Rewards;

public sealed class OpeningTests : AppTest
{
    public OpeningTests() => App.PrepareApp().StartAsGuest();

    void GoOnUntil(Func<bool> condition)
    {
        for (var presses = 0; !condition(); presses++)
        {
            Assert.True(presses < 30, App.SeesText("Continue") ? "There is no end of it." : "Nothing can be pressed.");
            App.FindAll(Role.Button).First(button => button.Label is "Continue" or "Done").Press();
            App.Wait(0.5);
        }
    }

    [Fact]
    public void A_new_guest_opens_the_first_pack_from_home()
    {
        App.Until(() => App.Sees(Role.Button, "Open"));
        App.Find(Role.Button, "Open").Press();
        App.Until(() => App.Sees(Role.Button, "Tear it open"));
        App.Screenshot("opening waits");
        App.Find(Role.Button, "Tear it open").Press();
        App.Until(() => App.SeesText("4 left"), seconds: 3);
        App.Screenshot("opening first card");
        GoOnUntil(() => App.SeesText("All yours"));
        App.Screenshot("opening all");
        GoOnUntil(() => !App.Sees(Role.Button, "Close"));
        App.Until(() => !App.Sees(Role.Button, "Open"));
    }

    [Theory]
    [InlineData(Key.Escape)]
    [InlineData(null)]
    public void It_can_be_left_at_any_moment(Key? key)
    {
        App.Until(() => App.Sees(Role.Button, "Open"));
        App.Find(Role.Button, "Open").Press();
        App.Until(() => App.Sees(Role.Button, "Tear it open"));
        App.Find(Role.Button, "Tear it open").Press();
        App.Wait(0.7);
        if (key is { } pressed) App.Press(pressed);
        else App.Find(Role.Button, "Close").Press();
        App.Until(() => !App.Sees(Role.Button, "Close") && !App.Sees(Role.Button, "Open"));
        App.Find(Role.Button, "Collection").Press();
        App.Wait(1);
        Assert.False(NavigationLocks.Current.IsLocked);
    }
}
