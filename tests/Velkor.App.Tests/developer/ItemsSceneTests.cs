using Velkor.Collectibles;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Developer;

public sealed class ItemsSceneTests : AppTest
{
    [Fact]
    public void Copies_are_chosen_on_the_cards_until_there_are_enough()
    {
        App.PrepareApp().SignInGuest();
        App.Resize(new WindowShape(750, 2800));
        App.OpenAlone("Items");
        App.Until(() => App.SeesText("Chosen 3/4"), seconds: 60);
        App.Until(() => App.Stage.Root.GetAllBelow<CollectibleController>().TrueForAll(card => card.FinishedLoading), seconds: 60);
        App.Screenshot("items");

        // two of the second card and one of the third: one more is left for anybody
        Press("Choose", 0);
        Assert.True(App.SeesText("Chosen 4/4"));
        Assert.DoesNotContain(App.FindAll(Role.Button), button => button.Label is "Choose" or "One more" && button.IsInteractable);
        Press("One fewer", 1);
        Assert.True(App.SeesText("Chosen 3/4"));
        Assert.Contains(App.FindAll(Role.Button), button => button.Label == "Choose" && button.IsInteractable);
        Press("Choose no longer", 1);
        Assert.True(App.SeesText("Chosen 2/4"));
    }

    [Fact]
    public void A_card_in_the_hand_leans_after_the_pointer_and_turns_over()
    {
        App.PrepareApp().SignInGuest();
        App.Resize(new WindowShape(750, 1334));
        App.OpenAlone("Items");
        App.Until(() => Held.Count == 2 && App.Stage.Root.GetAllBelow<CollectibleController>().TrueForAll(card => card.FinishedLoading), seconds: 60);
        var card = Held[0];
        App.FindAll(Role.Button)[0].Hover();
        App.Wait(1);
        App.Screenshot("held");
        Assert.NotEqual(System.Numerics.Quaternion.Identity, card.Leaning.Transform.Rotation);
        App.FindAll(Role.Button)[0].Press();
        App.Wait(0.2);
        App.Screenshot("held-turning");
        App.Wait(0.5);
        App.Screenshot("held-turned");
        Assert.False(card.IsFrontShowing);
    }

    List<BasicCardMeshCollectibleView> Held => App.Stage.Root.GetAllBelow<BasicCardMeshCollectibleView>();

    void Press(string label, int which) => App.FindAll(Role.Button).Where(button => button.Label == label && button.IsInteractable).ElementAt(which).Press();
}
