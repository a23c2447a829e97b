using Velkor.Backend.Storage;

namespace Velkor.Backend;

/// <summary>A mail that would have been sent. There is no mail server: people and tests read it from the outbox.</summary>
public sealed record Mail(DateTimeOffset At, string To, string Subject, string Text)
{
    internal static IReadOnlyList<Mail> ReadAll(Store store) => store.All(
        "SELECT sent_at, recipient, subject, text FROM core_mails ORDER BY id",
        static row => new Mail(row.Time(0), row.Text(1), row.Text(2), row.Text(3)));

    internal void Send(Store store) => store.Run(
        "INSERT INTO core_mails (sent_at, recipient, subject, text) VALUES (?1, ?2, ?3, ?4)", At.ToUnixTimeMilliseconds(), To, Subject, Text);
}
