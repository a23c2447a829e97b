using Velkor.Backend.Economy;

namespace Velkor.Backend.Contests;

/// <summary>What is put up in one of the games that are played, and the points that bring a reward on the way.</summary>
internal sealed record LineupPlan(Slot[] Slots, int[] Milestones);

/// <summary>A contest that comes again and again.</summary>
/// <param name="Weekdays">Its evenings, from 0 for Monday.</param>
/// <param name="Swaps">How often cards can be changed once it has begun; none when there is no limit.</param>
/// <param name="Field">How many take part, collectors and people together.</param>
/// <param name="Prizes">For the first, to the third, to the tenth place, and for the rest if they get something.</param>
internal sealed record ContestKind(
    string Key, string Name, string NameAtNight, int[] Weekdays, int? Swaps, double? MostBoost, int Fee, int Field, Reward[] Prizes, LineupPlan Ball, LineupPlan Night)
{
    static readonly int[] lastPlaces = [1, 3, 10, 1_000_000];

    public static readonly ContestKind[] All =
    [
        new("five", "five-at-dusk", "five-at-dusk", [0, 1, 2, 3, 4, 5, 6], 0, 1.2, 0, 40,
            [new("1 standard, 300 coins"), new("300 coins"), new("150 coins"), new("50 coins")],
            new(Slot.Read("P, OF, any×3"), []), new(Slot.Read("any×5"), [])),
        new("nine", "weekend-nine", "weekend-nine", [4, 5, 6], 3, null, 0, 60,
            [new("1 grand, 20 gems"), new("1 premium, 10 gems"), new("1 standard, 5 gems"), new("150 coins")],
            new(Slot.Read("P, C, 1B, 2B, 3B, SS, OF*×3"), [100, 190, 280]), new(Slot.Read("WAN, KEE, HER, DRE, SOV, any×3, any*"), [120, 240, 300])),
        new("stakes", "harbour-stakes", "lantern-stakes", [0, 1, 2, 3], null, null, 500, 25,
            [new("1 grand"), new("1 premium"), new("350 coins")],
            new(Slot.Read("P×2, OF×2, any×4, any*"), []), new(Slot.Read("any×8, any*"), [])),
    ];

    /// <summary>What the milestones bring, in their order.</summary>
    public static readonly Reward[] MilestoneRewards = [new("100 coins"), new("1 tide"), new("10 gems")];

    public bool IsDaily => Weekdays.Length == 7;

    /// <summary>The places that win something, from the best to the last.</summary>
    public IEnumerable<(int First, int Last, Reward Reward)> Bands => Prizes.Select((reward, band) => (band == 0 ? 1 : lastPlaces[band - 1] + 1, lastPlaces[band], reward));
}
