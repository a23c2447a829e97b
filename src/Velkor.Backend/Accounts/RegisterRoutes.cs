using Velkor.Backend.Core;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Accounts;

internal sealed class RegisterRoutes(Sessions sessions, Registry registry, ProviderProof proof, Verification verification, RandomSource random)
{
    public void AddTo(RouteTable routes)
    {
        routes.Change("auth://auth/register_user", Check, Register, open: true, secret: true);
        routes.Read("auth://auth/validate_username", ValidateUserName, open: true);
        routes.Read("auth://auth/validate_email", ValidateEmail, open: true);
    }

    // Everything that can be refused without looking at other accounts, and the slow hash of the password.
    Registration Check(Call call, Store store)
    {
        var body = call.Body;
        var type = body.Text("auth_type");
        if (type != AuthType.Own && !AuthType.IsProvider(type)) throw new Refusal(ErrorCode.InvalidAuthType, "This way of signing in doesn't exist");
        if (body.FlagOrNone("age_verification") != true) throw new Refusal(ErrorCode.MissingAgeVerification, "The age was not confirmed");
        var name = body.Text("user_name").Trim();
        Names.CheckUserName(name);
        var email = body.TextOrNone("email") is { Length: > 0 } given ? given.Trim() : null;
        if (email is not null || type == AuthType.Own) Names.CheckEmail(email ?? "");
        var access = body.Text("access");
        if (type == AuthType.Own)
        {
            Passwords.Check(access);
            return new Registration(type, name, email, Identity: null, Passwords.Hash(access, random.Bytes(16)));
        }
        // With the other services "access" is the person's id there, and the token proves it.
        proof.Check(type, access, body.TextOrNone("access_token"));
        return new Registration(type, name, email, access, Password: null);
    }

    object Register(Call call, Store store, Registration registration)
    {
        Names.CheckUserNameIsFree(store, registration.Name);
        if (registration.Email is not null) Names.CheckEmailIsFree(store, registration.Email);
        if (registration.Identity is not null && Registry.FindByIdentity(store, registration.AuthType, registration.Identity) is not null)
            throw new Refusal(ErrorCode.AuthInUse, "There is already an account for this sign-in");
        var user = FindGuest(call, store) ?? registry.AddUser(store, registration.AuthType);
        store.Run(
            """
            UPDATE accounts_users SET auth_type = ?2, identity = ?3, user_name = ?4, name_key = ?5, email = ?6, email_key = ?7,
                password = ?8, language = ?9, age_verified = 1, verified = ?10 WHERE id = ?1
            """,
            user, registration.AuthType, registration.Identity, registration.Name, Names.KeyOf(registration.Name), registration.Email,
            registration.Email is null ? null : Names.KeyOf(registration.Email), registration.Password, call.Language,
            registration.AuthType == AuthType.Own ? 0 : 1);
        if (registration.AuthType == AuthType.Own) verification.Send(call, store, user, registration.Email!);
        return sessions.Start(call, store, registry.ProfileIn(store, call.App, user, call.Now));
    }

    // A guest keeps their collection. The named profile counts only when it is the caller's own and still a guest's: clients
    // also name the profile of whoever was signed in before.
    static string? FindGuest(Call call, Store store)
    {
        var named = call.Body.TextOrNone("profile_id");
        if (string.IsNullOrEmpty(named)) return null;
        // The route is open, but a guest whose token has just run out must renew it first, or the collection stays behind.
        if (call.ProfileOrNone is null && call.HasToken) throw new Refusal(ErrorCode.TokenExpired, "The access token has expired");
        if (named != call.ProfileOrNone) return null;
        return store.First(
            "SELECT u.id FROM accounts_users u JOIN accounts_profiles p ON p.user_id = u.id WHERE p.id = ?1 AND u.auth_type = 'anonymous'",
            static row => row.Text(0), call.ProfileOrNone);
    }

    static object ValidateUserName(Call call, Store store)
    {
        var name = call.Body.Text("user_name");
        Names.CheckUserName(name);
        Names.CheckUserNameIsFree(store, name);
        return new { Valid = true };
    }

    static object ValidateEmail(Call call, Store store)
    {
        // The address travels under the user name's member.
        var email = call.Body.Text("user_name");
        Names.CheckEmail(email);
        Names.CheckEmailIsFree(store, email);
        return new { Valid = true };
    }

    sealed record Registration(string AuthType, string Name, string? Email, string? Identity, string? Password);
}
