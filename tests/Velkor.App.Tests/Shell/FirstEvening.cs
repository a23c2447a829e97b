using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Shell;

/// <summary>What everybody does at home on their first evening, and what opens the store's shelves there.</summary>
static class FirstEvening
{
    public static void Begin(AppDriver app)
    {
        app.Until(() => app.Sees(Role.Button, "Open all"));
        app.Find(Role.Button, "Open all").Press();
        Found? claim = null;
        app.Until(() => (claim = app.FindAll(Role.Button).Find(static button => button.Label == "Claim" && button.Object.GetAbove<UI.AwardPanel>() is not null)) is not null);
        claim!.Press();
        app.Until(() => ProfileManager.Existing.Current!.Coins == 1400);
    }
}
