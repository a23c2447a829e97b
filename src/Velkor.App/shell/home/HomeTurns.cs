using System.Globalization;

namespace Velkor.Home;

/// <summary>How often people are asked something that they did not ask for.</summary>
static class HomeTurns
{
    static readonly TimeSpan pause = TimeSpan.FromMinutes(3);
    static readonly PlayerPrefRecord<string> askedAt = new("home_asked_at", "");

    public static void Note() => askedAt.p_Value = DateTimeUtility.UtcNow.ToString("O", CultureInfo.InvariantCulture);

    /// <summary>Whether there is room for one more question today: what belongs to the first evening comes at once and does not ask.</summary>
    public static bool MayAsk =>
        !DateTime.TryParse(askedAt.p_Value, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var last)
        || ((DateTimeUtility.UtcNow - last).Duration() >= pause && DateTimeUtility.UtcNow.Date != last.Date);
}
