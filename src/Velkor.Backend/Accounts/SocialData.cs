using System.Text.Json;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Accounts;

/// <summary>Writes the record of a person's relations. Whom somebody ignores is told to nobody else.</summary>
internal static class SocialData
{
    static readonly string[] All = [Relations.Following, Relations.Followers, Relations.Ignored];

    public static bool MaySee(string relation, string profile, string? reader) => relation != Relations.Ignored || profile == reader;

    /// <summary>Adds the member "social_data" with the whole lists that were asked for.</summary>
    public static void WriteTo(Utf8JsonWriter json, Call call, Store store, string profile, IEnumerable<string> relations)
    {
        json.WriteStartObject("social_data");
        WriteTotals(json, store, profile);
        foreach (var relation in All.Intersect(relations).Where(relation => MaySee(relation, profile, call.ProfileOrNone)))
            WriteList(json, relation, Profile.Related(store, profile, relation), call.ProfileOrNone);
        json.WriteEndObject();
    }

    public static void WriteTotals(Utf8JsonWriter json, Store store, string profile)
    {
        json.WriteString("id", profile);
        json.WriteNumber("total_followers", Relations.CountFollowers(store, profile));
        json.WriteNumber("total_following", Relations.CountFollowing(store, profile));
    }

    /// <summary>A map from profile id to record, whose order is the list's.</summary>
    public static void WriteList(Utf8JsonWriter json, string relation, IEnumerable<Profile> profiles, string? reader)
    {
        json.WriteStartObject(relation);
        foreach (var profile in profiles)
        {
            json.WritePropertyName(profile.Id);
            profile.Write(json, reader);
        }
        json.WriteEndObject();
    }
}
