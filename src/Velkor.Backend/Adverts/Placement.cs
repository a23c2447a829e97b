using Velkor.Backend.Economy;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Adverts;

/// <summary>A place in the app from which films are watched, and what they bring.</summary>
internal sealed record Placement(string Name, int MostADay, Bundle Reward, string RewardName, int RewardAmount)
{
    public static IReadOnlyList<Placement> All { get; } =
    [
        new("DefaultRewardedVideo", 4, new Bundle { Coins = 40 }, "coins", 40),
        new("ArcadeEnergy", 3, new Bundle { Tickets = 1 }, "arcade_energy", 1),
    ];

    /// <summary>How long a film is.</summary>
    public int Seconds => 12;

    public static Placement Find(string name) => All.FirstOrDefault(placement => placement.Name == name)
        ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "There are no films for this place");
}
