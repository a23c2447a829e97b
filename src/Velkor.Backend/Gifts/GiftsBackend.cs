using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Gifts;

/// <summary>What people are given for nothing: at certain times, or for having signed up.</summary>
internal sealed class GiftsBackend : IFeature
{
    const string Timed = "minigames://timed_claimables/", Box = "dispensary://mystery_box_";

    public string Name => "gifts";

    // Before, the pack of the day lay on the table by itself. Whoever has found today's has taken it.
    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE gifts_taken (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, what TEXT NOT NULL, number INTEGER NOT NULL, at INTEGER NOT NULL,
            PRIMARY KEY (profile_id, what, number)) WITHOUT ROWID;
        INSERT INTO gifts_taken SELECT profile_id, 'pack-of-the-day', day * 24, day * 86400000 FROM packs_days;
        """,
    ];

    public void AddRoutes(RouteTable routes)
    {
        routes.Read(Timed + "find_available", FindTimed);
        routes.Once(Timed + "claim", ClaimTimed);
        routes.Read(Box + "instances/info", static (call, store) => new { NextClaimableTime = MysteryBox.NextOf(store, call.Profile, call.Now) }, method: "GET");
        routes.Change(Box + "instances/claim", static (call, store) => MysteryBox.Claim(store, call.Profile, call.Now), method: "GET");
        routes.Read(Box + "definitions/get_details", static (call, store) => MysteryBox.Describe(store, call.Profile, call.Language, call.Now), method: "GET");
        routes.Read("giveaways://giveaways/find_all", static (call, store) => new { BonusInstances = WelcomeGift.Of(store, call.Profile, call.Now) });
        routes.Once("giveaways://bonus_instances/claim", static (call, store) =>
            new { RedemptionResponse = WelcomeGift.Claim(store, call.Profile, call.Body.Text("bonus_instance_id"), call.Now) });
    }

    static object FindTimed(Call call, Store store)
    {
        CheckOwner(call);
        var world = WorldCatalogue.Of(call.App);
        return new
        {
            TimedClaimables = TimedGift.All.Select(gift => gift.ToRecord(world, call.Now)),
            TimedClaimsDict = TimedGift.All.Select(gift => KeyValuePair.Create(gift.Id, gift.ClaimOf(store, world, call.Profile, call.Now)))
                .Where(static claim => claim.Value is not null).ToDictionary(),
        };
    }

    static object ClaimTimed(Call call, Store store)
    {
        CheckOwner(call);
        var gift = TimedGift.Find(call.Body.Text("timed_claimable_id"));
        var granted = gift.Claim(store, call.Profile, call.Now);
        return new { TimedClaim = gift.ClaimOf(store, WorldCatalogue.Of(call.App), call.Profile, call.Now), RedemptionResponse = granted, granted.UserProfile };
    }

    // nobody takes what is somebody else's
    static void CheckOwner(Call call)
    {
        if (call.Body.TextOrNone("profile_id") is { } named && named != call.Profile) throw new Refusal(ErrorCode.Forbidden, "These gifts are somebody else's", named);
    }
}
