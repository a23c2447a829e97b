using System.Globalization;
using System.Text.RegularExpressions;

namespace Velkor;

/// <summary>How the older backends say that the clock of this device is wrong.</summary>
public static partial class NetworkUtility
{
    const int MostSecondsAhead = 120;

    static bool SaysThatClockIsWrong(string answer) => answer.Contains("Check your time.", StringComparison.Ordinal) || IsTimestampInvalid(answer);

    /// <summary>Whether an answer holds exactly one time of the server, and the clock of this device is more than two minutes behind it.</summary>
    internal static bool IsTimestampInvalid(string json)
    {
        var found = Timestamp().Matches(json);
        if (found.Count != 1) return false;
        var digits = found[0].Groups["timestamp"].Value;
        var time = long.Parse(digits, CultureInfo.InvariantCulture);
        var now = AppRun.Current.Clock.GetUtcNow();
        return digits.Length > 12 ? time - now.ToUnixTimeMilliseconds() > MostSecondsAhead * 1000 : time - now.ToUnixTimeSeconds() > MostSecondsAhead;
    }

    [GeneratedRegex("""
        "timestamp"[ \n]*:[ \n]*(?<timestamp>(\d{13}|\d{10}))[, \n}\]]
        """, RegexOptions.ExplicitCapture)]
    private static partial Regex Timestamp();
}
