using Velkor.Backend.Collectors;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Accounts;

/// <summary>What others see of a person's presence: what their last sign of life says, unless they wish otherwise.</summary>
internal static class OnlineStatus
{
    public const string Online = "online";

    const string Away = "away";
    const string Offline = "offline";

    // Apps that are open report every five minutes.
    static readonly TimeSpan OnlineFor = TimeSpan.FromMinutes(6);
    static readonly TimeSpan AwayFor = TimeSpan.FromMinutes(30);

    public static bool IsPreference(string text) => text is "normal" or "away_always" or "offline_always" or "friends_only";

    public static string Of(Store store, Profile profile, string? reader, DateTimeOffset now)
    {
        var activeAt = Collector.Find(profile.Id)?.IsOnline(now) == true ? now : profile.ActiveAt;
        var seen = (now - activeAt) switch
        {
            var since when since < OnlineFor => Online,
            var since when since < AwayFor => Away,
            _ => Offline,
        };
        return profile.StatusPreference switch
        {
            "offline_always" => Offline,
            "away_always" when seen == Online => Away,
            "friends_only" when reader != profile.Id && (reader is null || !Relations.Exists(store, profile.Id, Relations.Following, reader)) => Offline,
            _ => seen,
        };
    }
}
