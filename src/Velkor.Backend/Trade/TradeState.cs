namespace Velkor.Backend.Trade;

/// <summary>What has become of an offer, as clients name it.</summary>
internal static class TradeState
{
    public const string Pending = "pending";
    public const string Accepted = "accepted";
    public const string Cancelled = "canceled";
    public const string Declined = "declined";

    /// <summary>Its cards are no longer where they were.</summary>
    public const string Voided = "voided";
    public const string Expired = "expired";

    public static readonly IReadOnlyList<string> All = [Pending, Accepted, Cancelled, Declined, Voided, Expired];
}
