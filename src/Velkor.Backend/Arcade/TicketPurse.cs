using Velkor.Backend.Economy;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Arcade;

/// <summary>Somebody's tickets. One comes every three hours as long as there are fewer than five; what they get otherwise may lie above.</summary>
/// <param name="Since">When the last one came by itself, or the purse ceased to be full.</param>
internal readonly record struct TicketPurse(int Tickets, DateTimeOffset? Since)
{
    public const int Size = 5;

    public static readonly TimeSpan Interval = TimeSpan.FromHours(3);

    public bool IsFull => Tickets >= Size;

    public static TicketPurse Of(Store store, string profile) => store.First(
        "SELECT p.tickets, d.since FROM accounts_profiles p LEFT JOIN arcade_drips d ON d.profile_id = p.id WHERE p.id = ?1",
        static row => new TicketPurse((int)row.Number(0), row.TimeOrNone(1)), profile);

    /// <summary>What it will be once the tickets have come that are due. The first look finds it full.</summary>
    public TicketPurse At(DateTimeOffset now)
    {
        // a clock that was ahead holds nothing back
        if (Since is not { } since || since > now) return new TicketPurse(Since is null ? Math.Max(Tickets, Size) : Tickets, now);
        var come = (int)Math.Min(Math.Max(0, Size - Tickets), (now - since) / Interval);
        return new TicketPurse(Tickets + come, since + (come * Interval));
    }

    /// <summary>Lets come what is due.</summary>
    public static TicketPurse Fill(Store store, string profile, DateTimeOffset now)
    {
        var before = Of(store, profile);
        var filled = before.At(now);
        if (filled == before) return before;
        Wallet.Change(store, profile, Wallet.Tickets, filled.Tickets - before.Tickets, "time", now);
        filled.Keep(store, profile);
        return filled;
    }

    /// <summary>Takes what a play costs. The time until the next ticket begins when the purse ceases to be full.</summary>
    public TicketPurse Spend(Store store, string profile, int cost, string reason, DateTimeOffset now)
    {
        Wallet.Change(store, profile, Wallet.Tickets, -cost, reason, now);
        var left = new TicketPurse(Tickets - cost, IsFull ? now : Since);
        left.Keep(store, profile);
        return left;
    }

    void Keep(Store store, string profile) => store.Run("INSERT INTO arcade_drips VALUES (?1, ?2) ON CONFLICT DO UPDATE SET since = ?2", profile, Since!.Value);

    /// <summary>What lies above the purse's size was earned, and is told apart.</summary>
    public object ToRecord() => new { Max = Size, Number = Math.Min(Tickets, Size), ArcadeEnergy = Math.Max(0, Tickets - Size), NextUpdateTs = IsFull ? null : Since + Interval };
}
