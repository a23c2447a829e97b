using Velkor.Engine;

namespace Velkor.App.Tests.Accounts;

public sealed class WelcomeTests : AccountsTest
{
    /// <summary>What is written large on the page in the middle.</summary>
    void Reads(string title) =>
        App.Until(() => App.FindAll(Role.Heading).Exists(found => found.Label == title && Math.Abs(App.Stage.Drawing.SeenArea(found.Object).MidX - App.Stage.Size.X / 2) < 1), what: $"The page '{title}'");

    [Fact]
    public void Keys_and_presses_lead_through_the_first_pages()
    {
        App.Start();
        App.Until(() => App.Sees(Role.Button, "Skip"), seconds: 30);
        Reads("Your cards are waiting");
        App.Press(Key.Right);
        Reads("Collect");
        App.Press(Key.Enter);
        Reads("Play");
        App.Press(Key.Left);
        Reads("Collect");
        // a double click turns one page
        App.Find(Role.Button, "Continue").Press(2);
        Reads("Play");
        App.Press(Key.Escape);
        See("Quit Velkor?");
        Answer("Cancel");
        App.Press(Key.Right);
        Reads("Trade");
        App.Press(Key.Right);
        App.Until(() => App.Sees(Role.Button, "Start collecting") && !App.Sees(Role.Button, "Skip"));
        App.Wait(0.5);

        // whoever comes back from signing in is where they were
        Press("I have an account");
        See("Welcome back");
        Press("Back");
        App.Until(() => App.Sees(Role.Button, "Start collecting"));
        App.Wait(0.5);
        App.Press(Key.Enter);
        App.UntilHome();
        Assert.True(Me.IsGuest);
    }
}
