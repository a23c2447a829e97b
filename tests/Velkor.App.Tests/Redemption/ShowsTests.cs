using Velkor.Collectibles;
using Velkor.Engine;
using Velkor.Redemption;
using Velkor.Testing;

namespace Velkor.App.Tests.Redemption;

public sealed class ShowsTests : AppTest
{
    void Start(string show)
    {
        App.PrepareApp().SignInGuest();
        App.OpenAlone("Shows");
        App.Until(() => App.Sees(Role.Button, show), seconds: 60);
        App.Find(Role.Button, show).Press();
    }

    /// <summary>Presses the stage until something is true. Returns how often.</summary>
    int PressUntil(Func<bool> condition)
    {
        var presses = 0;
        for (; !condition(); presses++)
        {
            Assert.True(presses < 20, "There is no end of it.");
            App.Find(Role.Button, "Press").Press();
            App.Wait(1.5);
        }
        return presses;
    }

    [Fact]
    public void A_theme_frames_a_celebration_and_leaves_nothing()
    {
        Start("Theme");
        App.Until(() => App.SeesText("Journey complete"));
        App.Wait(0.8);
        App.Screenshot("show theme");
        App.Until(() => App.SeesText("Theme: over."));
        Assert.False(App.SeesText("Journey complete"));
    }

    [Fact]
    public void Versions_are_counted_one_after_the_other_and_a_press_cuts_it_short()
    {
        Start("Sets");
        App.Until(() => App.SeesText("7 / 14"));
        App.Screenshot("show progress");
        App.Find(Role.Button, "Press").Press();
        App.Until(() => App.SeesText("14 / 14"));
        App.Wait(1);
        App.Screenshot("show progress complete");
        Assert.False(App.SeesText("9 / 14"));
        Assert.Equal(1, PressUntil(() => App.SeesText("Sets: over.")));
        Assert.False(App.SeesText("14 / 14"));
    }

    [Fact]
    public void A_press_shows_a_trophy_at_once_and_the_next_one_goes_on()
    {
        Start("Cups");
        App.Until(() => App.Stage.Root.GetBelow<Trophies.TrophyController>() is { FinishedLoading: true });
        App.Wait(0.2);
        Assert.False(App.SeesText("First set"));
        App.Find(Role.Button, "Press").Press();
        App.Wait(0.5);
        Assert.True(App.SeesText("First set"));
        App.Screenshot("show trophy");
        Assert.Equal(1, PressUntil(() => App.SeesText("Ten trades")));
        App.Wait(2);
        Assert.Equal(1, PressUntil(() => App.SeesText("Cups: over.")));
    }

    [Fact]
    public void Each_new_face_is_shown_with_its_name_and_nothing_is_shown_for_none()
    {
        Start("Faces");
        App.Until(() => App.Stage.Root.GetBelow<Velkor.Customization.AvatarController>() is { FinishedLoading: true });
        App.Wait(2);
        App.Screenshot("show faces");
        var first = App.Stage.Root.GetBelow<Velkor.Customization.AvatarController>()!.Model!.Name!;
        Assert.True(App.SeesText(first));
        // the second press skips the end of the first face
        PressUntil(() => App.Stage.Root.GetBelow<Velkor.Customization.AvatarController>() is { Model.Name: { } name } && name != first && App.SeesText(name));
        PressUntil(() => App.SeesText("Faces: over."));
        Assert.False(new CustomizationCelebrationData(new Dictionary<string, List<string>?> { ["user_title1"] = ["golden"] }, null).HasAvatars);
    }

    [Fact]
    public void Coins_are_counted_and_then_gems_and_a_press_does_not_wait_for_them()
    {
        Start("Coins");
        App.Until(() => App.SeesText("1,500"));
        App.Screenshot("show coins");
        App.Until(() => App.SeesText("25"));
        Assert.False(App.SeesText("1,500"));
        // the first press ends the show of the gems, the second one their end
        App.Find(Role.Button, "Press").Press();
        App.Find(Role.Button, "Press").Press();
        Assert.True(App.SeesText("Coins: over."));
    }

    [Fact]
    public void Packs_are_opened_card_by_card()
    {
        Start("Packs");
        App.Wait(2.5);
        App.Screenshot("show packs");
        Assert.Equal(3, Cards());
        // two more cards, the end of this pack, one more card, the end of the other
        PressUntil(() => Cards() == 2);
        App.Screenshot("show packs next");
        PressUntil(() => App.SeesText("Packs: over."));
        Assert.Equal(0, Cards());

        int Cards() => App.Stage.Root.GetAllBelow<CollectibleController>().Count(static card => card.Model is not null);
    }
}
