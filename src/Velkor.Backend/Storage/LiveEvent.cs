namespace Velkor.Backend.Storage;

/// <param name="Profile">Whom it is for; everybody when there is none.</param>
internal sealed record LiveEvent(string? Profile, byte[] Message);
