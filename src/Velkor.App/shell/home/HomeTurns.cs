namespace Velkor.Home;

/// <summary>How often people are asked something that they did not ask for.</summary>
static class HomeTurns
{
    static readonly TimeSpan pause = TimeSpan.FromMinutes(3);

    /// <summary>In seconds of the clock.</summary>
    static readonly PlayerPrefRecord<string> askedAt = new("home_asked_at", "");

    static DateTimeOffset Now => AppRun.Current.Clock.GetUtcNow();

    public static void Note() => askedAt.p_Value = Now.ToString("O", System.Globalization.CultureInfo.InvariantCulture);

    /// <summary>Whether there is room for one more question today: what belongs to the first evening comes at once and does not ask.</summary>
    public static bool MayAsk =>
        !DateTimeOffset.TryParse(askedAt.p_Value, System.Globalization.CultureInfo.InvariantCulture, out var last) || (Now - last >= pause && Now.UtcDateTime.Date != last.UtcDateTime.Date);
}
