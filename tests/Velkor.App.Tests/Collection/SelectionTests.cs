using System.Numerics;
using Velkor.Collectibles;
using Velkor.Engine;
using Velkor.Services;
using Velkor.Testing;
using static Velkor.CollectiblesSelectionSceneController;

namespace Velkor.App.Tests.Collection;

public sealed class SelectionTests : CollectionTest
{
    readonly List<(IReadOnlyDictionary<CollectibleModel, int>? Chosen, GeneralResponseCode Code)> answers = [];

    void Ask(CollectiblesSelectionSceneData data)
    {
        Give(OneIn(9), copies: 2);
        Open(LayoutDefinitions.GetCollectiblesSelectionScreen("CollectorTimeline/SELECT_COLLECTIBLES", data with { OnComplete = (chosen, code, _) => answers.Add((chosen, code)) }));
        UntilCardsAreSeen(least: 2);
    }

    List<Found> All(string button) => App.FindAll(Role.Button).FindAll(found => found.Label == button);

    static CollectiblesSelectionSceneData Own => new() { InitializationData = new(ScreenTypes.MY_COLLECTION, ProfileManager.Existing.ProfileId) };

    void Picture(string name)
    {
        App.Wait(0.6);
        App.Screenshot(name, new WindowShape(750, 1334));
    }

    [Fact]
    public void Cards_are_chosen_looked_at_and_accepted()
    {
        Ask(Own with { SelectCount = 3, MinimumSelectCount = 2, PreviewModes = [ViewMode.GRID, ViewMode.LIST] });
        Assert.False(App.Find(Role.Button, "Preview").IsInteractable);
        All("Choose")[0].Press();
        App.Find(Role.Button, "One more").Press();
        All("Choose")[0].Press();
        Assert.True(App.SeesText("3/3"));
        Picture("choose");
        // whoever presses everything twice looks at them first, too
        App.Find(Role.Button, "Preview").Press(2);
        Picture("choose-preview");
        App.Find(Role.Button, "Another view").Press();
        Picture("choose-preview-list");
        App.Press(Key.Escape);
        App.Find(Role.Button, "Preview").Press();
        App.Wait(0.5);
        App.Find(Role.Button, "OK").Press();
        App.Until(() => answers.Count == 1);
        Assert.Equal(GeneralResponseCode.SUCCESS, answers[0].Code);
        Assert.Equal([2, 1], answers[0].Chosen!.Values.OrderDescending());
    }

    [Fact]
    public void Whoever_holds_Enter_on_a_card_looks_at_it_and_has_chosen_as_before()
    {
        Ask(Own with { SelectCount = 3 });
        All("Choose")[0].Press();
        App.Find(Role.Button, "One more").Press();
        // from the plus sign over the minus sign to the card itself
        App.Press(Key.Tab, KeyModifiers.Shift);
        App.Press(Key.Tab, KeyModifiers.Shift);
        App.Stage.Input.KeyDown(new KeyPress(Key.Enter));
        App.Wait(0.7);
        App.Stage.Input.KeyUp(new KeyPress(Key.Enter));
        Settle();
        App.Until(() => App.Sees(Role.Button, "Look closely"));
        App.Press(Key.Escape);
        Settle();
        App.Until(() => App.SeesText("2/3"));
    }

    [Fact]
    public void Whoever_has_chosen_something_is_asked_before_it_is_lost()
    {
        Ask(Own);
        All("Choose")[0].Press();
        App.Find(Role.Button, "Cancel").Press();
        App.Until(() => App.SeesText("Discard your selection?"));
        All("Cancel")[0].Press();
        App.Wait(0.5);
        Assert.Empty(answers);
        App.Find(Role.Button, "Cancel").Press();
        All("OK")[0].Press();
        App.Until(() => answers.Count == 1);
        Assert.Equal(GeneralResponseCode.CANCELLED, answers[0].Code);
    }

    [Fact]
    public void The_next_question_begins_with_the_binder_again()
    {
        Ask(Own);
        using var run = App.Run.Enter();
        var asked = Own with { PreviewModes = [ViewMode.GRID] };
        var selection = App.Stage.Root.New("Asked twice").Fill().Add<CollectiblesSelectionController>();
        var first = selection.SelectCollectiblesAsync(asked);
        App.Until(() => selection.Owner.GetAllBelow<Button>().Exists(static button => button.Label == "Choose"), seconds: 60);
        App.Wait(0.5);
        All("Choose")[^1].Press();
        App.Find(Role.Button, "Preview").Press();
        App.Wait(0.5);
        All("OK")[^1].Press();
        App.Until(() => first.IsCompleted);
        Assert.Equal(GeneralResponseCode.SUCCESS, first.Result.Code);
        _ = selection.SelectCollectiblesAsync(asked);
        App.Until(() => selection.Binder.Owner.IsActive && App.Sees(Role.Button, "Preview"));
    }

    [Fact]
    public void Whoever_goes_elsewhere_arrives_there_and_has_chosen_nothing()
    {
        Ask(Own);
        App.Find(Role.Button, "Store").Press();
        App.Until(() => answers.Count == 1);
        Settle();
        Assert.Equal(GeneralResponseCode.CANCELLED, answers[0].Code);
        Assert.Equal("Store", Navigation.Current!.Layout!.Tabs[0].SceneName);
    }

    [Fact]
    public void Whoever_has_chosen_something_is_asked_before_they_go_elsewhere()
    {
        Ask(Own);
        All("Choose")[0].Press();
        App.Find(Role.Button, "Store").Press();
        App.Until(() => App.SeesText("Discard your selection?"));
        All("Cancel")[0].Press();
        Settle();
        Assert.Empty(answers);
        App.Find(Role.Button, "Store").Press();
        App.Until(() => App.SeesText("Discard your selection?"));
        All("OK")[0].Press();
        App.Until(() => answers.Count == 1);
        Settle();
        Assert.Equal("Store", Navigation.Current!.Layout!.Tabs[0].SceneName);
    }

    [Fact]
    public void Whoever_takes_the_last_card_away_goes_on_choosing()
    {
        Ask(Own with { PreviewModes = [ViewMode.LIST] });
        // whoever presses everything twice means it once, and whoever goes on means it
        DoubleClickLow(Cards[0]);
        All("Choose")[0].Press(2);
        App.Find(Role.Button, "Preview").Press();
        All("Take away")[0].Press(2);
        App.Find(Role.Button, "Take away").Press();
        App.Until(() => App.Sees(Role.Button, "Preview"));
        Assert.False(App.Find(Role.Button, "Preview").IsInteractable);
    }

    /// <summary>Where "one fewer" stands as soon as the card is chosen.</summary>
    void DoubleClickLow(CollectibleController card)
    {
        var area = App.Stage.Drawing.SeenArea(card.Owner);
        var at = new Vector2(area.Left + area.Width * 0.3f, area.Top + area.Height * 0.8f) * App.Stage.PixelScale;
        for (var clicks = 0; clicks < 2; clicks++)
        {
            App.Stage.Input.Press(0, at);
            App.Stage.Input.Release(0, at);
            App.Step(3);
        }
    }
}
