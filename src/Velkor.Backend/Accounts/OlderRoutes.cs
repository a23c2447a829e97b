using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Accounts;

/// <summary>
/// The account's routes on the two older kinds of service. Clients don't sign these, and some name nothing but a display
/// name; so whatever reads or changes an account needs the access token here too.
/// </summary>
internal sealed class OlderRoutes(Verification verification)
{
    public void AddTo(RouteTable routes)
    {
        routes.Read(ServiceAddress.Gateway + "auth/fan/personal_info", WritePersonalInfo, method: "GET");
        routes.Change(ServiceAddress.Gateway + "auth/fan/personal_info", SetPersonalInfo);
        routes.Change(ServiceAddress.Gateway + "auth/fan/update_email", UpdateEmail);
        routes.Read(ServiceAddress.Edition + "fan/check_email", CheckEmail);
        routes.Change(ServiceAddress.Edition + "fan/send_verify", verification.SendAgain);
        routes.Read(ServiceAddress.Edition + "profile/show", WriteFan);
        routes.Change(ServiceAddress.Edition + "profile/update", UpdateSettings);
    }

    private static void WritePersonalInfo(Call call, Store store)
    {
        var info = store.First(
            "SELECT email, consent, age_verified FROM accounts_users WHERE id = ?1",
            static row => new PersonalInfo(row.TextOrNone(0) ?? "", row.Flag(1), row.Flag(2)), Registry.UserOf(store, call.Profile))!;
        call.Data.WriteStartObject();
        call.Data.WriteString("email", info.Email);
        call.Data.WriteString("consent", info.Consent ? "yes" : "no");
        call.Data.WriteBoolean("age_verification", info.AgeVerified);
        call.Data.WriteEndObject();
    }

    private static void SetPersonalInfo(Call call, Store store)
    {
        store.Run(
            "UPDATE accounts_users SET consent = ?2, age_verified = ?3 WHERE id = ?1",
            Registry.UserOf(store, call.Profile), YesOrNo(call, "consent") ?? false, call.Body.FlagOrNone("age_verification") ?? false);
        WriteDone(call);
    }

    private void UpdateEmail(Call call, Store store)
    {
        var user = Registry.UserOf(store, call.Profile);
        var email = call.Body.Text("email").Trim();
        Names.CheckEmail(email);
        Names.CheckEmailIsFree(store, email, except: user);
        store.Run("UPDATE accounts_users SET email = ?2, email_key = ?3, verified = verified AND email_key IS ?3 WHERE id = ?1", user, email, Names.KeyOf(email));
        verification.Send(call, store, user, email);
        WriteDone(call);
    }

    // Here a refusal is an ordinary answer with its own code.
    private static void CheckEmail(Call call, Store store)
    {
        try
        {
            var email = call.Body.Text("email");
            Names.CheckEmail(email);
            Names.CheckEmailIsFree(store, email);
            WriteDone(call);
        }
        catch (Refusal refusal)
        {
            call.Data.WriteStartObject();
            call.Data.WriteNumber("status_code", refusal.Status);
            call.Data.WriteString("status_msg", refusal.Code.ToString());
            call.Data.WriteString("msg", refusal.Message);
            call.Data.WriteEndObject();
        }
    }

    // Whoever isn't found is told of in the answer, too.
    private static void WriteFan(Call call, Store store)
    {
        var name = Names.KeyOf(call.Body.Text("fan_name"));
        var found = Profile.InApp(store, call.App).Find(profile => profile.UserName is not null && Names.KeyOf(profile.UserName) == name);
        call.Data.WriteStartObject();
        if (found is null) call.Data.WriteString("error", "There is nobody of this name");
        else WriteFan(call, store, found);
        call.Data.WriteEndObject();
    }

    private static void WriteFan(Call call, Store store, Profile profile)
    {
        call.Data.WriteStartObject("fan");
        call.Data.WriteString("fan_name", profile.UserName);
        call.Data.WriteString("auth_type", profile.AuthType);
        call.Data.WriteStartObject("profile");
        call.Data.WriteNumber("credit", profile.Coins);
        call.Data.WriteNumber("gems", profile.Gems);
        call.Data.WriteNumber("count_friends", Relations.CountFollowing(store, profile.Id));
        call.Data.WriteBoolean("verified", profile.Verified);
        call.Data.WriteNumber("joined", profile.CreatedAt.ToUnixTimeSeconds());
        call.Data.WriteEndObject();
        call.Data.WriteEndObject();
    }

    private static void UpdateSettings(Call call, Store store)
    {
        store.Run(
            """
            UPDATE accounts_users SET email_on = coalesce(?2, email_on), sound_on = coalesce(?3, sound_on), language = coalesce(?4, language)
            WHERE id = ?1
            """,
            Registry.UserOf(store, call.Profile), YesOrNo(call, "EmailOn"), YesOrNo(call, "SoundOn"), call.Body.TextOrNone("Language"));
        WriteDone(call);
    }

    private static bool? YesOrNo(Call call, string name) => call.Body.TextOrNone(name) switch
    {
        null => null,
        "yes" => true,
        "no" => false,
        _ => throw Refusal.WrongField(name),
    };

    private static void WriteDone(Call call)
    {
        call.Data.WriteStartObject();
        call.Data.WriteNumber("status_code", 200);
        call.Data.WriteString("status_msg", "OK");
        call.Data.WriteEndObject();
    }

    private sealed record PersonalInfo(string Email, bool Consent, bool AgeVerified);
}
