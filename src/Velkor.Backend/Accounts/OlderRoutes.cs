using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Accounts;

/// <summary>
/// The account's routes on the two older kinds of service. Clients don't sign these, and some name nothing but a display
/// name; so whatever reads or changes an account needs the access token here too.
/// </summary>
internal sealed class OlderRoutes(Verification verification)
{
    static readonly object Done = new { StatusCode = 200, StatusMsg = "OK" };

    public void AddTo(RouteTable routes)
    {
        routes.Read(ServiceAddress.Gateway + "auth/fan/personal_info", ReadPersonalInfo, method: "GET");
        routes.Change(ServiceAddress.Gateway + "auth/fan/personal_info", SetPersonalInfo);
        routes.Change(ServiceAddress.Gateway + "auth/fan/update_email", UpdateEmail);
        routes.Read(ServiceAddress.Edition + "fan/check_email", CheckEmail);
        routes.Change(ServiceAddress.Edition + "fan/send_verify", verification.SendAgain);
        routes.Read(ServiceAddress.Edition + "profile/show", FindFan);
        routes.Change(ServiceAddress.Edition + "profile/update", UpdateSettings);
    }

    static object ReadPersonalInfo(Call call, Store store) => store.First(
        "SELECT email, consent, age_verified FROM accounts_users WHERE id = ?1",
        static row => new { Email = row.TextOrNone(0) ?? "", Consent = row.Flag(1) ? "yes" : "no", AgeVerification = row.Flag(2) },
        Registry.UserOf(store, call.Profile))!;

    static object SetPersonalInfo(Call call, Store store)
    {
        store.Run(
            "UPDATE accounts_users SET consent = ?2, age_verified = ?3 WHERE id = ?1",
            Registry.UserOf(store, call.Profile), YesOrNo(call, "consent") ?? false, call.Body.FlagOrNone("age_verification") ?? false);
        return Done;
    }

    object UpdateEmail(Call call, Store store)
    {
        var user = Registry.UserOf(store, call.Profile);
        var email = call.Body.Text("email").Trim();
        Names.CheckEmail(email);
        Names.CheckEmailIsFree(store, email, except: user);
        store.Run("UPDATE accounts_users SET email = ?2, email_key = ?3, verified = verified AND email_key IS ?3 WHERE id = ?1", user, email, Names.KeyOf(email));
        verification.Send(call, store, user, email);
        // it is the same in all editions
        foreach (var profile in Profile.OfUser(store, user)) store.Tell(profile.Id, new { ChangedElsewhere = true }, call.Device);
        return Done;
    }

    // Here a refusal is an ordinary answer with its own code.
    static object CheckEmail(Call call, Store store)
    {
        try
        {
            var email = call.Body.Text("email");
            Names.CheckEmail(email);
            Names.CheckEmailIsFree(store, email, except: Registry.UserOf(store, call.Profile));
            return Done;
        }
        catch (Refusal refusal)
        {
            return new { StatusCode = refusal.Status, StatusMsg = refusal.Code.ToString(), Msg = refusal.Message, Code = (int)refusal.Code };
        }
    }

    // Whoever isn't found is told of in the answer, too.
    static object FindFan(Call call, Store store) => Profile.Named(store, call.App, call.Body.Text("fan_name")) is { } profile
        ? new
        {
            Fan = new
            {
                FanName = profile.UserName,
                profile.AuthType,
                Profile = new
                {
                    Credit = profile.Coins,
                    profile.Gems,
                    CountFriends = Relations.CountFollowing(store, profile.Id),
                    profile.Verified,
                    Joined = profile.CreatedAt.ToUnixTimeSeconds(),
                },
            },
        }
        : new { Error = "There is nobody of this name" };

    static object UpdateSettings(Call call, Store store)
    {
        store.Run(
            """
            UPDATE accounts_users SET email_on = coalesce(?2, email_on), sound_on = coalesce(?3, sound_on), language = coalesce(?4, language)
            WHERE id = ?1
            """,
            Registry.UserOf(store, call.Profile), YesOrNo(call, "EmailOn"), YesOrNo(call, "SoundOn"), call.Body.TextOrNone("Language"));
        return Done;
    }

    static bool? YesOrNo(Call call, string name) => call.Body.TextOrNone(name) switch
    {
        null => null,
        "yes" => true,
        "no" => false,
        _ => throw Refusal.WrongField(name),
    };
}
