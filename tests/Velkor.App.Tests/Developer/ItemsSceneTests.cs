/*
 * Drives the developer scene that shows cards in several forms, with buttons to choose copies of
 * them. Open signs in a guest, sets the window height, opens the scene and waits for the cards;
 * Load repeats that wait whenever a test changes the form. Press then finds buttons by their
 * label, and the tests read the result from texts, from the state of the buttons or from the card
 * that is held.
 */
using Velkor.Collectibles;
using Velkor.DisplayableItems;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Developer;

public sealed class ItemsSceneTests : AppTest
{
    List<BasicCardMeshCollectibleView> Held => App.Stage.Root.GetAllBelow<BasicCardMeshCollectibleView>();

    void Open(int height)
    {
        App.PrepareApp().SignInGuest();
        App.Resize(new WindowShape(750, height));
        App.OpenAlone("Items");
        // At least one controller must exist before Load is called, because its condition is also
        // true for an empty list and the wait would end at once.
        App.Until(() => App.Stage.Root.GetBelow<CollectibleController>() is not null, seconds: 60);
        Load();
    }

    /// <summary>
    /// Waits for the end of loading, not for its success; cards without a model are left out.
    /// </summary>
    void Load() => App.Until(() => Cards.TrueForAll(card => card.FinishedLoading), seconds: 120);

    /// <summary>Those on the screen.</summary>
    List<CollectibleController> Cards => App.Stage.Root.GetAllBelow<CollectibleController>().FindAll(card => card.Model is not null);

    /// <summary>
    /// The index counts only buttons that have this label and can be pressed now, so it shifts when
    /// a button is disabled. With too few of them ElementAt throws.
    /// </summary>
    void Press(string label, int which = 0) => App.FindAll(Role.Button).Where(button => button.Label == label && button.IsInteractable).ElementAt(which).Press();

    /// <summary>What a card lacks is an error in the log, which fails the test.</summary>
    [Fact]
    public void A_card_of_each_look_is_seen_in_every_size_with_all_signs_and_from_behind()
    {
        Open(4200);
        Press("Signs and states");
        App.Wait(0.5);
        // Each name of the enum is looked up as the label of a toggle, so a new member needs a
        // toggle of that name in the scene.
        foreach (var type in Enum.GetNames<LayerType>()) App.Find(Role.Toggle, type).Press();
        foreach (var form in new[] { "In cells", "Flat", "In the hand" })
        {
            App.FindText(form).Press();
            Load();
            App.Wait(0.5);
            App.Screenshot($"looks {form}");
            // Turns the cards by calling their tap handler directly, without a pointer; a card
            // without a handler is passed over.
            foreach (var card in Cards) card.OnTap?.Invoke(card);
            App.Wait(1);
            App.Screenshot($"looks {form} from behind");
        }
    }

    [Fact]
    public void Copies_are_chosen_on_the_cards_until_there_are_enough()
    {
        Open(4000);
        Assert.True(App.SeesText("Chosen 3/4"));
        // two of the second card and one of the third: one more is left for anybody
        Press("Choose");
        Assert.True(App.SeesText("Chosen 4/4"));
        // The pattern with "or" binds before "&&", so both labels count only while their button
        // can be pressed. At 4 of 4 none may be left.
        Assert.DoesNotContain(App.FindAll(Role.Button), button => button.Label is "Choose" or "One more" && button.IsInteractable);
        Press("One fewer", 1);
        Assert.True(App.SeesText("Chosen 3/4"));
        Assert.Contains(App.FindAll(Role.Button), button => button.Label == "Choose" && button.IsInteractable);
        // Gives up all copies of one card at once. The total falls from 3 to 2, so this card held
        // a single copy.
        Press("Choose no longer", 1);
        Assert.True(App.SeesText("Chosen 2/4"));
    }

    [Fact]
    public void A_card_in_the_hand_leans_after_the_pointer_and_turns_over()
    {
        Open(1334);
        App.FindText("In the hand").Press();
        Load();
        var card = Held[0];
        // The button is found by its place below the held card, so that the pointer acts on the
        // same card that is checked afterwards.
        var body = App.FindAll(Role.Button).First(button => button.Object.IsBelow(card.Owner));
        body.Hover();
        App.Wait(1);
        App.Screenshot("held");
        Assert.NotEqual(System.Numerics.Quaternion.Identity, card.Leaning.Transform.Rotation);
        body.Press();
        // A short wait catches the card in the middle of its turn for the picture; the side is
        // checked only after 0.7 seconds in all.
        App.Wait(0.2);
        App.Screenshot("held-turning");
        App.Wait(0.5);
        Assert.False(card.IsFrontShowing);
    }
}
