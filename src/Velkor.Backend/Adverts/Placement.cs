using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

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

    /// <summary>How many films somebody has watched from here today.</summary>
    public int CountOf(Store store, string profile, DateTimeOffset now) => store.First(
        "SELECT count(*) FROM adverts_rewards WHERE profile_id = ?1 AND placement = ?2 AND day = ?3", static row => (int)row.Number(0), profile, Name, GameTime.DayOf(now));

    public static Placement Find(string name) => All.FirstOrDefault(placement => placement.Name == name)
        ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "There are no films for this place");
}
