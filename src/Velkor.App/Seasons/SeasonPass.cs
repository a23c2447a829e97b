using Velkor.Redemption;
using Velkor.Services;
using Velkor.Stores;
using Velkor.UI;

namespace Velkor.Seasons;

/// <summary>The pass of a season: what it is, what it costs, and buying it.</summary>
static class SeasonPass
{
    static readonly IReadOnlyDictionary<int, string> refusals = new Dictionary<int, string> { [ErrorCodes.FORBIDDEN] = "Progressions/PASS_NOT_SOLD" };

    /// <summary>Tells what a season is like, and leads to its pass.</summary>
    /// <returns>Whether the person has bought the pass from there.</returns>
    public static async Task<bool> Describe(ProgressionModel season)
    {
        AnalyticsManager.Instance?.TrackEvent("progressions.season_description_popup");
        var canBuy = CanBuy(season);
        var about = canBuy
            ? PopupWindowData.GetCancelAccept(season.ProgressionTitle, season.ProgressionDescription, null, null, I2Loc.Get("Progressions/GET_PASS"), I2Loc.Get("Common/Ok"))
            : PopupWindowData.GetConfirm(season.ProgressionTitle, season.ProgressionDescription, null);
        var popup = PopupManager.Instance?.ShowConfigurablePopup(about with { Thing = season.Picture, Countdown = TimeOf(season) });
        return popup is not null && await popup.Ended == PopupEnd.Confirmed && canBuy && await Offer(season);
    }

    // on its last day a pass is worth less
    static (string, DateTime)? TimeOf(ProgressionModel season) => season.Ends is { } end ? (season.EndsIn, end) : null;

    /// <summary>Whether the person has bought it since the start: it is not sold once more while the news are on their way.</summary>
    public static bool IsBought(ProgressionModel season) => RewardClaim.IsTaken(PressOf(season));

    static string PressOf(ProgressionModel season) => $"pass of {season.ProgressionInstanceId}";

    public static bool CanBuy(ProgressionModel season) => !season.BonusPurchased && !season.IsEndedSeason;

    /// <summary>Sells the pass to the person. True when they have it now.</summary>
    public static async Task<bool> Offer(ProgressionModel season)
    {
        if (!CanBuy(season)) return false;
        var (cost, isForMoney) = (season.PassCost, (bool?)null);
        List<PopupButtonData> buttons = [new(I2Loc.Get("Common/Cancel"), null, PopupButtonData.Style.Muted, TriggerOnBack: true)];
        if (cost is { Gems: > 0, Price.Length: > 0 }) buttons.Add(new(cost.Price, () => isForMoney = true, PopupButtonData.Style.Muted));
        buttons.Add(new(ProductPlace.TextOf(cost), () => isForMoney = cost.IsIap && cost.Gems == 0));
        var offer = new PopupWindowData(I2Loc.Get("Progressions/PASS"), I2Loc.Get("Progressions/PASS_TEXT"), static () => { }, buttons) { Thing = season.Picture, Countdown = TimeOf(season) };
        var popup = PopupManager.Instance?.ShowConfigurablePopup(offer);
        if (popup is not null) await popup.Ended;
        var isBought = isForMoney switch { null => false, true => await Pay(season), _ => await Buy(season) };
        if (!isBought) return false;
        Sounds.Play(Sound.Till);
        AnalyticsManager.Instance?.TrackEvent("progressions.season_pass_purchased");
        RewardClaim.Note(PressOf(season));
        _ = ProgressionManager.Current.Refresh();
        return true;
    }

    static async Task<bool> Buy(ProgressionModel season)
    {
        var press = PressOf(season);
        // what may have been bought already is asked for again, whatever is left by now
        if (!NetworkUtility.IsUnanswered(press) && !StoreManager.PreverifyPurchase(season.PassCost)) return false;
        var answer = await Busy.While(() => NetworkUtility.Press(press, name => ProgressionService.Instance.BuyPass(season, name)));
        if (!answer.HasData) await StoreManager.TellFailure(answer, season.PassCost, refusals);
        // there is more to fetch, and the pass may be the person's also when nobody has said so
        GlobalEventDispatcher.Existing.dispatcher.Dispatch(new ActivityChangedEvent(ActivityType.Season));
        RoutineManager.Start(static _ => ProfileManager.Existing.RefreshCurrentProfile(tellsFailure: false));
        return answer.HasData;
    }

    static async Task<bool> Pay(ProgressionModel season)
    {
        var paid = await IapManager.Existing.Buy(new PaidGoods(season.PassCost.IapCode!, I2Loc.Get("Progressions/PASS"), season.Picture, season.ProgressionDefinitionId,
            (analytics, price) => analytics.TrackProgressionIAP(season.ProgressionDefinitionId, price)));
        // whoever had the pass by then gets its worth
        if (paid?.RedemptionResponse is { } instead) await RedemptionAcquisitionHelper.AcquireAsync(instead);
        return paid is not null;
    }
}
