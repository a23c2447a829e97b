using Material.Icons;
using Velkor.UI;

namespace Velkor.Login;

/// <summary>The one place where people sign in or make an account.</summary>
public static class LoginScene
{
    static readonly RunSlot<TaskCompletionSource<bool>> waiting = new();

    public static void Open(ViewState view) => Navigator.Url.NavigateToUrl(Navigator.LoginMain, new LoginInitializationData(view));

    /// <summary>Lets a guest make an account, and leads back to where they were. Tells whether they have one now.</summary>
    public static async Task<bool> SignUp()
    {
        End(false);
        var mine = waiting.Value = new(TaskCreationOptions.RunContinuationsAsynchronously);
        Open(ViewState.SignupSelection);
        if (!await mine.Task) return false;
        await Wait.Until(static () => NavigationManager.Instance is not { Navigating: true });
        return true;
    }

    /// <summary>Tells whoever waits for a guest's account. False when nobody does.</summary>
    internal static bool End(bool isMember)
    {
        var ended = waiting.Value;
        waiting.Value = null;
        return ended?.TrySetResult(isMember) == true;
    }

    internal static void Build(SceneObject screen)
    {
        var page = screen.AddScrollingPage(Space.OneAndHalf);
        var controller = screen.Add<LoginController>();
        var bar = page.AddRow(padding: new Margins(-Space.ArrowInset, 0, -Space.Two, 0), name: "Bar").Asks(height: Space.Touch);
        var leave = bar.AddIconButton(MaterialIconKind.ArrowLeft, "", controller.Leave).Localized("Common/Back");
        leave.Owner.Add<BackButtonTrigger>();
        bar.AddSpring();
        bar.AddAction("Profiles/NEED_HELP", LoginController.HandleNeedHelp, ButtonLook.Quiet).Owner.Get<FocusRing>()!.Inset = Space.Half;
        controller.Use(leave, page);
    }
}
