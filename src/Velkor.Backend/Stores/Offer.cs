using Velkor.Backend.Economy;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Stores;

/// <summary>Something that can be bought, and what it brings.</summary>
/// <param name="Most">How often a person can buy it in a week; 0 is without limit.</param>
/// <param name="Label">What it is called beside the other offers of its product.</param>
internal sealed record Offer(string Id, Bundle Gives, Price Price, int Most = 0, string? Label = null)
{
    /// <summary>For offers that are counted by the day, all of this name together.</summary>
    public string? CountedDaily { get; init; }

    /// <summary>How many there are for everybody together; nothing when there are always more.</summary>
    public Stock? Stock { get; init; }
}

/// <summary>One of the three: coins, gems, or real money by the code under which the payment service knows it.</summary>
internal sealed record Price(int Coins = 0, int Gems = 0, string? Code = null);

/// <summary>Copies that everybody buys from, anew each week. Most go to people elsewhere, quickly at first.</summary>
internal sealed record Stock(int Copies)
{
    const double HoursUntilGone = 80, Haste = 0.7;

    /// <param name="sold">How many were sold here this week.</param>
    public int LeftOf(int sold, DateTimeOffset now)
    {
        var hours = (now - Week.Of(now).Begins).TotalHours;
        return Math.Max(0, Copies - sold - (int)(Copies * Math.Pow(hours / HoursUntilGone, Haste)));
    }
}

/// <summary>What stands on a shelf: one offer, or a choice.</summary>
/// <param name="Image">The base name of its picture.</param>
internal sealed record Product(string Id, string Name, string Image, IReadOnlyList<Offer> Offers)
{
    /// <summary>Where its cards come from.</summary>
    public CardSet? Set { get; init; }

    /// <summary>Only in this week.</summary>
    public Week? Week { get; init; }

    /// <summary>Offered on home, too.</summary>
    public bool IsOnHome { get; init; }
}

/// <summary>A shelf of the store.</summary>
/// <param name="Name">A year, or a term that clients translate.</param>
/// <param name="Type">The store that it stands in.</param>
/// <param name="Tag">By which clients find the shelves of the currencies.</param>
internal sealed record Shelf(string Id, string Name, string Type, IReadOnlyList<Product> Products, string? Tag = null)
{
    public const string Front = "store_front", Currency = "currency";
}
