using Velkor.Authorization;
using Velkor.UI;

namespace Velkor.Login;

/// <summary>The first thing that somebody new sees: four pages of what awaits them, and on the fifth the ways in.</summary>
static class WelcomeScene
{
    static readonly Color night = Color.Parse("#14091E");

    public static void Build(SceneObject screen)
    {
        var ground = screen.AddDrawnOnce();
        var wall = ground.New("Wall").Fill().Add(new Wall { Lamp = Kit.LampLight.WithAlpha(0.35f), LampAt = new(0.5f, 0.3f) });
        ground.AddGlow(Kit.LampLight.WithAlpha(0.3f), 2600, 2600, Point.Centre, 0, 230).Rays = 20;
        var welcome = new Welcome { Wall = wall };
        welcome.Pages = screen.AddCarousel(static _ => { }, welcome.FillPage, static page => page.Clear(), spacing: Space.Four, placed: (_, _) => welcome.Blend());
        welcome.Pages.IsTurnedByScreen = true;
        welcome.Skip = screen.AddAction("FTUE/SKIP", welcome.SkipPages);
        welcome.Skip.Owner.At(Point.TopRight, 0, Space.Touch, -Space.OneAndHalf, -Space.OneAndHalf).Fits(height: false);
        AddDots(screen, welcome);
        screen.Add(welcome);
    }

    /// <summary>Shows where one is. Pressed, they lead on.</summary>
    static void AddDots(SceneObject screen, Welcome welcome)
    {
        var row = screen.AddRow(14, name: "Dots").At(Point.Bottom, 260, Space.Touch, 0, 20);
        row.Get<StackGroup>()!.Align = Point.Centre;
        foreach (var _ in WelcomePage.All) welcome.Dots.Add(row.AddPanel("Dot", Color.White.WithAlpha(0.4f), 8).Asks(16, 16));
        welcome.Next = row.Pressable(welcome.GoOn).Localized("Common/Continue");
    }

    public static Color LowerOf(Color wall) => Color.Lerp(wall, night, 0.84f);

    /// <summary>Whoever was here before finds the way to their own cards first.</summary>
    public static Button AddWaysIn(SceneObject page, Welcome welcome)
    {
        var ways = page.AddPage().AddColumn(Space.One, new Margins(0, 0, 0, 130), "Ways").Fill();
        ways.Get<StackGroup>()!.Align = Point.Bottom;
        var collect = AuthorizationManager.HasGuestLeft ? "Profiles/BACK_TO_COLLECTION" : "Profiles/START_COLLECTING";
        Button first;
        if (AuthorizationManager.HasMemberLeft)
        {
            first = ways.AddAction("Common/Login", welcome.SignIn, ButtonLook.Main);
            ways.AddAction(AuthorizationManager.HasGuestLeft ? "Profiles/BACK_TO_GUEST" : collect, welcome.StartCollecting);
            ways.AddAction("Profiles/CREATE_ACCOUNT", welcome.SignUp, ButtonLook.Quiet);
        }
        else
        {
            first = ways.AddAction(collect, welcome.StartCollecting, ButtonLook.Main);
            ways.AddAction("Profiles/CREATE_ACCOUNT", welcome.SignUp);
            ways.AddAction("Profiles/HAVE_ACCOUNT", welcome.SignIn, ButtonLook.Quiet);
        }
        return first;
    }
}
