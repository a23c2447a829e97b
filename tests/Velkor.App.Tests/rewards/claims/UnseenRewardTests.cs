using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Rewards;

public sealed class UnseenRewardTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("velkor-unseen-").FullName;

    AppDriver Open() => new AppDriver(new AppDriverOptions { DataFolder = folder }).PrepareApp();

    static int Claims(AppDriver app) => app.FindAll(Role.Button).Count(static button => button.Label == "Claim");

    [Fact]
    public void A_gift_whose_answer_was_lost_is_seen_after_the_next_start()
    {
        using (var before = Open())
        {
            before.StartAsGuest();
            before.Until(() => Claims(before) == 2);
            before.ExpectError("can't connect");
            before.Backend.Controls.Fail("minigames://timed_claimables/claim", new RouteFailure { LosesAnswer = true });
            before.FindAll(Role.Button).Last(static button => button.Label == "Claim").Press();
            before.Until(() => before.Sees(Role.Button, "OK"), seconds: 60);
        }
        using var app = Open();
        app.Start();
        app.UntilHome();
        app.Until(() => Claims(app) == 2);
        Assert.True(app.SeesText("1 pack"));
        app.FindAll(Role.Button).Last(static button => button.Label == "Claim").Press();
        // it was given once, and the next one lies there
        app.Until(() => !app.SeesText("1 pack") && Claims(app) == 2);
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
