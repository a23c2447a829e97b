namespace Velkor.Backend.Worlds;

/// <summary>A cup that people win and show on their profile.</summary>
public sealed record Trophy(string Id, string Name, Tier Tier)
{
    /// <summary>The base name of its picture files.</summary>
    public string Image => Id;
}
