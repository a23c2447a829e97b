namespace Velkor.Backend.Worlds;

/// <summary>A club, or whatever else the people of a world belong to: a house, a realm, a garden.</summary>
public sealed record Club(
    string Id, string Location, string Nickname, string Initials, League League, Emblem Emblem, uint Primary, uint Secondary, uint Accent)
{
    public string Name => Nickname.Length == 0 ? Location : $"{Location} {Nickname}";

    /// <summary>What people call it.</summary>
    public string ShortName => Nickname.Length == 0 ? Location : Nickname;

    /// <summary>The base name of its logo files; no other picture of any world begins with it.</summary>
    public string Image => Id;
}
