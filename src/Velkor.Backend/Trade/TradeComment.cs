using Velkor.Backend.Collectors;

namespace Velkor.Backend.Trade;

/// <param name="Comment">As a person has written it.</param>
/// <param name="Said">What a collector has said instead.</param>
internal sealed record TradeComment(string Commenter, string Comment, DateTimeOffset CreatedAt, Saying? Said = null)
{
    public object ToRecord(string language) => new { Commenter, Comment = Said?.In(language) ?? Comment, CreatedAt, ModifiedAt = CreatedAt, Flagged = false };
}
