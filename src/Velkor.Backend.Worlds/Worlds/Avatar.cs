namespace Velkor.Backend.Worlds;

/// <summary>A picture that people choose for their profile: a person, or the crest of a club.</summary>
public sealed record Avatar(string Id, string Name, Person? Person, Club Club)
{
    /// <summary>The base name of its picture files.</summary>
    public string Image => Id;
}
