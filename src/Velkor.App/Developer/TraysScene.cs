using Velkor.Collectibles;
using Velkor.Collection;
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>Trays in which cards and other things are chosen, over the screen that needs them.</summary>
public static class TraysScene
{
    public static void Build(SceneObject root) => ContentArea.Page(root, static token => CardsScene.Fetch(0, token), (page, _) => Fill(root, page));

    static void Fill(SceneObject root, SceneObject page)
    {
        page.AddTitle("Trays", TypeSize.Headline);
        var answer = page.AddText("Nothing is chosen.");
        CollectiblesSelectionPopupController? cards = null;
        ItemsSelectionPopupController? things = null;
        page.AddButton("Choose cards", () => (cards ??= PopupTray.Add(root, new CollectiblesSelectionPopupController())).Show(new CollectiblesSelectionPopupData
        {
            CollectiblesData = Cards() with { SelectCount = 3 }, SettingsKey = nameof(TraysScene),
            OnComplete = (chosen, code, _) => answer.Text = chosen is null ? $"{code}" : string.Join(", ", chosen.Select(static one => $"{one.Value} × {one.Key.FullName}")),
        }));
        IReadOnlyList<Redemption.RedeemableItemData> before = [];
        page.AddButton("Choose anything", () => (things ??= PopupTray.Add(root, new ItemsSelectionPopupController())).Show(new RedeemableItemsSelectionPopupData
        {
            CollectiblesData = Cards(), SelectCount = 5, SelectedItems = before, SettingsKey = nameof(TraysScene),
            TrophiesData = new(),
            AvatarsData = new(),
            OnComplete = (chosen, code, _) => answer.Text = chosen is null ? $"{code}" : string.Join(", ", (before = chosen).Select(static one => $"{one.Count} × {one.ItemType}")),
        }));
    }

    static CollectiblesSelectionData Cards() => new() { InitializationData = new CollectionInitializationData(ScreenTypes.MY_COLLECTION, ProfileManager.Existing.ProfileId) };
}
