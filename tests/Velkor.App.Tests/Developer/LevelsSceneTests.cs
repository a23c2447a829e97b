/*
 * Tests developer scenes in which a state drives several parts at once: a level that steers texts,
 * a list and an animation, a button that is locked while it sends, a pool of coins, and effects
 * that change with the card. Each test opens one scene, presses its buttons, lets time pass and
 * then looks at the components that Find returns. Most of the waits matter, because the checks
 * concern what is true during or after a motion or a load.
 */
using Velkor.Collectibles;
using Velkor.Engine;
using Velkor.Testing;
using Velkor.UI;

namespace Velkor.App.Tests.Developer;

public sealed class LevelsSceneTests : AppTest
{
    /// <summary>
    /// Gives the first component of this type below the root. A missing one comes back as null in
    /// spite of the exclamation mark.
    /// </summary>
    T Find<T>() where T : Component => App.Stage.Root.GetBelow<T>()!;

    [Fact]
    public void One_level_leads_words_looks_and_motions_there_and_back()
    {
        App.PrepareApp().Open("Levels");
        App.Resize(new WindowShape(750, 1500));
        App.Wait(0.5);
        var star = Find<Animator>().Transform;
        // Taken after the scene has had half a second to settle, as the position to which the star
        // must return.
        var start = star.Position.X;
        Assert.True(App.SeesText("No"));
        App.Find(Role.Button, "Large").Press();
        App.Wait(1);
        App.Screenshot("levels");
        Assert.True(App.SeesText("Yes") && App.SeesText("The list holds still"));
        Assert.False(Find<ScrollRectEnhanceable>().ScrollView.Enabled);
        Assert.True(star.Position.X > start + 300);

        // who was put away meanwhile comes back where the level is
        var place = Find<AnimationEnhanceable>().Owner;
        // The level changes while this object is inactive. After its return only 0.1 seconds pass,
        // against the full second that the motion gets above, so the star has to take its place at
        // once.
        place.SetActive(false);
        App.Find(Role.Button, "Small").Press();
        App.Wait(1);
        place.SetActive(true);
        App.Wait(0.1);
        Assert.Equal(start, star.Position.X, 1f);
        Assert.True(App.SeesText("No"));
    }

    [Fact]
    public void What_is_sent_is_not_sent_twice_while_one_waits()
    {
        App.PrepareApp().SignInGuest();
        App.Resize(new WindowShape(750, 3000));
        App.OpenAlone("Small widgets");
        App.Until(() => App.Sees(Role.Button, "Send"));
        App.Find(Role.Button, "Load it again").Press();
        // The old text must be gone before sending, otherwise the last wait of this test could be
        // met by what was there before.
        App.Until(() => !App.SeesText("Here since a moment ago"));
        App.Find(Role.Button, "Send").Press();
        App.Wait(0.2);
        // The button keeps its label while the sending lasts but cannot be pressed, which is what
        // prevents a second sending.
        Assert.False(App.Find(Role.Button, "Send").IsInteractable);
        App.Until(() => App.Sees(Role.Button, "Sent 1 times") && App.SeesText("Here since a moment ago"));
    }

    [Fact]
    public void A_coin_that_came_back_falls_again()
    {
        App.PrepareApp().SignInGuest();
        App.Resize(new WindowShape(750, 3000));
        App.OpenAlone("Decoration");
        App.Until(() => App.Sees(Role.Button, "Drop a coin"));
        App.Find(Role.Button, "Hum").Press();
        for (var i = 0; i < 3; i++)
        {
            App.Find(Role.Button, "Drop a coin").Press();
            App.Wait(1.5);
        }
        // The drops are 1.5 seconds apart, so each coin is back before the next one is asked for,
        // and three drops leave the pool with a count of 1.
        Assert.Equal(1, Find<Pooling.SceneObjectPool>().Count);
        App.Screenshot("decoration");
    }

    [Fact]
    public void Each_version_brings_its_effect_with_the_picture_of_the_card()
    {
        App.PrepareApp().SignInGuest();
        App.Resize(new WindowShape(750, 2400));
        App.OpenAlone("Card fields");
        App.Until(() => Find<CollectibleVfx>() is not null, seconds: 60);
        // Kept so that the effect of the next card can be told from this one by its first
        // template.
        var first = Find<EmbeddedVfx>().Data!;
        App.Wait(3);
        App.Screenshot("fields");
        App.Find(Role.Button, "Next card").Press();
        // The pattern also fails while there is no data yet, so TemplateIds is read only once the
        // next effect is there.
        App.Until(() => Find<EmbeddedVfx>().Data is { Masks.Count: 1 } next && next.TemplateIds[0] != first.TemplateIds[0]);
        // twice at once: only the later card is seen
        App.Find(Role.Button, "Next card").Press();
        App.Find(Role.Button, "Next card").Press();
        App.Wait(3);
        // No step lies between the two presses, so the card in the middle is overtaken while it is
        // being shown. Its effect must not stay beside that of the last card.
        Assert.Single(App.Stage.Root.GetAllBelow<CollectibleVfx>());
    }
}
