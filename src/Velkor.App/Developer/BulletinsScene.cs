using Velkor.Notifications;
using Velkor.UI;
using static Velkor.Notifications.BulletinModel;

namespace Velkor.Developer;

/// <summary>A list of news as a server may send them, with the count of those that are new.</summary>
public static class BulletinsScene
{
    public static void Build(SceneObject root)
    {
        var page = root.AddScrollingPage();
        var title = page.AddTitle("", TypeSize.Headline);
        var list = BulletinList.Make(page);
        list.UnreadChanged.Add(count => title.Text = $"News ({count})");
        Fill();
        page.AddButton("Send them again", Fill);

        void Fill()
        {
            var now = (int)AppRun.Current.Clock.GetUtcNow().ToUnixTimeSeconds();
            list.Show(
            [
                new() { Id = "coins", Kind = ImageKind.Coins, Title = "500 coins for you", Body = "Somebody has bought your loose card.", PublishedAt = now - 90000 },
                new() { Id = "pack", Kind = ImageKind.Pack, Title = "A pack has arrived", Body = "It waits at home.", PublishedAt = now - 3600 },
                new() { Id = "gone", Kind = ImageKind.Message, Title = "Only until yesterday", PublishedAt = now - 200000, ExpiresAt = now - 86400 },
                new() { Id = "rules", Kind = ImageKind.Message, Title = "How people talk here", Body = "Be kind.", PublishedAt = now - 400000, IsViewed = true },
            ]);
        }
    }
}
