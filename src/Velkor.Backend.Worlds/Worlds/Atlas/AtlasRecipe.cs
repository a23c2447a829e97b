namespace Velkor.Backend.Worlds.Atlas;

/// <summary>The words and colours that an atlas of creatures is made from.</summary>
/// <param name="Code">Two letters that begin the ids of this edition.</param>
/// <param name="Places">The realms: name, emblem and three colours each.</param>
/// <param name="Epithets">First halves of the creatures' names, separated by spaces.</param>
internal sealed record AtlasRecipe(string Edition, string Code, string Name, IReadOnlyList<Realm> Places, string Epithets, int People);

internal sealed record Realm(string Name, string Initials, Emblem Emblem, uint Primary, uint Secondary, uint Accent);
