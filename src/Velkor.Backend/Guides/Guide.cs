using Velkor.Backend.Accounts;
using Velkor.Backend.Economy;
using Velkor.Backend.Mail;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Guides;

/// <summary>A short walk through the app. Its steps belong to the app; here stands who is offered it, and how far they got.</summary>
/// <param name="Version">An app whose steps are older is not led by them.</param>
internal sealed record Guide(string Type, int Version, Func<Store, Profile, DateTimeOffset, bool> IsDue)
{
    static readonly DateTimeOffset made = new(2026, 1, 5, 0, 0, 0, TimeSpan.Zero);

    /// <summary>The guide of the first steps. It begins with the first packs, so it can't be taken up again once they are open.</summary>
    static readonly Guide firstSteps = new("FTUE", 1, static (store, person, _) => Welcome.IsSealed(store, person.Id));

    static readonly Guide[] all =
    [
        firstSteps,
        // guests don't trade, and whoever has traded knows how
        new("Trade", 1, static (store, person, _) =>
            person.AuthType != AuthType.Guest && Track.CountOf(store, person.Id, DeedKind.SentTrade) + Track.CountOf(store, person.Id, DeedKind.AgreedOnTrade) == 0),
        // on the first day there is enough to do
        new("Notification", 1, static (_, person, now) => GameTime.DayOf(now) > GameTime.DayOf(person.CreatedAt)),
    ];

    string Id => $"guide-{Type.ToLowerInvariant()}";

    public static IEnumerable<Guide> DueFor(Store store, string profile, DateTimeOffset now)
    {
        var person = Profile.Find(store, profile)!;
        return all.Where(guide => !guide.HasEnded(store, profile) && guide.IsDue(store, person, now));
    }

    /// <param name="name">A type or an id.</param>
    public static Guide? Find(string name) => Array.Find(all, guide => guide.Type == name || guide.Id == name);

    /// <summary>Keeps how far somebody got. A report that comes late takes nothing back.</summary>
    /// <returns>The last step that they have behind them.</returns>
    public int Report(Store store, string profile, int step, bool isLast, DateTimeOffset now)
    {
        var last = store.First(
            """
            INSERT INTO guides_progress (profile_id, guide, last_step) VALUES (?1, ?2, ?3)
            ON CONFLICT DO UPDATE SET last_step = max(last_step, ?3) RETURNING last_step
            """, static row => (int)row.Number(0), profile, Type, step);
        if (isLast) End(store, profile, now);
        return last;
    }

    /// <summary>They have seen it all, or enough of it: it is never offered again.</summary>
    public void End(Store store, string profile, DateTimeOffset now)
    {
        store.Run(
            """
            INSERT INTO guides_progress (profile_id, guide, last_step, ended_at) VALUES (?1, ?2, 0, ?3)
            ON CONFLICT DO UPDATE SET ended_at = coalesce(ended_at, ?3)
            """, profile, Type, now);
        if (this == firstSteps) Letter.Welcome(store, profile, now);
    }

    /// <summary>Whoever has closed the app in the middle is not led on, and finds what comes at the end all the same.</summary>
    public static void EndLeft(Store store, string profile, DateTimeOffset now)
    {
        if (!firstSteps.HasEnded(store, profile) && !Welcome.IsSealed(store, profile)) firstSteps.End(store, profile, now);
    }

    bool HasEnded(Store store, string profile) =>
        store.Any("SELECT 1 FROM guides_progress WHERE profile_id = ?1 AND guide = ?2 AND ended_at IS NOT NULL", profile, Type);

    public object ToRecord(string app) => new { Id, App = app, GuideType = Type, Version, Active = true, CreatedAt = made, ModifiedAt = made };
}
