using Velkor.Backend.Accounts;
using Velkor.Backend.Customization;
using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Gifts;

/// <summary>For signing up, once: the first cards once more, so that there is something to swap, and a face.</summary>
internal static class WelcomeGift
{
    const string What = "welcome-gift";

    static readonly Reward reward = new("5 cards, 1 avatar");

    public static IEnumerable<object> Of(Store store, string profile, DateTimeOffset now) => !IsDue(store, profile) ? [] :
    [
        new
        {
            Id = What, ProfileId = profile, BonusDefinitionId = What,
            BonusDefinition = new { Id = What, Type = "login", Status = "active", Redeemable = RewardFor(store, profile, now) },
        },
    ];

    public static Payload Claim(Store store, string profile, string id, DateTimeOffset now)
    {
        if (id != What || !IsDue(store, profile)) throw new Refusal(ErrorCode.AlreadyDone, "There is no such gift for you", id);
        var due = RewardFor(store, profile, now);
        Taken.Add(store, profile, What, 0, now);
        return Grant.Pay(store, profile, due, What, now);
    }

    static bool IsDue(Store store, string profile) => Profile.Find(store, profile)!.AuthType != AuthType.Guest && !Taken.Has(store, profile, What, 0);

    static Bundle RewardFor(Store store, string profile, DateTimeOffset now) => reward.For(store, profile, Week.Of(now).Number, Giver.Gift);
}
