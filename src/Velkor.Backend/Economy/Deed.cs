namespace Velkor.Backend.Economy;

/// <summary>Something that a person did.</summary>
/// <param name="Kind">One of the names below.</param>
/// <param name="Subjects">The ids of what was done it with, one for each time.</param>
internal sealed record Deed(string Profile, string Kind, IReadOnlyList<string> Subjects, DateTimeOffset At)
{
    public const string GotCard = "collectible";
    public const string OpenedPack = "pack_open";
    public const string BoughtPack = "pack_purchase";
    public const string BoughtProduct = "product";
}
