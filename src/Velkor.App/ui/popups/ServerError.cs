using System.Globalization;
using System.Text.RegularExpressions;

namespace Velkor;

/// <summary>What a failed request means, and the words for the log.</summary>
public readonly record struct ServerError(ServerErrorType Type, string LogText)
{
    const int MaintenanceCode = 10007;
    const string TooLate = "This request was received too long after its create and could have been tampered with";
    const int MostSecondsAhead = 120;

    public static readonly ServerError Unknown = new(ServerErrorType.GENERAL_ERROR, "Unknown error");

    // apart, so that it is only built when a request was refused
    static class Timestamps
    {
        public static readonly Regex Pattern = new(@"""timestamp""[ \n]*:[ \n]*(?<timestamp>(\d{13}|\d{10}))[, \n}\]]", RegexOptions.ExplicitCapture);
    }

    /// <summary>By what the backend says of its own error.</summary>
    public static ServerError OfBackend(int qurelCode, string? customMessage, string? reason)
    {
        var text = $"{customMessage} - {reason}";
        if (qurelCode == MaintenanceCode) return new(ServerErrorType.UNDER_MAINTENANCE, "Under maintenance // " + text);
        return customMessage == TooLate ? new(ServerErrorType.CLOCK_ERROR, "Clock error // " + text) : new(ServerErrorType.GENERAL_ERROR, text);
    }

    /// <summary>By how the request went, when no backend has said anything that can be read.</summary>
    /// <param name="isVorsane">The current backend tells maintenance and wrong clocks itself; the older ones have only the status.</param>
    public static ServerError OfTransport(string error, string? body, long status, bool isVorsane)
    {
        if (string.IsNullOrEmpty(body) && status == 0) return new(ServerErrorType.NO_INTERNET, "Can't connect - " + error);
        if (!isVorsane && status == 401) return new(ServerErrorType.UNDER_MAINTENANCE, $"{status} - Under maintenance // {error}");
        if (!isVorsane && status == 403 && !string.IsNullOrEmpty(body) && (body.Contains("Check your time.", StringComparison.Ordinal) || IsTimestampInvalid(body)))
            return new(ServerErrorType.CLOCK_ERROR, $"{status} - Clock error // {error}");
        return new(ServerErrorType.GENERAL_ERROR, $"{status} - {error} // {body}");
    }

    /// <summary>Whether an answer holds exactly one time of the server, and the clock of this device is more than two minutes behind it.</summary>
    public static bool IsTimestampInvalid(string json)
    {
        var found = Timestamps.Pattern.Matches(json);
        if (found.Count != 1) return false;
        var digits = found[0].Groups["timestamp"].Value;
        var time = long.Parse(digits, CultureInfo.InvariantCulture);
        var now = AppRun.Current.Clock.GetUtcNow();
        return digits.Length > 12 ? time - now.ToUnixTimeMilliseconds() > MostSecondsAhead * 1000 : time - now.ToUnixTimeSeconds() > MostSecondsAhead;
    }
}
