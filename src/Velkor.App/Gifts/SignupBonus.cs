using Velkor.Redemption;

namespace Velkor.Gifts;

/// <summary>Hands their gift to people who have signed up, when they come home.</summary>
sealed class SignupBonus
{
    const int AlreadyClaimed = 13304;

    static readonly RunSlot<SignupBonus> current = new();
    static readonly IReadOnlyDictionary<int, string> refusals = new Dictionary<int, string> { [AlreadyClaimed] = "Error/ALREADY_CLAIMED_REWARDS" };

    /// <summary>What is the person's by now, and they have not seen it.</summary>
    static KeptUntilSeen<BonusInstanceData> Unseen => new("unseen_bonus", PressOf);

    Task<bool>? offering;

    /// <summary>Whoever comes home again while the gift still waits for their answer is not offered it twice.</summary>
    public static Task<bool> Offer()
    {
        var bonus = current.Get(static () => new());
        if (bonus.offering is null or { IsCompleted: true }) bonus.offering = bonus.OfferAll();
        return bonus.offering;
    }

    async Task<bool> OfferAll()
    {
        // guests have not signed up yet
        if (ProfileManager.Instance?.Current is not { IsGuest: false }) return false;
        if ((await GiveawaysService.Instance.Find()).Data?.FindAll(static bonus => bonus.IsSignupBonus) is not { } waiting) return false;
        var isOffered = false;
        foreach (var bonus in Unseen.All.Concat(waiting).DistinctBy(static bonus => bonus.Id))
        {
            // they may be told something else by now, or have gone on: then it waits until they come home again
            await Wait.Until(static () => Home.HomeTurns.IsQuiet);
            if (NavigationManager.Instance is not { FirstScreenName: SceneNames.HomeMenuScene, ScreenCount: 1 }) return isOffered;
            var popup = PopupManager.Instance?.Open<SignupGiveawaysBonusPopup>(PopupKind.SignupGiveawaysBonus, popup => popup.Show(new Redeemable(bonus.BonusDefinition?.Redeemable, null)));
            if (popup is null || await popup.Ended != PopupEnd.Confirmed) return true;
            isOffered = true;
            Unseen.Keep(bonus);
            await RewardClaim.Take(PressOf(bonus), press => GiveawaysService.Instance.Claim(bonus.Id, press), static answer => answer.RedemptionResponse, refusals: refusals);
            Unseen.Tidy();
        }
        return isOffered;
    }

    static string PressOf(BonusInstanceData bonus) => $"bonus {bonus.Id}";
}
