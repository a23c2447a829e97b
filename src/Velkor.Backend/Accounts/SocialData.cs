using Velkor.Backend.Storage;

namespace Velkor.Backend.Accounts;

/// <summary>The record of a person's relations. Whom somebody ignores is told to nobody else.</summary>
internal static class SocialData
{
    static readonly string[] All = [Relations.Following, Relations.Followers, Relations.Ignored];

    public static IEnumerable<string> Visible(IEnumerable<string> relations, string profile, string? reader) =>
        All.Intersect(relations).Where(relation => relation != Relations.Ignored || profile == reader);

    /// <summary>The whole lists that were asked for.</summary>
    public static object Of(Store store, string profile, string? reader, IEnumerable<string> relations) => Of(
        store, profile, reader,
        Visible(relations, profile, reader).ToDictionary(relation => relation, IReadOnlyList<Profile> (relation) => Profile.Related(store, profile, relation)));

    /// <param name="now">Tells who is there at the moment.</param>
    public static object Of(
        Store store, string profile, string? reader, Dictionary<string, IReadOnlyList<Profile>> lists, int? count = null, DateTimeOffset? now = null)
    {
        return new
        {
            Id = profile,
            TotalFollowers = Relations.CountFollowers(store, profile),
            TotalFollowing = Relations.CountFollowing(store, profile),
            Following = ById(Relations.Following),
            Followers = ById(Relations.Followers),
            Ignored = ById(Relations.Ignored),
            Count = count,
        };

        // A map whose order is the list's.
        OrderedDictionary<string, object>? ById(string relation) => lists.GetValueOrDefault(relation) is { } profiles
            ? new(profiles.Select(person => KeyValuePair.Create(person.Id, person.SeenBy(reader, now is { } at ? OnlineStatus.Of(store, person, reader, at) : null))))
            : null;
    }
}
