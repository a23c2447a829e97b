using System.Globalization;
using Velkor.Redemption;

namespace Velkor.Home;

/// <summary>How often people are asked something that they did not ask for.</summary>
static class HomeTurns
{
    static readonly TimeSpan pause = TimeSpan.FromMinutes(3);
    static readonly PersonalPrefRecord<string> askedAt = new("home_asked_at", "");

    static readonly RunSlot<HashSet<object>> held = new();

    /// <summary>
    /// Whether somebody can be asked now: not in front of a dark window, nor while something else is asked or celebrated, nor when an answer has led
    /// elsewhere.
    /// </summary>
    public static bool IsQuiet => held.Value is not { Count: > 0 } && NavigationManager.Instance is { Navigating: false } && PopupManager.Instance?.IsShowing != true
        && RedemptionCelebrationManager.Instance is not { IsPlaying: true };

    /// <summary>Until its end nobody is asked anything: a person is led somewhere, one step after the other.</summary>
    public static async Task<T> HoldWhile<T>(Func<Task<T>> lead)
    {
        var all = held.Get(static () => []);
        all.Add(lead);
        try
        {
            return await lead();
        }
        finally
        {
            all.Remove(lead);
        }
    }

    public static void Note() => askedAt.p_Value = DateTimeUtility.UtcNow.ToString("O", CultureInfo.InvariantCulture);

    /// <summary>Whether there is room for one more question today: what belongs to the first evening comes at once and does not ask.</summary>
    public static bool MayAsk =>
        !DateTime.TryParse(askedAt.p_Value, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var last)
        || ((DateTimeUtility.UtcNow - last).Duration() >= pause && DateTimeUtility.UtcNow.Date != last.Date);
}
