using Velkor.Backend.Collectors;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Customization;

/// <summary>The face and the two words that somebody shows. They are read with the profile, so that no list asks for each of its people.</summary>
/// <param name="Won">What they have won, as "kind id" with commas between.</param>
internal sealed record Looks(string Profile, string App, string? Avatar, string? Title1, string? Title2, string? Won)
{
    /// <summary>For a query of profiles that are called "p".</summary>
    public const string Columns =
        "p.id, p.app, looks.avatar, looks.title1, looks.title2, (SELECT group_concat(kind || ' ' || id) FROM economy_unlocks WHERE profile_id = p.id)";

    public const string Join = "LEFT JOIN customization_choices looks ON looks.profile_id = p.id";

    public static Looks Read(Row row, int first)
    {
        var read = new Looks(row.Text(first), row.Text(first + 1), row.TextOrNone(first + 2), row.TextOrNone(first + 3), row.TextOrNone(first + 4), row.TextOrNone(first + 5));
        return Collector.Find(read.Profile) is { } collector ? CollectorLooks.Of(collector, read) : read with { Avatar = read.Avatar ?? read.FirstAvatar };
    }

    /// <summary>Only their owner learns what somebody has won.</summary>
    public object SeenBy(string? reader) => new
    {
        Id = Profile,
        ProfileId = Profile,
        Avatar,
        // the colour of the face's club is that of the person's page
        AffiliationId = WorldCatalogue.Of(App).Avatars.FirstOrDefault(avatar => avatar.Id == Avatar)?.Club.Id,
        UserTitle1 = Title1,
        UserTitle2 = Title2,
        AvatarUnlocked = WonOf(Look.Avatar, reader),
        UserTitle1Unlocked = WonOf(Look.Title1, reader),
        UserTitle2Unlocked = WonOf(Look.Title2, reader),
    };

    public bool Has(Look look) => look.IsFree || (Won ?? "").Split(',').Contains($"{look.Kind} {look.Id}");

    /// <summary>Shows something else. Without a word a place for one stays empty.</summary>
    public Looks With(string kind, string id)
    {
        if (id.Length == 0 && kind is Look.Title1 or Look.Title2) return kind == Look.Title1 ? this with { Title1 = null } : this with { Title2 = null };
        var look = LookCatalogue.Of(WorldCatalogue.Of(App)).Find(id);
        if (look is null || look.Kind != kind) throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such face or title", id);
        if (!Has(look)) throw new Refusal(ErrorCode.Forbidden, "You have not won this yet", "locked");
        return kind switch
        {
            Look.Avatar => this with { Avatar = id },
            Look.Title1 => this with { Title1 = id },
            _ => this with { Title2 = id },
        };
    }

    public void Keep(Store store) => store.Run("INSERT OR REPLACE INTO customization_choices VALUES (?1, ?2, ?3, ?4)", Profile, Avatar, Title1, Title2);

    string[]? WonOf(string kind, string? reader) => reader != Profile ? null
        : [.. (Won ?? "").Split(',').Where(entry => entry.StartsWith(kind + " ", StringComparison.Ordinal)).Select(entry => entry[(kind.Length + 1)..])];

    /// <summary>Whose face somebody has until they choose one: always the same.</summary>
    string FirstAvatar
    {
        get
        {
            var faces = LookCatalogue.Of(WorldCatalogue.Of(App)).FreePortraits;
            return faces[(int)(Profile.Aggregate(17u, static (sum, sign) => (sum * 31) + sign) % (uint)faces.Count)].Id;
        }
    }
}
