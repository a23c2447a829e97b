using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Login;

/// <summary>The first thing that somebody new sees: the cards, and one way on.</summary>
static class WelcomeScene
{
    public static void Build(SceneObject screen)
    {
        var theme = Theme.Current;
        var welcome = screen.Add<Welcome>();
        CardShow.Make(screen);
        var page = screen.AddPage().AddColumn(Space.One, new Margins(0, 0, 0, Space.Three), "Words").Fill();
        page.Get<StackGroup>()!.Align = Point.Bottom;
        page.AddText("", TypeSize.Display, align: TextAlign.Centre, weight: Kit.Bold).Localized("Profiles/WELCOME_TITLE");
        page.AddText("", TypeSize.Body, theme.QuietText, TextAlign.Centre).Localized("Profiles/WELCOME_TEXT");
        page.New("Gap").Asks(height: Space.One);
        welcome.Use(page.AddAction("Profiles/START_COLLECTING", welcome.StartCollecting, ButtonLook.Main));
        page.AddAction("Profiles/HAVE_ACCOUNT", Welcome.SignIn, ButtonLook.Quiet);
    }
}
