namespace Velkor.Backend.Requests;

/// <summary>How long a sign-in counts. Changes hold at once, also for tokens that are already out.</summary>
internal sealed class TokenLifetimes
{
    public TimeSpan Access { get; set; } = TimeSpan.FromHours(1);

    /// <summary>Guests lose their collection when this ends, so it never does: one start with a wrong clock would be enough.</summary>
    public TimeSpan Refresh { get; set; } = TimeSpan.MaxValue;
}
