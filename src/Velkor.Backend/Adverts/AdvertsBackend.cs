using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Adverts;

/// <summary>
/// Rewards for short films. A film is begun and finished here, and paid when it can have been seen: never because a client says so. Each place has so
/// many a day.
/// </summary>
internal sealed class AdvertsBackend : IFeature
{
    /// <summary>Clocks and lines are never exact.</summary>
    static readonly TimeSpan tolerance = TimeSpan.FromSeconds(1);

    public string Name => "adverts";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE adverts_films (
            profile_id TEXT PRIMARY KEY REFERENCES accounts_profiles, placement TEXT NOT NULL, begun_at INTEGER NOT NULL) WITHOUT ROWID;
        CREATE TABLE adverts_rewards (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, placement TEXT NOT NULL, day INTEGER NOT NULL, number INTEGER NOT NULL,
            PRIMARY KEY (profile_id, placement, day, number)) WITHOUT ROWID;
        """,
    ];

    public void AddRoutes(RouteTable routes)
    {
        routes.Read("adverts://films/find", Find);
        routes.Change("adverts://films/begin", Begin);
        routes.Once("adverts://films/finish", Finish);
    }

    static object Find(Call call, Store store) => new
    {
        Placements = Placement.All.Select(placement => new
        {
            placement.Name, placement.RewardName, placement.RewardAmount, Left = Math.Max(0, placement.MostADay - placement.CountOf(store, call.Profile, call.Now)),
        }),
    };

    static object Begin(Call call, Store store)
    {
        var placement = Placement.Find(call.Body.Text("placement"));
        if (placement.CountOf(store, call.Profile, call.Now) >= placement.MostADay) throw new Refusal(ErrorCode.Forbidden, "There is no further film today");
        // one at a time: films side by side would be paid without being seen
        store.Run("INSERT OR REPLACE INTO adverts_films VALUES (?1, ?2, ?3)", call.Profile, placement.Name, call.Now);
        return new { placement.Seconds, placement.RewardName, placement.RewardAmount };
    }

    static object Finish(Call call, Store store)
    {
        var placement = Placement.Find(call.Body.Text("placement"));
        var begun = store.First("SELECT begun_at FROM adverts_films WHERE profile_id = ?1 AND placement = ?2", static row => (DateTimeOffset?)row.Time(0), call.Profile, placement.Name)
            ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "No film was begun");
        if (call.Now - begun < TimeSpan.FromSeconds(placement.Seconds) - tolerance) throw new Refusal(ErrorCode.Forbidden, "The film is not over yet");
        store.Run("DELETE FROM adverts_films WHERE profile_id = ?1", call.Profile);
        store.Run("INSERT INTO adverts_rewards VALUES (?1, ?2, ?3, ?4)", call.Profile, placement.Name, GameTime.DayOf(call.Now), placement.CountOf(store, call.Profile, call.Now) + 1);
        return new { RedemptionResponse = Grant.Pay(store, call.Profile, placement.Reward, "film " + placement.Name, call.Now) };
    }
}
