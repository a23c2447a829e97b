/*
 * Opens the developer scenes about cards as a signed-in guest and drives them by clicks, scrolling
 * and waiting until the content has loaded. The first test watches how a scrolled list reuses its
 * card controllers, with Cards as those that now show a model and Made as those that exist at all.
 * The other two walk through the values of a card and the looks they steer, and leave screenshots.
 */
using Velkor.Collectibles;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Developer;

public sealed class CardsSceneTests : AppTest
{
    [Fact]
    public void Cards_load_themselves_turn_over_when_they_are_pressed_and_are_used_again()
    {
        App.PrepareApp().SignInGuest();
        App.OpenAlone("Cards");
        App.Until(() => Cards.Count > 8 && Cards.All(card => card.LoadedSuccessfully), seconds: 60);
        var first = Cards[0];
        App.Screenshot("cards", new WindowShape(750, 1334));
        first.Owner.GetBelow<Button>()!.Click();
        App.Until(() => !first.Owner.GetBelow<TwoSidedUICollectibleView>()!.IsFrontShowing);
        App.Screenshot("cards-turned", new WindowShape(750, 1334));

        // Counted before scrolling, as the base for the comparison below.
        var made = Made;
        for (var i = 0; i < 20; i++)
        {
            App.Stage.Root.GetBelow<ScrollView>()!.DistanceFromTop += 500;
            App.Step(2);
        }
        // The list has moved by up to 20 times 500. If each card that appeared brought a new
        // controller, the number would grow with that distance; here it may grow by no more than
        // the cards now on show.
        Assert.InRange(Made, made, made + Cards.Count);
        // Shows that the scrolling has reached cards of which the guest owns no copy, so these
        // must load as well.
        Assert.Contains(Cards, card => card.Model!.MyOwnedCount == 0);
        App.Until(() => Cards.All(card => card.LoadedSuccessfully), seconds: 60);
    }

    /// <summary>Those on the screen.</summary>
    List<CollectibleController> Cards => App.Stage.Root.GetAllBelow<CollectibleController>().FindAll(card => card.Model is not null);

    /// <summary>
    /// Inactive controllers count too, otherwise those put away for reuse would be missed and new
    /// ones could go unnoticed.
    /// </summary>
    int Made => App.Stage.Root.GetAllBelow<CollectibleController>(withInactive: true).Count;

    [Fact]
    public void The_values_of_a_card_can_be_read()
    {
        App.PrepareApp().SignInGuest();
        App.OpenAlone("Card values");
        App.Until(() => App.SeesText("Name_Full"));
        App.Screenshot("card-values", new WindowShape(750, 1334));
    }

    /// <summary>What cannot show its value is an error in the log, which fails the test.</summary>
    [Fact]
    public void Each_value_of_a_card_steers_a_part_of_its_look()
    {
        App.PrepareApp().SignInGuest();
        App.Resize(new WindowShape(750, 1600));
        App.OpenAlone("Card fields");
        App.Until(() => App.SeesText("Everybody has it"), seconds: 60);
        App.Wait(2);
        App.Screenshot("card-fields");
        for (var i = 0; i < 3; i++)
        {
            App.Find(Role.Button, "Next card").Press();
            App.Wait(0.4);
        }
        App.Until(() => App.SeesText("Few have it"));
        App.Wait(2);
        App.Screenshot("card-fields-later");
    }
}
