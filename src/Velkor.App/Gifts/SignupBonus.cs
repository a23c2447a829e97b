using Velkor.Redemption;

namespace Velkor.Gifts;

/// <summary>Hands their gift to people who have signed up, when they come home.</summary>
sealed class SignupBonus
{
    const int AlreadyClaimed = 13304;

    static readonly RunSlot<SignupBonus> current = new();
    static readonly IReadOnlyDictionary<int, string> refusals = new Dictionary<int, string> { [AlreadyClaimed] = "Error/ALREADY_CLAIMED_REWARDS" };

    Task<bool>? offering;

    /// <summary>A bonus whose answer was lost: it is the person's by now, and they have not seen it.</summary>
    BonusInstanceData? taken;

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
        if (taken is not null && RewardClaim.IsLost(PressOf(taken)) && !waiting.Exists(bonus => bonus.Id == taken.Id)) waiting.Add(taken);
        var isOffered = false;
        foreach (var bonus in waiting)
        {
            // they may be told something else by now, or have gone on: then it waits until they come home again
            await Wait.Until(static () => Home.HomeTurns.IsQuiet);
            if (NavigationManager.Instance is not { FirstScreenName: SceneNames.HomeMenuScene, ScreenCount: 1 }) return isOffered;
            var popup = PopupManager.Instance?.Open<SignupGiveawaysBonusPopup>(PopupKind.SignupGiveawaysBonus, popup => popup.Show(new Redeemable(bonus.BonusDefinition?.Redeemable, null)));
            if (popup is null || await popup.Ended != PopupEnd.Confirmed) return true;
            isOffered = true;
            taken = bonus;
            await RewardClaim.Take(PressOf(bonus), press => GiveawaysService.Instance.Claim(bonus.Id, press), static answer => answer.RedemptionResponse, refusals: refusals);
        }
        return isOffered;
    }

    static string PressOf(BonusInstanceData bonus) => $"bonus {bonus.Id}";
}
