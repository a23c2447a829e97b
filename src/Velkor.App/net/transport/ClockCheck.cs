using System.Globalization;
using System.Text.RegularExpressions;

namespace Velkor;

/// <summary>Tells whether an older backend has refused a request because this device's clock is wrong.</summary>
static class ClockCheck
{
    const int MostSecondsAhead = 120;

    // apart, so that it is only built when a request was refused
    static class Timestamps
    {
        public static readonly Regex Pattern = new(
            @"""timestamp""[ \n]*:[ \n]*(?<timestamp>(\d{13}|\d{10}))[, \n}\]]", RegexOptions.ExplicitCapture);
    }

    public static bool IsComplaint(string body) => body.Contains("Check your time.", StringComparison.Ordinal) || IsTimestampInvalid(body);

    /// <summary>
    /// Whether an answer holds exactly one time of the server, and the clock of this device is more than two minutes behind it.
    /// </summary>
    public static bool IsTimestampInvalid(string json)
    {
        var found = Timestamps.Pattern.Matches(json);
        if (found.Count != 1) return false;
        var digits = found[0].Groups["timestamp"].Value;
        var time = long.Parse(digits, CultureInfo.InvariantCulture);
        var now = AppRun.Current.Clock.GetUtcNow();
        return digits.Length > 12
            ? time - now.ToUnixTimeMilliseconds() > MostSecondsAhead * 1000
            : time - now.ToUnixTimeSeconds() > MostSecondsAhead;
    }
}
