namespace Velkor.Backend.Worlds;

/// <summary>A sealed pack: so many cards drawn from one wave.</summary>
public sealed record Pack(string Id, string Name, Wave Wave, int CardCount, Tier Tier)
{
    /// <summary>The base name of its picture files.</summary>
    public string Image => Id;
}

/// <summary>How good a pack is, and how its wrapper shines.</summary>
public enum Tier
{
    Standard, Premium, Grand,
}
