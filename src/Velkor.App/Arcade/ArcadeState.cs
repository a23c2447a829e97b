using Velkor.Redemption;

namespace Velkor.Arcade;

/// <summary>What lies in the arcade, and what somebody has to play with.</summary>
public sealed record ArcadeState(ArcadeFindResponse Found, TicketWalletResponse Wallet)
{
    public string Id => Found.ArcadeInstance!.Id;
    public DateTime ExpiresAt => Found.ArcadeInstance!.ExpiresAt;
    public IReadOnlyList<PrizeData> Prizes => Found.ArcadeInstance!.Prizes ?? [];

    public int MaxTickets => Wallet.Tickets?.Max ?? 0;
    public int NumberTickets => Wallet.Tickets?.Number ?? 0;
    public int EarnedTickets => Wallet.Tickets?.ArcadeEnergy ?? 0;
    public bool TicketsFull => NumberTickets >= MaxTickets;

    public bool IsWheelEmpty => Prizes.All(static prize => prize.Claimed);
    public bool CanPlay => NumberTickets + EarnedTickets >= PlayCost;
    public bool HasFilms => Found.AdsWatched < Found.MaxAdsPerDay;

    int Claimed => Prizes.Count(static prize => prize.Claimed);
    IReadOnlyList<int> Costs => [.. (Found.ArcadeInstance!.ArcadeDefinition?.PlayCost ?? []).Select(static cost => cost.Tickets)];

    /// <summary>In tickets. What comes after all that has a price is free.</summary>
    public int PlayCost => Costs.ElementAtOrDefault(Claimed);

    /// <summary>How often somebody can play with what has come by itself. What they have earned counts for nothing here: it waits for them.</summary>
    public int PlaysAvailable
    {
        get
        {
            var left = NumberTickets;
            return Costs.Skip(Claimed).TakeWhile(cost => left > 0 && (left -= cost) >= 0).Count();
        }
    }

    /// <summary>When there will be enough tickets; none when there are, or when these prizes will have gone by then.</summary>
    public DateTime? NextPlayTime
    {
        get
        {
            if (CanPlay || IsWheelEmpty || Wallet is not { Tickets: { } tickets, ArcadeConfig: { } config }) return null;
            var missing = PlayCost - NumberTickets - EarnedTickets;
            var further = config.DripAmount < 1 ? 0 : (missing - 1) / config.DripAmount;
            var time = tickets.NextUpdateTs.AddSeconds((double)further * config.DripInterval);
            return time <= ExpiresAt ? time : null;
        }
    }

    public Redeemable RewardOf(int place) => new(Prizes[place].Redeemable, Found.PacksMap);

    /// <summary>What is left after a play.</summary>
    public ArcadeState After(ArcadePlayResponse play) => new(
        Found with { ArcadeInstance = play.ArcadeInstance ?? Found.ArcadeInstance }, Wallet with { Tickets = play.Tickets ?? Wallet.Tickets });

    /// <summary>What somebody sees of it who doesn't know yet that they have won tickets.</summary>
    public ArcadeState Without(int tickets)
    {
        if (tickets == 0 || Wallet.Tickets is not { } purse) return this;
        var left = NumberTickets + EarnedTickets - tickets;
        return this with { Wallet = Wallet with { Tickets = purse with { Number = Math.Min(left, MaxTickets), ArcadeEnergy = Math.Max(0, left - MaxTickets) } } };
    }
}
