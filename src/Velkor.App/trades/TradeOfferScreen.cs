using Velkor.Collectibles;
using Velkor.Collection;
using Velkor.DisplayableItems;
using Velkor.UI;

namespace Velkor.Trade;

/// <summary>Asks somebody for one of their cards, and offers some of one's own.</summary>
sealed class TradeOfferScreen(TradeStartData opened) : Component
{
    const int MostCards = 9, LongestComment = 200;

    IReadOnlyDictionary<CollectibleModel, int> gives = new Dictionary<CollectibleModel, int>();
    SceneObject sides = null!;
    FormField comment = null!;
    Button send = null!;
    CollectiblesSelectionPopupController? tray;

    public static void Build(SceneObject screen, TradeStartData opened)
    {
        var made = screen.Add(new TradeOfferScreen(opened));
        var page = screen.AddScrollingPage();
        page.AddTitle(opened.Owner?.Username ?? "");
        made.sides = page.AddColumn(0, name: "Offer");
        page.AddAction("Trades/CHOOSE", made.Choose);
        made.comment = page.AddField(I2Loc.Get("Trades/COMMENT"), limit: LongestComment, lines: 3);
        made.send = page.AddAction("Trades/SEND_TRADE", made.Send, ButtonLook.Main);
        made.Show();
    }

    void Show()
    {
        sides.Clear();
        TradesScreen.AddSides(sides, gives, new Dictionary<CollectibleModel, int> { [opened.Card] = 1 });
        send.Interactable = gives.Count > 0;
    }

    void Choose() => (tray ??= PopupTray.Add(Owner, new CollectiblesSelectionPopupController())).Show(new CollectiblesSelectionPopupData
    {
        SettingsKey = nameof(TradeOfferScreen), MinMargin = 160,
        CollectiblesData = new CollectiblesSelectionData
        {
            InitializationData = new CollectionInitializationData(ScreenTypes.CARDSGIVE_TARGETED, ProfileManager.Existing.ProfileId)
            {
                OtherUserProfileId = opened.Owner?.Id, DetailMode = CollectibleDetail.CollectibleDetailModeData.DefaultTrade,
                PermanentFilters = new Dictionary<string, object?> { ["untradable"] = false },
                CreationData = new() { LayerTypes = [LayerType.Type, LayerType.Status, LayerType.Restricted] },
            },
            SelectCount = MostCards, SelectedCollectibles = gives,
        },
        OnComplete = (chosen, _, _) =>
        {
            if (chosen is null) return;
            gives = chosen;
            Show();
        },
    });

    void Send() => Run(async _ =>
    {
        var offered = gives.ToDictionary(static card => card.Key.Id, static card => card.Value);
        var result = await Busy.While(() => NetworkUtility.Press($"offer {string.Join(' ', offered)} for {opened.Card.Id} of {opened.Owner?.Id}", press => TradeService.Instance.Create(
            opened.Owner?.Id ?? "", offered, new Dictionary<string, int> { [opened.Card.Id] = 1 }, comment.Text, press)));
        if (!result.IsSuccess)
        {
            TradeRefusals.Tell(result);
            return;
        }
        PopupManager.Instance?.ShowPassive(I2Loc.Get("Trades/SENT"), 1.5f);
        Navigator.Open(LayoutDefinitions.GetTradeScreen(), clearStack: true);
    });
}
