using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Accounts;

internal sealed class SignInRoutes(Sessions sessions, Registry registry, ProviderProof proof)
{
    const string CompanionApp = "brimet";

    readonly SignInAttempts attempts = new();

    public void AddTo(RouteTable routes)
    {
        routes.Change("auth://auth/signin", FindAccount, SignIn, open: true, secret: true);
        routes.Change("auth://auth/register_guest", RegisterGuest, open: true, secret: true);
        routes.Change("auth://auth/refresh_jwt", sessions.Refresh, open: true, secret: true);
        routes.Change("auth://auth/brimet_app_jwt", SignInToOther, method: "GET");
        routes.Read("auth://auth/exists", Exists, open: true, secret: true);
    }

    // Checking a password takes long on purpose, so it happens before the transaction.
    Account FindAccount(Call call, Store store)
    {
        var type = call.Body.Text("auth_type");
        var identifier = call.Body.Text("identifier");
        if (type != AuthType.Own) return FindByProvider(call, store, type, identifier);
        var key = Names.KeyOf(identifier);
        var password = call.Body.Text("access");
        if (!attempts.TryBegin(key, call.Now)) throw new Refusal(ErrorCode.TooManyRequests, "Too many attempts, try again later");
        var account = Registry.FindByName(store, identifier);
        if (account?.Password is null || !Passwords.Matches(password, account.Password))
            throw new Refusal(ErrorCode.InvalidCredentials, "User name or password is wrong");
        attempts.Succeed(key);
        return account;
    }

    Account FindByProvider(Call call, Store store, string type, string identity)
    {
        if (!AuthType.IsProvider(type)) throw new Refusal(ErrorCode.InvalidAuthType, "This way of signing in doesn't exist");
        proof.Check(type, identity, call.Body.TextOrNone("access"));
        return Registry.FindByIdentity(store, type, identity) ?? throw new Refusal(ErrorCode.NoUserForCredentials, "There is no account for this sign-in");
    }

    object SignIn(Call call, Store store, Account account) =>
        sessions.Start(call, store, registry.ProfileIn(store, call.App, account.Id, call.Now));

    object RegisterGuest(Call call, Store store) =>
        sessions.Start(call, store, registry.ProfileIn(store, call.App, registry.AddUser(store, AuthType.Guest), call.Now));

    /// <summary>Tokens for another edition, in the name of the same account: from the companion to any of them, and from each to the companion.</summary>
    object SignInToOther(Call call, Store store)
    {
        var app = call.NamedApp == call.App ? CompanionApp : call.NamedApp;
        return sessions.Start(call, store, registry.ProfileIn(store, app, Registry.UserOf(store, call.Profile), call.Now));
    }

    static object Exists(Call call, Store store)
    {
        var type = call.Body.Text("auth_type");
        var identifier = call.Body.Text("identifier");
        var account = type == AuthType.Own ? Registry.FindByName(store, identifier) : Registry.FindByIdentity(store, type, identifier);
        return new { Exists = account is not null, account?.UserName };
    }
}
