using Velkor.Backend.Storage;

namespace Velkor.Backend;

/// <summary>A mail that would have been sent. There is no mail server: people and tests read it from the outbox.</summary>
public sealed record SentEmail(DateTimeOffset At, string To, string Subject, string Text)
{
    const string Select = "SELECT sent_at, recipient, subject, text FROM core_mails";

    internal static IReadOnlyList<SentEmail> ReadAll(Store store) => store.All(Select + " ORDER BY id", Read);

    internal static SentEmail? LatestTo(Store store, string? recipient) =>
        store.First(Select + " WHERE recipient = ?1 ORDER BY id DESC LIMIT 1", Read, recipient);

    internal void Send(Store store) => store.Run(
        "INSERT INTO core_mails (sent_at, recipient, subject, text) VALUES (?1, ?2, ?3, ?4)", At, To, Subject, Text);

    static SentEmail Read(Row row) => new(row.Time(0), row.Text(1), row.Text(2), row.Text(3));
}
