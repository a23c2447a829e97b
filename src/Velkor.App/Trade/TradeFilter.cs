using System.Text.Json;

namespace Velkor.Trade;

/// <summary>Which trades the person wants to see. It is remembered.</summary>
public sealed record TradeFilter(bool Pending, bool Accepted, bool Inactive, bool Sent, bool Received)
{
    static readonly PersonalPrefRecord<string> kept = new("trade_filter_settings", "");
    static readonly string[] states = ["Trades/PENDING", "Trades/ACCEPTED", "Trades/INACTIVE"], sides = ["Trades/PENDING_SENT", "Trades/PENDING_RECEIVED"];

    public static TradeFilter Everything => new(true, true, true, true, true);

    /// <summary>What was chosen last, if that can be read.</summary>
    public static TradeFilter Load()
    {
        try
        {
            return kept.p_Value is { Length: > 0 } text ? Of(JsonSerializer.Deserialize<List<List<bool>>>(text), Everything) : Everything;
        }
        catch (JsonException)
        {
            return Everything;
        }
    }

    public void Save() => kept.p_Value = JsonSerializer.Serialize(Toggles);

    public bool HasAllStates => Pending && Accepted && Inactive;
    public bool IsEverything => this == Everything;

    /// <summary>Names the chosen states.</summary>
    public string Title => string.Join(", ", states.Where((_, index) => Toggles[0][index]).Select(static term => I2Loc.Get(term)));

    /// <summary>As the backend calls them.</summary>
    public List<string> StateNames => [.. Pending ? ["pending"] : (string[])[], .. Accepted ? ["accepted"] : (string[])[], .. Inactive ? ["canceled", "declined", "voided", "expired"] : (string[])[]];

    List<List<bool>> Toggles => [[Pending, Accepted, Inactive], [Sent, Received]];

    public ToggleGroupListPopupData ToPopup() => new(
        [I2Loc.Get("Trades/TRADE_STATUS"), I2Loc.Get("Common/Filter")], Toggles, true, false, [[.. states.Select(static term => I2Loc.Get(term))], [.. sides.Select(static term => I2Loc.Get(term))]]);

    public TradeFilter With(ToggleGroupListPopupData chosen) => Of([.. chosen.ActiveStates], this);

    // with neither direction there would never be anything: the old one stays
    static TradeFilter Of(List<List<bool>>? toggles, TradeFilter before) => toggles is not [[var pending, var accepted, var inactive], [var sent, var received]] ? Everything
        : sent || received ? new(pending, accepted, inactive, sent, received)
        : new(pending, accepted, inactive, before.Sent, before.Received);
}
