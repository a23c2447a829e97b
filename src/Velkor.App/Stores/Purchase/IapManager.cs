using Velkor.Redemption;

namespace Velkor.Stores;

/// <summary>
/// Payments with play money, in a window that stands for the shop of a platform. What was paid is delivered in any case: at once, or at the next start
/// when the app was closed or the line was lost in between.
/// </summary>
public sealed partial class IapManager : StartupSingleton<IapManager>, IStartupSystemAsync
{
    /// <summary>For developers: "silent" lets the window never answer, "next_start" keeps back what was paid.</summary>
    const string BehaviourSetting = "PaymentBehaviour";

    const string Currency = "EUR";

    /// <summary>What the payment service has told its <see cref="owner"/>.</summary>
    PaymentsResponse? known;
    string? owner;

    /// <summary>The same for everybody.</summary>
    List<PaymentProduct>? products;
    bool isPaying;

    /// <summary>Payments of this run, whose goods are on their way already.</summary>
    readonly HashSet<string> seen = [];

    /// <summary>Those whose goods are there.</summary>
    readonly HashSet<string> delivered = [];

    /// <summary>What the last payment for something is called.</summary>
    readonly Dictionary<string, string> operations = [];

    /// <summary>The play money that is left, in cents.</summary>
    public int Purse => known?.Purse ?? 0;
    public DateTime? MoreAt => known?.MoreAt;

    /// <summary>The weekday on which there is more: a week that begins on Monday in Greenwich begins on Sunday in America.</summary>
    public static string DayOf(DateTime moreAt) => TimeZoneInfo.ConvertTimeFromUtc(moreAt, AppRun.Current.Clock.LocalTimeZone).ToString("dddd", CultureUtility.Current);

    static string Behaviour => ConfigManager.Get(ConfigSection.Store, BehaviourSetting, "");

    /// <summary>Whoever wants to pay later asks again, so nobody has to wait for an answer here.</summary>
    public async Task<bool> StartupAsync()
    {
        owner = ProfileManager.Existing.ProfileId;
        OwnProfile.Current.Changed.Add(ServeWhoeverIsHere);
        if (!await InitializePurchasingAsync()) AskLater();
        return true;
    }

    /// <summary>Whoever signs in has a purse of their own, and may still be owed something.</summary>
    void ServeWhoeverIsHere()
    {
        var now = ProfileManager.Existing.ProfileId;
        if (now == owner) return;
        (owner, known) = (now, null);
        if (now != "") RoutineManager.Start(async _ =>
        {
            if (!await InitializePurchasingAsync()) AskLater();
        });
    }

    /// <summary>Asks anew for prices and for what the purse holds, and delivers what is still owed. False when the payment service cannot be reached.</summary>
    public async Task<bool> InitializePurchasingAsync()
    {
        var asking = owner;
        var answer = await StoreService.Instance.FindPayments();
        // somebody else may have signed in meanwhile
        if (!answer.HasData || asking != owner) return false;
        (known, products) = (answer.Data, answer.Data.Products);
        foreach (var payment in known.Undelivered ?? [])
            if (seen.Add(payment.Token) && !await Deliver(payment)) InsistLater(() => Deliver(payment));
        return true;
    }

    public string DisplayPriceString(string iapCode) => PriceOf(iapCode) is { } cents ? Money(cents) : "";

    /// <summary>An amount as people read it.</summary>
    public static string Money(int cents) => I2Loc.Get("Store/MONEY", (cents / 100m).ToString("0.00", CultureUtility.Current));

    internal int? PriceOf(string iapCode) => products?.Find(product => product.Code == iapCode)?.Price;

