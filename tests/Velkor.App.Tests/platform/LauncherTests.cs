using Velkor.App.Tests.Shell;
using Velkor.Engine;

namespace Velkor.App.Tests.Platform;

public sealed class LauncherTests() : ShellTest("Brimet")
{
    [Fact]
    public void Whoever_wants_no_other_edition_finds_back()
    {
        Open(LayoutDefinitions.GetBundleLauncherScreen(), clearStack: true);
        // somebody new has nothing to go on with elsewhere
        App.Find(Role.Button, "OK").Press();
        App.Find(Role.Button, "Back").Press();
        App.Until(() => App.SeesText("Activities"));
    }
}
