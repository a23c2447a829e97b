using System.Security.Cryptography;
using System.Text;
using Velkor.Backend.Core;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Accounts;

/// <summary>Asks by mail whether an address is the person's own. The link in the mail leads where the settings say, never where a request claims to come from.</summary>
internal sealed class Verification(RandomSource random, string linkHost)
{
    const string Path = "auth/verify";

    public void AddTo(RouteTable routes)
    {
        routes.Change("auth://auth/send_email_verification", SendAgain, method: "GET");
        routes.Read("auth://auth/outbox", ReadMail, method: "GET");
        routes.Page("auth://" + Path, Confirm);
        routes.Page(ServiceAddress.Gateway + Path, Confirm); // named by mails of earlier versions
    }

    public void Send(Call call, Store store, string user, string email)
    {
        var code = Convert.ToHexStringLower(random.Bytes(16));
        store.Run("DELETE FROM accounts_verifications WHERE user_id = ?1", user);
        store.Run("INSERT INTO accounts_verifications VALUES (?1, ?2, ?3)", KeyOf(code), user, email);
        var texts = Texts.Of("Mail", call.Language);
        new SentEmail(call.Now, email, texts["confirm/title"], $"{texts["confirm/text"]}\nhttps://{linkHost}/{Path}?code={code}\n").Send(store);
    }

    public object? SendAgain(Call call, Store store)
    {
        var user = Registry.UserOf(store, call.Profile);
        var email = store.First("SELECT email FROM accounts_users WHERE id = ?1", static row => row.TextOrNone(0), user)
            ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "This account has no e-mail address");
        Send(call, store, user, email);
        return null;
    }

    // Nobody gets real mail from here, so people read in the app what was sent to them.
    static object ReadMail(Call call, Store store)
    {
        var email = store.First("SELECT email FROM accounts_users WHERE id = ?1", static row => row.TextOrNone(0), Registry.UserOf(store, call.Profile));
        var mail = SentEmail.LatestTo(store, email) ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no mail");
        return new { mail.Subject, mail.Text };
    }

    static string Confirm(Body query, Store store, DateTimeOffset now)
    {
        // Opening the link twice is no mistake, so the code stays until another mail replaces it.
        var user = store.First(
            """
            UPDATE accounts_users SET verified = 1
            WHERE (id, email) = (SELECT user_id, email FROM accounts_verifications WHERE code = ?1)
            RETURNING id
            """,
            static row => row.Text(0), KeyOf(query.TextOrNone("code") ?? ""));
        if (user is null) return "This link is no longer valid. Please ask for a new e-mail.";
        foreach (var profile in Profile.OfUser(store, user))
        {
            Mail.Letter.Thank(store, profile.Id, now);
            // the link is opened in a browser, and the app no longer asks for it
            store.Tell(profile.Id, new { ChangedElsewhere = true });
        }
        return "Your e-mail address is confirmed. Thank you!";
    }

    static byte[] KeyOf(string code) => SHA256.HashData(Encoding.UTF8.GetBytes(code));
}
