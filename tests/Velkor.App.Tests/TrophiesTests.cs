using Velkor.App.Tests.Collection;
using Velkor.Backend.Worlds;
using Velkor.DisplayableItems;
using Velkor.Engine;
using Velkor.Testing;
using Velkor.Trophies;

namespace Velkor.App.Tests;

public sealed class TrophiesTests : CollectionTest
{
    public TrophiesTests() =>
        Give(new { trophies = World.Trophies.Select(trophy => trophy.Id) });

    [Fact]
    public void A_trophy_is_shared()
    {
        Open(LayoutDefinitions.GetTrophyScreen(), clearStack: true);
        App.Until(() => App.SeesText(World.Trophies[1].Name), seconds: 30);
        App.Find(Role.Button, World.Trophies[1].Name).Press();
        App.Until(() => App.SeesText("Earned") && App.SeesText("For a card from each club of the Highland League"), seconds: 30);
        Settle();
        App.Wait(0.5);
        App.Screenshot("trophy", new WindowShape(750, 1334), new WindowShape(400, 700));
        App.Find(Role.Button, "Share").Press();
        App.Until(() => App.FindAll(Role.Button).Exists(static button => button is { Label: "Save picture", IsInteractable: true }), seconds: 30);
        App.Wait(0.5);
        App.Screenshot("trophy-shared", new WindowShape(750, 1334));
        App.Find(Role.Button, "Copy text").Press();
        Assert.Contains(World.Trophies[1].Name, App.Stage.Host.Clipboard);
        App.Find(Role.Button, "Save picture").Press(times: 2);
        App.Until(() => App.SeesText("The picture was saved"));
        Assert.Single(Directory.GetFiles(App.Run.DataFolder, "*.png"));
    }

    [Fact]
    public void A_trophy_speaks_the_language_of_who_comes_back_to_it()
    {
        Open(LayoutDefinitions.GetTrophyScreen(), clearStack: true);
        App.Until(() => App.SeesText(World.Trophies[1].Name), seconds: 30);
        App.Find(Role.Button, World.Trophies[1].Name).Press();
        App.Until(() => App.SeesText("For a card from each club of the Highland League"), seconds: 30);
        Settle();
        Open(LayoutDefinitions.GetSettingsScreen());
        using (App.Run.Enter()) LocalizationManager.Instance.ChooseLanguage(Language.Named("German")!);
        App.Press(Key.Escape);
        App.Until(() => App.SeesText("Für eine Karte aus jedem Verein der Highland League"));
    }

    [Fact]
    public void Trophies_are_chosen_beside_other_things()
    {
        ItemsSelectionTabsIntegrationController tabs = null!;
        App.Open(root =>
        {
            tabs = BaseTabBarIntegrationController.Make<ItemsSelectionTabsIntegrationController>(root.New("Choice").Fill());
            tabs.Init([new("Trophies", TrophiesSelectionTabController.Build)]);
        });
        App.Until(() => App.SeesText(World.Trophies[0].Name), seconds: 30);
        var list = tabs.GetItemsSelectionController<TrophiesSelectionController>()!;
        IReadOnlyDictionary<TrophyModel, int>? told = null;
        list.OnSelectionChanged += selection => told = selection;
        list.SetMaxCount(2);
        App.FindAll(Role.Button).First(static button => button.Label == "Choose").Press();
        App.FindAll(Role.Button).First(static button => button.Label == "Choose").Press();
        App.Wait(0.5);
        App.Screenshot("trophies-chosen", new WindowShape(750, 1334));
        Assert.Equal(2, told?.Count);
        Assert.True(App.SeesText("Trophies (2)"));
        Assert.All(App.FindAll(Role.Button).Where(static button => button.Label == "Choose"), static button => Assert.False(button.IsInteractable));
    }
}
