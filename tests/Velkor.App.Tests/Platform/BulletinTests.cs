using Velkor.Engine;
using Velkor.Notifications;
using Velkor.Testing;

namespace Velkor.App.Tests;

public sealed class BulletinTests : PopupTest
{
    [Theory]
    [InlineData("Close", 0)]
    [InlineData("Delete", 1)]
    public void News_go_off_the_list_only_when_somebody_says_so(string button, int expected)
    {
        var deleted = new List<string>();
        GlobalEventDispatcher.Existing.dispatcher.AddListener<DeleteNotificationEvent>(told => deleted.Add(told.NotificationId));
        Popups.NotificationDetailsPopup("Three new sets", "They are in the store.", "20 December", "news-1");
        Step();
        Press(button);
        Assert.Equal(Enumerable.Repeat("news-1", expected), deleted);
        Assert.Empty(Open);
    }

    [Fact]
    public void What_was_read_is_not_new_and_what_was_deleted_is_gone()
    {
        using var app = new AppDriver().PrepareApp();
        app.SignInGuest();
        app.OpenAlone("Bulletins");
        app.Until(() => app.SeesText("News (2)"));
        Assert.False(app.SeesText("Only until yesterday"));
        app.Wait(0.5);
        app.Screenshot("bulletins");
        app.FindText("A pack has arrived").Press();
        app.Until(() => app.SeesText("It waits at home."));
        app.Find(Role.Button, "Delete").Press();
        app.Until(() => app.SeesText("News (1)") && !app.SeesText("A pack has arrived"));
    }

    [Fact]
    public void The_newest_come_first_and_an_id_names_one()
    {
        BulletinModel.Bulletin[] read = JsonMapper.Read<BulletinModel.Bulletin[]>("""[{"id": "a", "publish_at": 1}, {"id": "b", "publish_at": 3}, {"id": "a", "publish_at": 2, "o": true}]""")!;
        Assert.Equal([3, 2, 1], read.Order(new BulletinModel.PublishedComparer()).Select(static news => news.PublishedAt));
        Assert.Equal(read[0], read[2]);
        Assert.NotEqual(read[0], read[1]);
    }
}
