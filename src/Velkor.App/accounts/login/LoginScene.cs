/*
 * Opens the sign-in screen by its address and builds its frame: a bar with back and help above a
 * scrolling page. The forms themselves are put into that page by LoginController, to which Build
 * hands the page and the back button.
 */
using Material.Icons;
using Velkor.UI;

namespace Velkor.Login;

/// <summary>The one place where people sign in or make an account.</summary>
public static class LoginScene
{
    public static void Open(ViewState view) => Navigator.Url.NavigateToUrl(Navigator.LoginMain, new LoginInitializationData(view));

    internal static void Build(SceneObject screen)
    {
        var page = screen.AddScrollingPage(Space.OneAndHalf);
        var controller = screen.Add<LoginController>();
        var bar = page.AddRow(padding: new Margins(-Space.ArrowInset, 0, -Space.Two, 0), name: "Bar").Asks(height: Space.Touch);
        var leave = bar.AddIconButton(MaterialIconKind.ArrowLeft, "", controller.Leave).Localized("Common/Back");
        leave.Owner.Add<BackButtonTrigger>();
        bar.AddSpring();
        bar.AddAction("Profiles/NEED_HELP", LoginController.HandleNeedHelp, ButtonLook.Quiet).Owner.Get<FocusRing>()!.Inset = Space.Half;
        // Initialize on the controller uses both the button and the page, so they must be handed
        // over before it runs.
        controller.Use(leave, page);
    }
}
