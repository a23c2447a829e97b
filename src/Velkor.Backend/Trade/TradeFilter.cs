using System.Text.Json;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Trade;

/// <summary>Which of their trades somebody wants to see.</summary>
/// <param name="Until">What changes while they turn the pages moves nothing on those that come.</param>
internal sealed record TradeFilter(bool Sent, bool Received, IReadOnlyList<string> States, DateTimeOffset Until, int Start, int Size)
{
    const int UsualSize = 20, LargestSize = 200;

    public static TradeFilter Read(Call call)
    {
        var filter = call.Body.Part("filter_fields");
        var sides = filter.Parts("or", static side => (IsSent: side.TextOrNone("from_id") is not null, IsReceived: side.TextOrNone("to_id") is not null));
        var until = filter.Part("modified_at").Member("le");
        if (until is { } limit && (limit.ValueKind != JsonValueKind.Number || !limit.TryGetInt64(out _))) throw Refusal.WrongField("modified_at");
        // whole seconds, the last one included
        var latest = until is { } seconds ? Math.Clamp(seconds.GetInt64(), 0, DateTimeOffset.MaxValue.ToUnixTimeSeconds() - 1) * 1000 + 999 : DateTimeOffset.MaxValue.ToUnixTimeMilliseconds();
        var (start, size) = call.Body.PageOrAll(UsualSize, LargestSize);
        return new TradeFilter(
            sides.Count == 0 || sides.Any(static side => side.IsSent), sides.Count == 0 || sides.Any(static side => side.IsReceived),
            filter.TextsOrNone("trade_state") ?? TradeState.All, DateTimeOffset.FromUnixTimeMilliseconds(latest), start, size);
    }
}
