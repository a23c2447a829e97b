using Velkor.Engine;

namespace Velkor.App.Tests.Shell;

/// <summary>What is only seen before somebody is signed in.</summary>
public sealed class FirstPagesLegibilityTests() : LegibilityTest("de-DE")
{
    [Fact]
    public void All_that_is_written_on_the_first_pages_can_be_read()
    {
        App.Start();
        App.Until(() => App.FindAll(Role.Heading).Count > 0 && NavigationManager.Instance is { Navigating: false }, seconds: 30);
        for (var page = 1; page <= 5; page++)
        {
            App.Wait(1);
            Look($"Page {page}", [Wide, Small], Wide, Small);
            App.Press(Key.Right);
        }
        Press("Profiles/HAVE_ACCOUNT");
        Press("Common/Back");
        Press("Profiles/CREATE_ACCOUNT");
        Press("Profiles/SIGN_UP_WITH_NAME");
        End();
    }

    void Press(string term)
    {
        App.Until(() => App.Sees(Role.Button, I2Loc.Get(term)), what: term);
        App.Find(Role.Button, I2Loc.Get(term)).Press();
        App.Wait(1);
        Look($"After {I2Loc.Get(term)}", [Wide, Small], Wide, Small);
    }
}
