using Velkor.Backend.Accounts;
using Velkor.Backend.Economy;
using Velkor.Backend.Notifications;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Mail;

/// <summary>A letter that people get. Its words stand in the texts "Mail", below its name.</summary>
/// <param name="Gift">What is taped to it.</param>
/// <param name="Links">Where it leads, each with the key of its words.</param>
internal sealed record Letter(string Name, Reward? Gift = null, IReadOnlyDictionary<string, string>? Links = null)
{
    static readonly TimeSpan longAbsence = TimeSpan.FromDays(6);

    /// <summary>While an app is open it gives a sign of life every few minutes.</summary>
    static readonly TimeSpan absence = TimeSpan.FromMinutes(10);

    static readonly Letter goodToSeeYou = new("good-to-see-you", new Reward("1 premium"));
    static readonly Letter yourPlaceIsSafe = new("your-place-is-safe", new Reward("20 gems"));
    static readonly Letter welcome = new("welcome", Links: new Dictionary<string, string> { ["missions"] = "missions", ["sets"] = "sets", ["news"] = "article" });

    static readonly Letter firstFollower = new("first-follower", Links: new Dictionary<string, string> { ["profile"] = "profile" });

    static readonly Letter[] all = [goodToSeeYou, yourPlaceIsSafe, welcome, firstFollower];

    public static Letter? Find(string name) => Array.Find(all, letter => letter.Name == name);

    /// <summary>Somebody is there: what they may find in their inbox for it.</summary>
    /// <param name="before">When they were there the last time.</param>
    public static void Greet(Store store, string profile, DateTimeOffset before, DateTimeOffset now)
    {
        if (now - before >= absence) Guides.Guide.EndLeft(store, profile, now);
        if (now - before >= longAbsence) goodToSeeYou.Send(store, profile, GameTime.DayOf(now), now);
        Thank(store, profile, now);
    }

    /// <summary>Whoever has confirmed their address finds something for it.</summary>
    public static void Thank(Store store, string profile, DateTimeOffset now)
    {
        if (Profile.Find(store, profile) is { Verified: true, Email: not null }) yourPlaceIsSafe.Send(store, profile, 0, now);
    }

    /// <summary>Whoever has their first steps behind them is shown where else it is nice.</summary>
    public static void Welcome(Store store, string profile, DateTimeOffset now) => welcome.Send(store, profile, 0, now);

    /// <summary>The first time is something special; later a message will do.</summary>
    public static void TellOfFollower(Store store, string profile, DateTimeOffset now) => firstFollower.Send(store, profile, 0, now);

    /// <param name="number">Which one of its kind it is: each comes once.</param>
    void Send(Store store, string profile, int number, DateTimeOffset now)
    {
        if (store.Run("INSERT OR IGNORE INTO letters_sent (profile_id, name, number, sent_at) VALUES (?1, ?2, ?3, ?4)", profile, Name, number, now) == 0) return;
        store.Tell(profile, new { Activity = "mail" });
        Message.Send(store, profile, NotificationKind.MailReceived, "inbox", language => Texts.Of("Mail", language)[$"{Name}/title"]);
        if (Profile.Find(store, profile) is { Verified: true, EmailOptIn: true, Email: { } address }) SendTo(store, profile, address, now);
    }

    /// <summary>Whoever wants news by e-mail gets it there, too.</summary>
    void SendTo(Store store, string profile, string address, DateTimeOffset now)
    {
        var texts = Texts.Of("Mail", Registry.LanguageOf(store, profile));
        new SentEmail(now, address, texts[$"{Name}/title"], texts[$"{Name}/text"]).Send(store);
    }
}
