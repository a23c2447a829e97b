using Velkor.Authorization;

namespace Velkor.Login;

/// <summary>What the sign-in scene shows.</summary>
public enum ViewState { Signin, SignupSelection, Signup }

/// <summary>The ways to an account that are offered.</summary>
public enum AuthType
{
    /// <summary>An account of our own, with a name and a password.</summary>
    Qurel = 1,
    Facebook,
    Google,
    Apple,
}

/// <summary>How somebody got in, which decides where they go from here.</summary>
public enum LoginType
{
    Existing = 1,
    ExistingFromGuest,
    New,
    /// <summary>A guest has become a member, with everything they had.</summary>
    NewFromGuest,
    /// <summary>The sign-in before had expired.</summary>
    ExistingRelogin,
}

public sealed record LoginInitializationData(ViewState ViewState);

/// <summary>Who somebody was when they began to sign in or up: afterwards nobody can tell any more.</summary>
readonly record struct LoginAttempt(bool WasGuest, bool WasExpired)
{
    public static LoginAttempt Begin() =>
        new(ProfileManager.Instance?.Current?.IsGuest == true, AuthorizationManager.Instance?.HasJwtExpired == true);

    public LoginType SignedUp => WasGuest ? LoginType.NewFromGuest : LoginType.New;
    public LoginType SignedIn => WasExpired ? LoginType.ExistingRelogin : WasGuest ? LoginType.ExistingFromGuest : LoginType.Existing;
}
