/*
 * Builds the welcome screen: a lit wall, the fan of cards, and the words with two buttons at the
 * bottom. The Welcome component is added first, because the buttons call its methods and it must
 * be told which of them to select.
 */
using Velkor.Authorization;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Login;

/// <summary>The first thing that somebody new sees: the cards, and one way on.</summary>
static class WelcomeScene
{
    static readonly Color lower = Color.Parse("#2B1026");

    public static void Build(SceneObject screen)
    {
        var welcome = screen.Add<Welcome>();
        AddGround(screen);
        CardShow.Make(screen);
        var page = screen.AddPage().AddColumn(Space.One, new Margins(0, 0, 0, Space.Three), "Words").Fill();
        page.Get<StackGroup>()!.Align = Point.Bottom;
        page.AddHeadline("", 104, align: TextAlign.Centre).Localized("Profiles/WELCOME_TITLE");
        page.AddText("", 32, align: TextAlign.Centre).Localized("Profiles/WELCOME_TEXT");
        page.New("Gap").Asks(height: Space.One);
        AddWaysIn(page, welcome);
    }

    /// <summary>Whoever was here before finds the way to their own cards first.</summary>
    static void AddWaysIn(SceneObject page, Welcome welcome)
    {
        // Three cases follow. A member who left gets login as the main button, with the guest's
        // way back or a new start below. If only a guest left, the main button leads back to the
        // collection. With neither, it starts a new one, and both of these offer sign-in below.
        var collect = AuthorizationManager.HasGuestLeft ? "Profiles/BACK_TO_COLLECTION" : "Profiles/START_COLLECTING";
        if (AuthorizationManager.HasMemberLeft)
        {
            // Use gets the main button in either branch, since Welcome selects it when the screen
            // opens.
            welcome.Use(page.AddAction("Common/Login", Welcome.SignIn, ButtonLook.Main));
            page.AddAction(AuthorizationManager.HasGuestLeft ? "Profiles/BACK_TO_GUEST" : collect, welcome.StartCollecting, ButtonLook.Quiet);
            return;
        }
        welcome.Use(page.AddAction(collect, welcome.StartCollecting, ButtonLook.Main));
        page.AddAction("Profiles/HAVE_ACCOUNT", Welcome.SignIn, ButtonLook.Quiet);
    }

    static void AddGround(SceneObject screen)
    {
        var ground = screen.AddDrawnOnce();
        ground.New("Wall").Fill().Add(new Wall { Color = Theme.Current.Welcome, Lower = lower, Lamp = Kit.LampLight.WithAlpha(0.35f), LampAt = new(0.5f, 0.3f) });
        // Centred at the height at which CardShow holds the cards, so the glow stays with them if
        // that height changes.
        ground.AddGlow(Kit.LampLight.WithAlpha(0.3f), 2600, 2600, Point.Centre, 0, CardShow.Above).Rays = 20;
    }
}
