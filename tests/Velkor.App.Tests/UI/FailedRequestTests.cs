using Velkor.App.Tests.Net;
using Velkor.Backend.Controls;
using Velkor.Engine;

namespace Velkor.App.Tests;

public sealed class FailedRequestTests : ConnectedTest
{
    [Fact]
    public void A_failed_request_is_seen_and_can_be_tried_again()
    {
        var me = SignIn().ProfileId!;
        App.Await(() => App.Stage.Scenes.Load(SceneNames.Popup).Task);
        Backend.Fail(PeopleService.FindOne, new RouteFailure { LosesAnswer = true, Times = 1 });
        App.ExpectError("can't connect");
        var found = "";
        async Task Fetch()
        {
            var result = await PeopleService.Instance.Find(me);
            if (result.HasData) found = me;
            else PopupManager.Existing.DisplayServerErrorPopup(result, confirmCallback: () => _ = Fetch());
        }

        _ = Fetch();
        App.Until(() => App.FindAll(Role.Dialog).Count > 0);
        Assert.Equal("No connection", App.Find(Role.Dialog).Label);
        App.Find(Role.Button, "OK").Press();
        App.Until(() => found == me);
        Assert.Empty(App.FindAll(Role.Dialog));
    }
}
