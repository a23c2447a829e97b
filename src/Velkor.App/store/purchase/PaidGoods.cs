namespace Velkor.Stores;

/// <summary>Something that is bought with play money, in the store or elsewhere.</summary>
/// <param name="Code">By which the payment service knows it.</param>
/// <param name="Picture">The address of what stands on the receipt.</param>
public sealed record PaidGoods(string Code, string Name, string? Picture = null);
