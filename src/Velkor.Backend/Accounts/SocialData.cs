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

    public static object Of(
        Store store, string profile, string? reader, Dictionary<string, IReadOnlyList<Profile>> lists, int? count = null) => new
        {
            Id = profile,
            TotalFollowers = Relations.CountFollowers(store, profile),
            TotalFollowing = Relations.CountFollowing(store, profile),
            Following = ById(lists.GetValueOrDefault(Relations.Following), reader),
            Followers = ById(lists.GetValueOrDefault(Relations.Followers), reader),
            Ignored = ById(lists.GetValueOrDefault(Relations.Ignored), reader),
            Count = count,
        };

    // A map whose order is the list's.
    static OrderedDictionary<string, object>? ById(IReadOnlyList<Profile>? profiles, string? reader) =>
        profiles is null ? null : new(profiles.Select(profile => KeyValuePair.Create(profile.Id, profile.SeenBy(reader))));
}
