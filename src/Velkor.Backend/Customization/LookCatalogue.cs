using System.Collections.Concurrent;
using System.Collections.Frozen;
using Velkor.Backend.Requests;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Customization;

/// <summary>All faces and titles of an edition.</summary>
internal sealed class LookCatalogue
{
    const int FreeFaces = 12, FreeWords = 3;

    static readonly ConcurrentDictionary<string, LookCatalogue> known = [];

    readonly FrozenDictionary<string, Look> looks;

    LookCatalogue(World world)
    {
        FreePortraits = [.. world.Avatars.Where(static avatar => avatar.Person is not null).Take(FreeFaces).Select(static avatar => new Look(avatar.Id, Look.Avatar, avatar.Name, true))];
        var free = FreePortraits.Select(static look => look.Id).ToHashSet();
        All =
        [
            .. FreePortraits,
            .. world.Avatars.Where(avatar => !free.Contains(avatar.Id)).Select(static avatar => new Look(avatar.Id, Look.Avatar, avatar.Name, avatar.Person is null)),
            .. WordsOf("first/", Look.Title1),
            .. WordsOf("second/", Look.Title2),
        ];
        Faces = [.. All.Where(static look => look.Kind == Look.Avatar)];
        looks = All.ToFrozenDictionary(static look => look.Id);
    }

    public IReadOnlyList<Look> All { get; }
    public IReadOnlyList<Look> Faces { get; }

    /// <summary>Portraits that everybody has: one of them is somebody's face until they choose.</summary>
    public IReadOnlyList<Look> FreePortraits { get; }

    public static LookCatalogue Of(World world) => known.GetOrAdd(world.Edition, static (_, world) => new LookCatalogue(world), world);

    public Look? Find(string id) => looks.GetValueOrDefault(id);

    /// <summary>The id of a word, such as "early" or "rookie".</summary>
    public static string IdOf(string word) => "title-" + word;

    static IEnumerable<Look> WordsOf(string slot, string kind) => Texts.Of("Titles", Languages.English).Keys.Where(key => key.StartsWith(slot, StringComparison.Ordinal))
        .Select((key, index) => new Look(IdOf(key[slot.Length..]), kind, key, index < FreeWords));
}
