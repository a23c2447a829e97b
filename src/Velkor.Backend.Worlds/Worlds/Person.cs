namespace Velkor.Backend.Worlds;

/// <summary>Someone, or something, that cards are made of.</summary>
public sealed record Person(
    string Id, string GivenName, string FamilyName, Club Club, Position Position, int Number, Kind Kind, Origin Origin, string Hometown, int BirthYear, int DebutYear, bool LeftHanded)
{
    public string Name => FamilyName.Length == 0 ? GivenName : $"{GivenName} {FamilyName}";
}

/// <summary>What a person is, which decides how they are drawn.</summary>
public enum Kind
{
    Woman, Man, Moth, Blossom, Medusa,
}

/// <summary>Where a person's family comes from: it chooses the names, and the range of looks.</summary>
public enum Origin
{
    Nordic, Alpine, Celtic, Iberian, Andean, Caribbean, WestAfrican, EastAfrican, Levantine, Indian, Japanese, Korean, Slavic, Polynesian, Nowhere,
}