    /// <summary>Lets the person pay. Answers with the token that buys the goods, or with why there is none, unless they know.</summary>
    async Task<(string? Token, FailReason? Reason)> Pay(PaidGoods goods)
    {
        // an app that stands open over a Monday has more in its purse
        var isStale = known is null || MoreAt <= AppRun.Current.Clock.GetUtcNow().UtcDateTime;
        if (isStale && !await Busy.While(InitializePurchasingAsync) && known is null) return (null, FailReason.Kelta_PurchasingUnavailable);
        if (PriceOf(goods.Code) is not { } price) return (null, FailReason.Kelta_ProductUnavailable);
        if (isPaying) return (null, FailReason.Kelta_ExistingPurchasePending);
        var operation = NameOf(goods);
        // what was paid and has not come yet is only asked for again
        if (seen.FirstOrDefault(token => IsNamed(token, operation)) is { } before) return (before, FailReason.None);
        isPaying = true;
        try
        {
            var window = PopupManager.Instance?.Open<PaymentWindow>(PopupKind.Payment, window => window.Init(goods, price, Purse, MoreAt));
            if (window is null) return (null, FailReason.Kelta_PurchasingUnavailable);
            var end = await window.Ended;
            if (window.IsDeclined) return (null, FailReason.Kelta_PaymentDeclined);
            if (end != PopupEnd.Confirmed) return (null, FailReason.Kelta_UserCancelled);
            if (Behaviour == "silent")
            {
                await Wait.RealSeconds(ConfigManager.Get(ConfigSection.Config, "IapPurchaseTimeout", 60));
                return (null, FailReason.Kelta_TimedOut);
            }
            var paid = await Busy.While(() => NetworkUtility.Press(operation, _ => StoreService.Instance.Pay(goods, operation)));
            if (paid.HasData)
            {
                seen.Add(paid.Data.Token);
                // a session can end meanwhile
                if (known is not null) known = known with { Purse = paid.Data.Purse };
            }
            else if (!paid.IsRefused) AskLater();
            if (Behaviour == "next_start") return (null, FailReason.Kelta_TimedOut);
            if (paid.HasData) return (paid.Data.Token, FailReason.None);
            if (paid.IsRefused) return (null, paid.Error is { Reason: "declined" } ? FailReason.Kelta_PaymentDeclined : FailReason.Kelta_ProductUnavailable);
            // only an answer was lost: they may have paid
            if (NetworkUtility.IsUnanswered(operation)) return (null, FailReason.Kelta_TimedOut);
            // such as their clock: nothing comes before they have set it
            PopupManager.Instance?.DisplayServerErrorPopup(paid);
            return (null, null);
        }
        finally
        {
            isPaying = false;
        }
    }

    /// <summary>Names a payment, however often it is sent. It keeps its name until its goods are there: whoever pays again after a lost answer has paid once.</summary>
    string NameOf(PaidGoods goods)
    {
        var what = $"{owner} {goods.Code} {goods.Purpose}";
        if (!operations.TryGetValue(what, out var name) || delivered.Any(token => IsNamed(token, name))) operations[what] = name = NetworkUtility.NewId();
        return name;
    }

    // the service puts the person before it
    static bool IsNamed(string token, string operation) => token.EndsWith(operation, StringComparison.Ordinal);

    // whoever has left meanwhile is served when they are back
    void AskLater() => InsistLater(async () => owner == "" || await InitializePurchasingAsync());

    static void InsistLater(Func<Task<bool>> ask) => RoutineManager.Start(token => NetworkUtility.InsistLater(ask, token));

    /// <summary>False when nobody has looked at it yet.</summary>
    async Task<bool> Deliver(UndeliveredPayment payment)
    {
        var answer = await StoreService.Instance.Deliver(payment);
        // whoever has paid may have signed out meanwhile, and gets it when they are back
        if (answer.IsRefused) seen.Remove(payment.Token);
        if (!answer.HasData) return answer.IsRefused;
        if (!delivered.Add(payment.Token)) return true;
        // the start or the sign-in goes on meanwhile: the celebration waits for home, and for whoever still reads that it will come
        RoutineManager.Start(async token =>
        {
            await Wait.Until(static () => NavigationManager.Instance is { Current.Layout: not null, Navigating: false } && StartupManager.Instance is { IsStarted: true }
                && PopupManager.Instance is not { IsShowing: true }, token);
            await RedemptionAcquisitionHelper.AcquireAsync(answer.Data.RedemptionResponse);
        });
        return true;
    }
}
