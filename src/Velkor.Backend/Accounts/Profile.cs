using Velkor.Backend.Customization;
using Velkor.Backend.Economy;
using Velkor.Backend.Queries;
using Velkor.Backend.Storage;
using Velkor.Backend.Trade;

namespace Velkor.Backend.Accounts;

/// <summary>A profile with the account behind it, as it is read and as it is written to clients.</summary>
internal sealed record Profile(
    string Id, string UserId, string App, DateTimeOffset CreatedAt, long Coins, long Gems, long Xp, bool? EmailOptIn, string StatusPreference,
    DateTimeOffset ActiveAt, string AuthType, string? UserName, string? Email, bool EmailOn, bool Verified, long CardCount, double CardScore, string Tags,
    long TraderStars, long TraderRatings, Looks Looks)
{
    const string Select =
        $"""
        SELECT p.id, p.user_id, p.app, p.created_at, p.coins, p.gems, p.xp, p.email_opt_in, p.status_preference, p.active_at,
            u.auth_type, u.user_name, u.email, u.email_on, u.verified, p.card_count, p.card_score, p.tags,
            p.trader_stars, p.trader_ratings, {Looks.Columns}
        FROM accounts_profiles p JOIN accounts_users u ON u.id = p.user_id {Looks.Join}
        """;

    public static readonly Fields<Profile> Fields = new Fields<Profile>()
        .Add("id", static profile => profile.Id)
        .Add("app", static profile => profile.App)
        .Add("created_at", static profile => profile.CreatedAt)
        .Add("xp", static profile => profile.Xp)
        .Add("user.user_name", static profile => profile.UserName)
        .Add("user_name", static profile => profile.UserName);

    public static Profile? Find(Store store, string id) => store.First(Select + " WHERE p.id = ?1", Read, id);

    /// <summary>Those of them that there are, in one go.</summary>
    public static List<Profile> Among(Store store, IEnumerable<string> ids) =>
        store.All(Select + " WHERE p.id IN (SELECT value FROM json_each(?1))", Read, System.Text.Json.JsonSerializer.Serialize(ids));

    public static List<Profile> InApp(Store store, string app) => store.All(Select + " WHERE p.app = ?1 ORDER BY u.name_key, p.id", Read, app);

    public static Profile? Named(Store store, string app, string name) =>
        store.First(Select + " WHERE u.name_key = ?2 AND p.app = ?1", Read, app, Names.KeyOf(name));

    /// <summary>Those whose user name contains a text.</summary>
    public static List<Profile> Search(Store store, string app, string text) =>
        store.All(Select + " WHERE p.app = ?1 AND finds(?2, u.name_key) ORDER BY u.name_key", Read, app, text);

    public static List<Profile> OfUser(Store store, string user) => store.All(Select + " WHERE p.user_id = ?1 ORDER BY p.app", Read, user);

    /// <summary>Those whom a person follows or ignores, or who follow them; the latest first.</summary>
    public static List<Profile> Related(Store store, string profile, string relation) => relation == Relations.Followers
        ? store.All($"{Select} JOIN accounts_relations r ON r.profile_id = p.id WHERE r.target_id = ?1 AND r.kind = 'following' ORDER BY r.since DESC, p.id", Read, profile)
        : store.All($"{Select} JOIN accounts_relations r ON r.target_id = p.id WHERE r.profile_id = ?1 AND r.kind = ?2 ORDER BY r.since DESC, p.id", Read, profile, relation);

    /// <summary>The profile as it is sent to a person. Only their owner sees an address.</summary>
    public object SeenBy(string? reader, string? status = null, object? socialData = null)
    {
        var own = reader == Id;
        var (stars, ratings) = TraderRating.Of(this);
        return new
        {
            Id,
            CreatedAt,
            Coins,
            Gems,
            Xp,
            CollectionValueTotal = CardScore,
            CollectibleInstanceCount = CardCount,
            TraderRating = stars,
            TraderRatingCount = ratings,
            Tags = ProfileTags.Read(Tags),
            EmailOptIn = own ? EmailOptIn : null,
            OnlineStatusPreference = own ? StatusPreference : null,
            CustomizationInstance = Looks.SeenBy(reader),
            User = new { Id = UserId, UserName, AuthType, Email = own ? Email : null, EmailOn, Verified },
            Status = status,
            SocialData = socialData,
        };
    }

    static Profile Read(Row row) => new(
        row.Text(0), row.Text(1), row.Text(2), row.Time(3), row.Number(4), row.Number(5), row.Number(6), row.FlagOrNone(7), row.Text(8), row.Time(9),
        // whom another service vouches for, needs no address of their own to be somebody
        row.Text(10), row.TextOrNone(11), row.TextOrNone(12), row.Flag(13), row.Flag(14) || Accounts.AuthType.IsProvider(row.Text(10)),
        row.Number(15), row.Real(16), row.Text(17), row.Number(18), row.Number(19), Looks.Read(row, 20));
}
