using Velkor.Articles;
using Velkor.Collectibles;
using Velkor.Customization;
using Velkor.Profile;
using Velkor.UI;
using Velkor.UI.CountCollection;

namespace Velkor.Developer;

/// <summary>What something asks for, counted line by line, and who likes it.</summary>
public static class CountsScene
{
    public static void Build(SceneObject root) => ContentArea.Page(root, static token => CardsScene.Fetch(0, token), Fill);

    static void Fill(SceneObject page, List<CollectibleModel> cards)
    {
        page.AddTitle("Counts", TypeSize.Headline);
        var panel = CollectibleCountPanel.Make(page);
        _ = panel.InitAsync(
        [
            new CollectibleCountPanelData(cards[0].Id, 1), new CollectibleCountPanelData(cards[1].Id, 3) { CurrentCount = 3 },
            new CollectibleCountPanelData("", 5) { CurrentCount = 2, ParallelId = "parallel-aurum" },
            new TrophyCountPanelData("trophy-pe01", 1) { CurrentCount = 0 },
            new AvatarCountPanelData("avatar-pe212", 1) { CurrentCount = 0 },
            new CraftCountPanelData("craft", 4, "Summer recipes") { CurrentCount = 1 },
            new ArticleCountPanelData("first-list", 2) { CurrentCount = 0 },
            new ProductCountPanelData("product-pellan-daily", 1) { CurrentCount = 0 },
            new TextCountPanelData("Trade with three people who collect the same team as you", 3, "velkor://collection") { CurrentCount = 1 },
        ]);
        page.AddTitle("Likes");
        var (isLiked, plain) = (false, LikeButton.Make(page));
        plain.Clicked.Add(before => plain.Show(isLiked = !before, isLiked ? 8 : 7));
        plain.Show(false, 7);
        var ada = new ProfileViewModel("ada", "Ada of the long summer evenings");
        ExtendedLikeButton.Make(page).Show(false, 3, ExtendedLikeButtonState.REGULAR, ada);
        ExtendedLikeButton.Make(page).Show(true, 2, ExtendedLikeButtonState.READ_ONLY, ada);
        ExtendedLikeButton.Make(page).Show(true, 5, ExtendedLikeButtonState.NOT_INTERACTABLE, new ProfileViewModel());
    }
}
