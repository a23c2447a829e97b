using Velkor.Engine;
using Velkor.Privacy;
using Velkor.Testing;

namespace Velkor.App.Tests.Home;

public sealed class AnnouncementTests : IDisposable
{
    const string Question = "Are you enjoying the latest update?", Poll = "Which of the following";

    readonly string folder = Directory.CreateTempSubdirectory("velkor-questions-").FullName;

    [Fact]
    public void From_the_seventh_day_on_home_asks_once_and_remembers_how_far_one_was()
    {
        using (var first = Open())
        {
            first.StartAsGuest();
            first.Wait(12);
            Assert.False(first.SeesText(Question));
        }
        using (var week = Later(TimeSpan.FromDays(6)))
        {
            week.Until(() => week.SeesText(Question));
            week.Wait(1);
            week.Screenshot("question", new WindowShape(750, 1334));
            week.Find(Role.Button, "Not really").Press();
            week.Until(() => week.SeesText(Poll));
        }
        using (var next = Later(TimeSpan.FromDays(7)))
        {
            next.Until(() => next.SeesText(Poll));
            next.Wait(1);
            next.Screenshot("poll", new WindowShape(750, 1334), new WindowShape(400, 700));
            next.Find(Role.Button, "Navigation").Press();
            next.Until(() => !next.SeesText(Poll));
        }
        using var after = Later(TimeSpan.FromDays(8));
        after.Wait(2);
        Assert.False(after.SeesText(Question) || after.SeesText(Poll));
    }

    // there is no place for reviews to ask for
    [Theory]
    [InlineData("Hide")]
    [InlineData("Love it!")]
    public void Whoever_has_an_account_is_asked_next_whether_news_may_come_by_mail(string answer)
    {
        using (var first = Open())
        {
            first.StartAsMember();
            first.Await(static () => PersonalInfoManager.Instance.PostUpdateEmail("matilda@example.com"));
            first.Wait(12);
        }
        using var week = Later(TimeSpan.FromDays(6));
        week.Until(() => week.SeesText(Question));
        week.FindAll(Role.Button).Last(button => button.Label == answer).Press();
        week.Until(() => week.SeesText("Would you like news by e-mail?"));
        week.Find(Role.Button, "Yes").Press();
        week.Until(() => !week.SeesText("Would you like news by e-mail?"));
        week.Until(() => ProfileManager.Existing.Current!.EmailOptIn == true);
    }

    AppDriver Open() => new AppDriver(new AppDriverOptions { DataFolder = folder }).PrepareApp();

    AppDriver Later(TimeSpan time)
    {
        var app = Open();
        app.Clock.Advance(time);
        app.Start();
        app.UntilHome();
        return app;
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
