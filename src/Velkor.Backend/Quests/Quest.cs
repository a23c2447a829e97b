using Velkor.Backend.Economy;

namespace Velkor.Backend.Quests;

/// <summary>Something to do a number of times, and what it brings.</summary>
/// <param name="Link">Where it can be done.</param>
/// <param name="IsForMembers">Whether guests can't do it.</param>
internal sealed record Quest(string Id, Periodicity Periodicity, DeedKind Deed, int Count, Reward Reward, string Link, bool IsForMembers = false)
{
    /// <summary>One of the first steps, which everybody takes once.</summary>
    public bool IsFirstStep => Periodicity == Periodicity.Foreverly;

    /// <summary>What can be done by now. A feature adds those that are about it, and their words to the app's.</summary>
    public static IReadOnlyList<Quest> All { get; } =
    [
        new("first-pack", Periodicity.Foreverly, DeedKind.OpenedPack, 1, new("100 coins, 40 XP"), "home"),
        new("first-purchase", Periodicity.Foreverly, DeedKind.BoughtPack, 1, new("100 coins, 40 XP"), "store"),
        new("first-trade", Periodicity.Foreverly, DeedKind.SentTrade, 1, new("100 coins, 40 XP"), "trade", IsForMembers: true),
        new("daily-pack", Periodicity.Daily, DeedKind.OpenedPack, 1, new("100 coins, 40 XP"), "home"),
        new("daily-cards", Periodicity.Daily, DeedKind.GotCard, 8, new("100 coins, 40 XP"), "store"),
        new("daily-trade", Periodicity.Daily, DeedKind.SentTrade, 1, new("100 coins, 40 XP"), "trade", IsForMembers: true),
        new("weekly-packs", Periodicity.Weekly, DeedKind.OpenedPack, 12, new("1 standard, 150 XP"), "store"),
        new("weekly-trades", Periodicity.Weekly, DeedKind.AgreedOnTrade, 3, new("400 coins, 150 XP"), "trade", IsForMembers: true),
        new("weekly-cards", Periodicity.Weekly, DeedKind.GotCard, 60, new("1 premium, 150 XP"), "store"),
        new("monthly-cards", Periodicity.Monthly, DeedKind.GotCard, 250, new("1 grand, 400 XP"), "store"),
        new("monthly-missions", Periodicity.Monthly, DeedKind.FinishedMission, 60, new("40 gems, 400 XP"), "missions"),
    ];
}
