using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Economy;

internal static class Wallet
{
    public const string Coins = "coins";
    public const string Gems = "gems";
    public const string Experience = "xp";
    public const string Tickets = "tickets";

    /// <summary>Gives a person an amount, or takes it when it is negative. Whoever has less is refused.</summary>
    public static void Change(Store store, string profile, string currency, int amount, string reason, DateTimeOffset now)
    {
        if (amount == 0) return;
        var changed = store.Run(
            currency switch
            {
                Coins => "UPDATE accounts_profiles SET coins = coins + ?2 WHERE id = ?1 AND coins + ?2 >= 0",
                Gems => "UPDATE accounts_profiles SET gems = gems + ?2 WHERE id = ?1 AND gems + ?2 >= 0",
                Experience => "UPDATE accounts_profiles SET xp = xp + ?2 WHERE id = ?1 AND xp + ?2 >= 0",
                Tickets => "UPDATE accounts_profiles SET tickets = tickets + ?2 WHERE id = ?1 AND tickets + ?2 >= 0",
                _ => throw new ArgumentException($"There is no currency {currency}", nameof(currency)),
            },
            profile, amount);
        if (changed == 0) throw new Refusal(ErrorCode.Currency, $"There are not enough {currency}", currency);
        Ledger.Add(store, profile, currency, amount, reason, now);
    }
}
