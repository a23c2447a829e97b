using Material.Icons;
using Velkor.Authorization;
using Velkor.Services.Authorization;
using Velkor.UI;

namespace Velkor.Login;

/// <summary>
/// Signing in and up with another service: who the person is there, whether they have an account here, and whether to use it.
/// </summary>
static class OutsideLogin
{
    public static IReadOnlyList<AuthType> Methods { get; } = [AuthType.Facebook, AuthType.Google, AuthType.Apple];

    static IIdentityService ServiceOf(AuthType method) => new StandInIdentityService(method, isSilentOnCancel: method != AuthType.Google);

    public static Button AddButton(SceneObject parent, AuthType method, Action clicked)
    {
        var icon = method switch
        {
            AuthType.Facebook => MaterialIconKind.Facebook,
            AuthType.Google => MaterialIconKind.Google,
            _ => MaterialIconKind.Apple,
        };
        return parent.AddButton("", clicked, icon: icon).Localized("Profiles/CONTINUE_WITH", method.ToString());
    }

    /// <summary>Whatever goes wrong on the way has been told to the person by then.</summary>
    /// <param name="isSignup">Whether somebody without an account here is welcome to make one.</param>
    /// <returns>Whether the person is signed in, or else who they are, if they may sign up now.</returns>
    public static async Task<(bool IsSignedIn, OutsideIdentity? New)> Authenticate(AuthType method, bool isSignup)
    {
        var (identity, problem) = await ServiceOf(method).SignIn();
        // Apple tells people itself what has gone wrong over there
        if (problem is not null && method == AuthType.Apple) AppRun.Current.Log.Info($"Apple login terminated: {problem}");
        else if (problem is not null) PopupManager.Instance?.Instantiate(problem, I2Loc.Get("Profiles/Sign-In Error"));
        if (identity is null) return default;
        var type = NameOf(method);
        var request = method == AuthType.Facebook
            ? new UserExistsWithAccessRequest(type, identity.UserId, identity.Token)
            : new UserExistsRequest(type, identity.UserId);
        var timeout = ConfigManager.Get(ConfigSection.UI, $"{method}LoginRequestsTimeoutSec", 30);
        var known = await Busy.While(() => AuthorizationService.Instance.CheckIfUserExists(request, timeout));
        if (!known.HasData) PopupManager.Instance?.DisplayServerErrorPopup(known);
        else if (known.Data.UserExists) return (await Confirms(known.Data.UserName) && await SignIn(identity), null);
        else if (isSignup) return (false, identity);
        else PopupManager.Instance?.Instantiate(I2Loc.Get("Profiles/ACCOUNT_DOES_NOT_EXIST"), I2Loc.Get("Profiles/Sign-In Error"));
        return default;
    }

    /// <summary>The name by which the backend knows the service.</summary>
    public static string NameOf(AuthType method) => method.ToString().ToLowerInvariant();

    static async Task<bool> Confirms(string? userName)
    {
        var question = I2Loc.Get("Error/AUTH_USER_FOUND", Engine.Text.RichText.Escape(userName ?? ""));
        // a guest's cards do not go with them
        if (ProfileManager.Instance?.Current is { IsGuest: true }) question += $"\n\n{I2Loc.Get("Profiles/SIGN_IN_GUEST_TEXT")}";
        var popup = PopupManager.Instance?.Instantiate(
            question, confirmText: I2Loc.Get("Common/Login"), cancelText: I2Loc.Get("Common/Cancel"));
        return popup is not null && await popup.Ended == PopupEnd.Confirmed;
    }

    static async Task<bool> SignIn(OutsideIdentity identity)
    {
        var request = new VorsaneLoginRequest { AuthType = NameOf(identity.Method), Identifier = identity.UserId, Access = identity.Token };
        var answer = await Busy.While(() => AuthorizationManager.Existing.SignIn(request));
        AnalyticsManager.Instance?.TrackSignIn(answer.IsSuccess, identity.Method.ToString(), answer.Error?.Reason);
        if (!answer.IsSuccess) AuthErrors.Show(answer);
        return answer.IsSuccess;
    }
}
