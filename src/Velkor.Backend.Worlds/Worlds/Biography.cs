namespace Velkor.Backend.Worlds;

/// <summary>Two or three sentences about someone, in the languages of the app.</summary>
/// <param name="WeightClass">How heavy someone is, in a world where that is worth telling.</param>
public sealed record Biography(string English, string German, string Spanish, string? WeightClass = null);
