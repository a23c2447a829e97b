namespace Velkor.Backend.Worlds;

/// <summary>Two or three sentences about someone, in the languages of the app.</summary>
public sealed record Biography(string English, string German, string Spanish);
