using Velkor.Redemption;

namespace Velkor.Awards;

/// <summary>Awards that were asked for, and have not come yet.</summary>
static class UnseenAwards
{
    static KeptUntilSeen<Kept> Awards => new("unseen_awards", static kept => AwardModel.PressOf(kept.Id));

    sealed record Kept(string Id, string? Title, RedeemableData? Reward);

    public static IEnumerable<AwardModel> All =>
        Awards.All.Select(static kept => new AwardModel(new SetAwardInstance { Id = kept.Id, AwardsData = [new() { Title = kept.Title, Redeemable = kept.Reward }] }));

    public static void Keep(AwardModel award) => Awards.Keep(new(award.InstanceId!, award.Title, award.Redeemable?.Data));

    public static void Tidy() => Awards.Tidy();
}
