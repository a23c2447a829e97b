using System.Collections.Concurrent;
using Velkor.Backend.Worlds.Atlas;
using Velkor.Backend.Worlds.Pellan;

namespace Velkor.Backend.Worlds;

/// <summary>The worlds of all editions; each is made when it is first asked for, and then kept.</summary>
public static class WorldCatalogue
{
    /// <summary>The app's editions, in its own order.</summary>
    public static readonly IReadOnlyList<string> Editions = ["pellan", "zorbick", "drumal", "frostel", "mivoro", "quonel", "sarvik", "tolmar", "zenquo", "halvue", "brimet"];

    static readonly ConcurrentDictionary<string, Lazy<World>> worlds = new();

    /// <param name="edition">The edition's name, in any case. One without a world of its own gets an invented one.</param>
    public static World Of(string edition)
    {
        string name = edition.ToLowerInvariant();
        return worlds.GetOrAdd(name, static name => new Lazy<World>(() => Create(name))).Value;
    }

    static World Create(string edition) => edition switch
    {
        "pellan" => PellanWorld.Create(),
        "zenquo" => AtlasWorld.Create(AtlasRecipes.Zenquo),
        _ => AtlasWorld.Create(AtlasRecipes.Invent(edition)),
    };
}
