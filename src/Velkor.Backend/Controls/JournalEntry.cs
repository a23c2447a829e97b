namespace Velkor.Backend.Controls;

/// <summary>One request as the backend received and answered it.</summary>
/// <param name="Body">The body's text; empty on routes that carry passwords or tokens, and when it is very long.</param>
/// <param name="Code">The error number in the answer, 0 when it was clean.</param>
/// <param name="Message">The error's words, for people who read logs.</param>
public sealed record JournalEntry(
    long Number,
    DateTimeOffset At,
    string Route,
    string Method,
    IReadOnlyDictionary<string, string> Headers,
    string Body,
    string? Profile,
    int Status,
    int Code,
    string Message);
