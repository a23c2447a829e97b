namespace Velkor.Login;

/// <summary>Who somebody is at another service.</summary>
/// <param name="Token">Proves it to the backend.</param>
/// <param name="Email">Not everybody gives one away.</param>
public sealed record OutsideIdentity(AuthType Method, string UserId, string Token, string? Email);

/// <summary>A service that vouches for people, such as Google.</summary>
public interface IIdentityService
{
    /// <summary>Has the person sign in over there, each time anew.</summary>
    /// <returns>
    /// Who they are, if the service still stands by them; or, without an identity, what has gone wrong, which is nothing when they have changed
    /// their mind.
    /// </returns>
    Task<(OutsideIdentity? Identity, string? Problem)> SignIn();
}
