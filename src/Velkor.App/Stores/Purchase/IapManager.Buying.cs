using System.Globalization;
using Velkor.Login;

namespace Velkor.Stores;

public sealed partial class IapManager
{
    /// <summary>
    /// Sells something for play money, with all that has to be asked before and told when it fails. What was paid and cannot be delivered now comes by itself.
    /// </summary>
    /// <returns>What it has brought, to be acquired; none when the person has nothing yet, and knows why.</returns>
    public async Task<PurchaseResponse?> Buy(PaidGoods goods)
    {
        if (!await Warn()) return null;
        var (token, reason) = await Pay(goods);
        if (token is null)
        {
            if (reason is { } why) TellFailure(why);
            return null;
        }
        Count(goods, token);
        Track("iap.request", token, 2);
        var payment = new UndeliveredPayment(token, goods.Code);
        var answer = await Busy.While(() => NetworkUtility.Insist(() => StoreService.Instance.Deliver(payment)));
        Track("iap.response", token, 3, "successful", $"{answer.HasData}", "error", answer.Error?.Reason);
        // what has come by itself meanwhile is seen only once
        if (answer.HasData) return delivered.Add(token) ? answer.Data : null;
        InsistLater(() => Deliver(payment));
        TellFailure(FailReason.Kelta_TimedOut);
        return null;
    }

    /// <summary>The steps of a payment, by which one sees where one was lost.</summary>
    static void Track(string step, string token, int number, params string?[] details) =>
        AnalyticsManager.Instance?.Track(step, ["transaction_id", token, "step_num", $"{number}", .. details]);

    void Count(PaidGoods goods, string token)
    {
        Track("iap.verified", token, 1);
        if (AnalyticsManager.Instance is not { } analytics || PriceOf(goods.Code) is not { } cents) return;
        goods.Count?.Invoke(analytics, new IapPrice(goods.Code, Currency, (cents / 100m).ToString(CultureInfo.InvariantCulture)));
        analytics.Iap(token, goods.Code, Currency, cents / 100.0);
    }

    /// <summary>Says why nothing was bought. What people can do nothing about has a number for support.</summary>
    internal static void TellFailure(FailReason reason)
    {
        var (title, message) = reason switch
        {
            FailReason.Kelta_PurchasingUnavailable => ("PURCHASE_UNAVAILABLE_TITLE", "FAILED_TO_INIT_PURCHASING_MSG"),
            FailReason.Kelta_ProductUnavailable => ("PURCHASE_UNAVAILABLE_TITLE", "PURCHASE_UNAVAILABLE_MESSAGE"),
            FailReason.Kelta_UserCancelled => ("PURCHASE_CANCELED_TITLE", "PURCHASE_CANCELED_MESSAGE"),
            FailReason.Kelta_PaymentDeclined => ("PURCHASE_DECLINED_TITLE", "PURCHASE_DECLINED_MESSAGE"),
            FailReason.Kelta_TimedOut => ("PURCHASE_FAILED_TITLE", "PURCHASE_TIMED_OUT_MESSAGE"),
            _ => ("PURCHASE_FAILED_TITLE", "PURCHASE_FAILED_MESSAGE"),
        };
        PopupManager.Instance?.InstantiateErrorPopup(new PopupData { title = I2Loc.Get("Store/" + title), message = I2Loc.Get("Store/" + message) }, CodeOf(reason));
    }

    static string? CodeOf(FailReason reason) => reason switch
    {
        FailReason.None => "0001-0001",
        FailReason.Kelta_Unknown => "0001-0002",
        FailReason.Kelta_SignatureInvalid => "0001-0004",
        FailReason.Kelta_DuplicateTransaction => "0001-0005",
        FailReason.Kelta_ExistingPurchasePending => "0001-0006",
        _ => null,
    };

    /// <summary>Whoever could lose what they pay for is told before. True to go on.</summary>
    static async Task<bool> Warn()
    {
        if (ProfileManager.Instance?.Current is not { RegisteredAndVerified: false } own) return true;
        var (gate, message, way) = own.IsGuest
            ? ("guest.gate_popup.", "Store/GUEST_IAP_WARNING_BODY", I2Loc.Get("Profiles/Sign Up"))
            : ("unverified.gate_popup.", "Store/UNVERIFIED_IAP_WARNING_BODY", I2Loc.Get(LoginNavigationHandler.VerifyTerm));
        var choice = "cancel";
        Tell("displayed");
        var popup = PopupManager.Instance?.ShowConfigurablePopup(new(I2Loc.Get("Store/IAP_WARNING_TITLE"), I2Loc.Get(message), null,
        [
            new(I2Loc.Get("Common/Cancel"), null, PopupButtonData.Style.Muted, TriggerOnBack: true),
            new(way, () => choice = own.IsGuest ? "signup" : "verify", PopupButtonData.Style.Muted),
            new(I2Loc.Get("Store/CONTINUE_PURCHASE"), () => choice = "continue"),
        ]));
        if (popup is not null) await popup.Ended;
        Tell(choice);
        // whoever has done what makes it safe still wants to buy
        if (choice == "signup") return await LoginScene.SignUp();
        if (choice == "verify") return await LoginNavigationHandler.InstantiateVerificationResultPopup();
        return choice == "continue";

        void Tell(string what) => AnalyticsManager.Instance?.Track(gate + what, "feature", "iap_purchase_attempt");
    }
}
