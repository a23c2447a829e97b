using System.Globalization;
using Velkor.Backend.Collection;
using Velkor.Backend.Collectors;
using Velkor.Backend.Economy;
using Velkor.Backend.Queries;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Trophies;

/// <summary>A trophy that somebody has earned.</summary>
internal sealed record TrophyInstance(string Id, string Profile, Trophy Trophy, DateTimeOffset CreatedAt)
{
    static readonly DateTimeOffset FirstSeason = new(2023, 3, 1, 0, 0, 0, TimeSpan.Zero);

    public static readonly Fields<TrophyInstance> Fields = new Fields<TrophyInstance>()
        .Add("profile_id", static instance => instance.Profile)
        .Add("trophy_definition_id", static instance => instance.Trophy.Id)
        .Add("trophy_definition.internal_name", static instance => instance.Trophy.Name)
        .Add("created_at", static instance => instance.CreatedAt);

    /// <summary>Gives somebody a trophy and the card that comes with it, unless they have it already.</summary>
    public static void Add(Store store, World world, string profile, string id, string reason, DateTimeOffset now)
    {
        var trophy = new TrophyInstance("", profile, world.Trophies.First(trophy => trophy.Id == id), now);
        if (store.Run("INSERT OR IGNORE INTO trophies_instances (profile_id, trophy_id, created_at) VALUES (?1, ?2, ?3)", profile, id, now) == 0) return;
        Track.Note(store, new Deed(profile, DeedKind.EarnedTrophy, [id], now));
        if (trophy.KeepsakeOf(world) is not { } keepsake) return;
        Ownership.Move(store, keepsake, null, profile, reason, now);
        Track.Note(store, new Deed(profile, DeedKind.GotCard, [keepsake.Id], now));
    }

    /// <summary>What somebody has earned, in that order.</summary>
    public static IEnumerable<TrophyInstance> Of(Store store, World world, string profile)
    {
        if (Collector.Find(profile) is { } collector) return CollectorTrophies.Of(store, world, collector);
        var earned = store.All(
            "SELECT id, trophy_id, created_at FROM trophies_instances WHERE profile_id = ?1 ORDER BY id",
            static row => (Id: TextOf(row.Number(0)), Trophy: row.Text(1), At: row.Time(2)), profile);
        return earned.Join(
            world.Trophies, static entry => entry.Trophy, static trophy => trophy.Id,
            (entry, trophy) => new TrophyInstance(entry.Id, profile, trophy, entry.At));
    }

    /// <summary>The card that comes with it, if there is one.</summary>
    public Card? KeepsakeOf(World world) => world.Keepsakes.ElementAtOrDefault(world.Trophies.Index().First(entry => entry.Item == Trophy).Index);

    /// <param name="language">That of whoever reads it.</param>
    public object ToRecord(string language) => new { Id, ProfileId = Profile, CreatedAt, TrophyDefinition = RecordOf(Trophy, language) };

    /// <inheritdoc cref="ToRecord"/>
    public static object RecordOf(Trophy trophy, string language)
    {
        var words = Texts.Of("Trophies", language);
        return new { trophy.Id, DisplayName = trophy.Name, trophy.Image, CreatedAt = FirstSeason, Text = words[$"{trophy.Name}/text"], Won = words[$"{trophy.Name}/won"] };
    }

    static string TextOf(long id) => id.ToString(CultureInfo.InvariantCulture);
}
