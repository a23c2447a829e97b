namespace Velkor.Backend.Storage;

/// <param name="Profile">Whom it is for; everybody when there is none.</param>
/// <param name="Knower">The one of their devices that knows already. Then it is only for those that have said which they are.</param>
internal sealed record LiveEvent(string? Profile, byte[] Message, string? Knower = null);
