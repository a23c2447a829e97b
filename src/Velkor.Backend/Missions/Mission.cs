using System.Globalization;
using Velkor.Backend.Accounts;
using Velkor.Backend.Economy;
using Velkor.Backend.Games;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Missions;

/// <summary>Something to do a number of times, and what it brings.</summary>
/// <param name="Link">Where it can be done; none where that can be anywhere.</param>
internal sealed record Mission(string Id, Periodicity Periodicity, DeedKind Deed, int Count, Reward Reward, string? Link)
{
    static readonly Reward usual = new("100 coins, 40 XP");

    /// <summary>What guests can't do.</summary>
    static readonly HashSet<DeedKind> ofMembers = [DeedKind.SentTrade, DeedKind.AgreedOnTrade, DeedKind.JoinedContest, DeedKind.WroteComment, DeedKind.ChangedLooks];

    public static IReadOnlyList<Mission> All { get; } =
    [
        new("first-pack", Periodicity.Foreverly, DeedKind.OpenedPack, 1, usual, "home"),
        new("first-spin", Periodicity.Foreverly, DeedKind.SpunWheel, 1, usual, "wheel"),
        new("first-box", Periodicity.Foreverly, DeedKind.OpenedMysteryBox, 1, usual, "home"),
        new("first-purchase", Periodicity.Foreverly, DeedKind.BoughtPack, 1, usual, "store"),
        new("first-look", Periodicity.Foreverly, DeedKind.ChangedLooks, 1, new("10 gems, 40 XP"), "profile"),
        new("first-trade", Periodicity.Foreverly, DeedKind.SentTrade, 1, usual, "trade"),
        new("first-craft", Periodicity.Foreverly, DeedKind.CraftedCard, 1, usual, "fusion"),
        new("daily-pack", Periodicity.Daily, DeedKind.OpenedPack, 1, usual, "home"),
        new("daily-spins", Periodicity.Daily, DeedKind.SpunWheel, 2, usual, "wheel"),
        new("daily-box", Periodicity.Daily, DeedKind.OpenedMysteryBox, 1, usual, "home"),
        new("daily-cards", Periodicity.Daily, DeedKind.GotCard, 8, usual, "store"),
        new("daily-trade", Periodicity.Daily, DeedKind.SentTrade, 1, usual, "trade"),
        new("daily-craft", Periodicity.Daily, DeedKind.CraftedCard, 1, usual, "fusion"),
        new("daily-contest", Periodicity.Daily, DeedKind.JoinedContest, 1, usual, "contests"),
        new("daily-comment", Periodicity.Daily, DeedKind.WroteComment, 1, usual, "news"),
        new("daily-missions", Periodicity.Daily, DeedKind.FinishedMission, 3, new("150 coins, 60 XP"), null),
        new("weekly-packs", Periodicity.Weekly, DeedKind.OpenedPack, 12, new("1 standard, 150 XP"), "store"),
        new("weekly-trades", Periodicity.Weekly, DeedKind.AgreedOnTrade, 3, new("400 coins, 150 XP"), "trade"),
        new("weekly-crafts", Periodicity.Weekly, DeedKind.CraftedCard, 4, new("1 ember, 150 XP"), "fusion"),
        new("weekly-spins", Periodicity.Weekly, DeedKind.SpunWheel, 12, new("10 gems, 150 XP"), "wheel"),
        new("weekly-cards", Periodicity.Weekly, DeedKind.GotCard, 60, new("1 premium, 150 XP"), "store"),
        new("weekly-contests", Periodicity.Weekly, DeedKind.JoinedContest, 3, new("10 gems, 150 XP"), "contests"),
        new("monthly-cards", Periodicity.Monthly, DeedKind.GotCard, 250, new("1 grand, 400 XP"), "store"),
        new("monthly-missions", Periodicity.Monthly, DeedKind.FinishedMission, 60, new("40 gems, 400 XP"), null),
    ];

    /// <summary>One of the first steps, which everybody takes once.</summary>
    public bool IsFirstStep => Periodicity == Periodicity.Foreverly;

    /// <summary>Whether it is given from time to time, and not always.</summary>
    public bool TakesTurns => Periodicity is Periodicity.Daily or Periodicity.Weekly && Deed != DeedKind.FinishedMission;

    string Word => Deed.Words().OfMissions!;

    /// <summary>Nobody is asked for what they can't do.</summary>
    public bool CanBeDoneBy(Profile person) =>
        (person.AuthType != AuthType.Guest || !ofMembers.Contains(Deed)) && (Deed != DeedKind.JoinedContest || Sport.Of(person.App) is not null);

    /// <summary>What is to be done, a line about it, and more where there is more to say.</summary>
    public (string Title, string Line, string? More) In(string language)
    {
        var texts = Texts.Of("Missions", language);
        if (IsFirstStep) return (texts[$"first/{Word}/title"], texts[$"first/{Word}/text"], texts[$"hint/{Word}"]);
        var form = this is { Deed: DeedKind.FinishedMission, Periodicity: Periodicity.Daily } ? "day" : Count == 1 ? "one" : "many";
        return (texts[$"task/{Word}/{form}"].Replace("{number}", Count.ToString(CultureInfo.InvariantCulture), StringComparison.Ordinal), texts[$"hint/{Word}"], null);
    }
}
