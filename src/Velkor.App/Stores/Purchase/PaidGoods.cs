namespace Velkor.Stores;

/// <summary>Something that is bought with play money, in the store or elsewhere.</summary>
/// <param name="Code">By which the payment service knows it.</param>
/// <param name="Picture">The address of what stands on the receipt.</param>
/// <param name="Count">Counts the purchase among others of its kind.</param>
/// <param name="Purpose">Tells apart what has the same code, such as the season of a pass: it is kept with the payment, however late that is delivered.</param>
public sealed record PaidGoods(string Code, string Name, string? Picture = null, string Purpose = "", Action<AnalyticsManager, IapPrice>? Count = null);
