using Material.Icons;
using Velkor.CollectibleDetail;
using Velkor.Collectibles;
using Velkor.Collection;
using Velkor.DisplayableItems;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Trade;

using Side = IReadOnlyDictionary<CollectibleModel, int>;

/// <summary>What one of the two gives: cards that can be looked at, or changed by choosing others out of their binder.</summary>
sealed class TradeSide : Component
{
    static readonly PlayerPrefRecord<string> layout = new("TRADE_SIDE_TABLE_SLOT_VIEW_MODE_KEY", "");

    /// <summary>So many lie beside each other as they are.</summary>
    const int ManyCards = 4;

    SceneObject trays = null!;
    Label title = null!, count = null!;
    SceneObject edit = null!, spread = null!, counter = null!;
    CopyCounter copies = null!;
    OpenPlace open = null!;
    CollectiblesSelectionPopupController? tray;
    TradeModel trade = null!;
    bool isMine, isEditable;

    public CardSpread Cards { get; private set; } = null!;

    /// <summary>Told when the person wants the cards to lie in another way: both sides follow.</summary>
    public Signal LayoutChanged { get; } = new();
    public Signal<Side> Chosen { get; } = new();
    public Signal MostWanted { get; } = new();

    Side Content => isMine ? trade.Mine : trade.Theirs;

    /// <param name="trays">Where the choice of cards rises: all of the screen.</param>
    public static TradeSide Make(SceneObject cloth, SceneObject trays, bool isMine)
    {
        var item = cloth.New(isMine ? "Mine" : "Theirs");
        var made = item.Add<TradeSide>();
        (made.trays, made.isMine) = (trays, isMine);
        var caption = item.AddRow(Space.One, name: "Caption").Top(Space.Touch);
        made.title = caption.AddHeadline("").OneLine().Localized(isMine ? "Trades/TRADE_AWAY" : "Trades/TRADE_RECEIVE");
        made.title.Owner.Asks(0, flexibleWidth: 1);
        made.count = caption.AddText("", TypeSize.Body, weight: Kit.Bold).OneLine();
        made.spread = caption.AddIconButton(MaterialIconKind.ViewGridOutline, "", made.ChangeLayout, Color.White).Localized("Trades/LAYOUT").Owner;
        made.edit = caption.AddIconButton(MaterialIconKind.PencilOutline, "", made.Choose, Color.White).Owner;
        var cards = item.New("Cards").Fill(0, Space.Touch);
        made.Cards = cards.Add(new CardSpread { Smallest = 153, Pressed = made.Look });
        made.open = cards.AddOpenPlace(null, " ", made.Choose);
        made.copies = CopyCounter.Make(item, made.Count, made.MostWanted.Invoke);
        made.counter = made.copies.Owner.At(Point.BottomLeft, CopyCounter.Width, CopyCounter.Height, 180, 20);
        return made;
    }

    public void Place(float x, float y, float width, float height, float largest, bool endsRight)
    {
        Owner.At(Point.TopLeft, width, height, x, -y);
        var isWide = largest > 300;
        Cards.Largest = largest;
        Cards.IsGrid = layout.p_Value == "" ? isWide : layout.p_Value == "grid";
        // it shows how they would lie then
        spread.GetBelow<VectorIcon>(withInactive: true)!.Path = Icons.Path(Cards.IsGrid ? MaterialIconKind.ViewCarouselOutline : MaterialIconKind.ViewGridOutline);
        Cards.EndsRight = endsRight;
        title.Align = endsRight ? TextAlign.Right : TextAlign.Left;
        // its number stands beside it on both sides, and not between the two
        var takesRest = endsRight || !isWide;
        title.Owner.Get<LayoutElement>()!.PreferredWidth = takesRest ? 0 : null;
        title.Owner.Asks(flexibleWidth: takesRest ? 1 : 0);
        Cards.Arrange();
        counter.At(Point.BottomLeft, CopyCounter.Width, CopyCounter.Height, endsRight ? Math.Max(0, width - Cards.Used - CopyCounter.Width - 40) : Cards.Used + 40, 20);
    }

    public void Show(TradeModel shown, bool canChange)
    {
        (trade, isEditable) = (shown, canChange);
        var most = shown.IsBulk ? 1 : TradeManager.MAX_TARGETED_TRADE_COLLECTIBLE_COUNT;
        var used = shown.IsBulk ? Content.Count : Content.Values.Sum();
        count.Text = shown.IsBulk ? "" : $"{used} / {most}";
        spread.SetActive(Content.Values.Sum() > ManyCards && !shown.IsBulk);
        edit.SetActive(isEditable && Content.Count > 0);
        Cards.Open = isEditable && used < most ? open.Owner : null;
        open.Owner.SetActive(Cards.Open is not null);
        var name = isMine ? I2Loc.Get("Trades/MY_CARDS") : I2Loc.Get("Trades/FROM_PARTNER", shown.Other.Username);
        open.Owner.GetBelow<Label>(withInactive: true)!.Text = open.Owner.Get<Button>()!.Label = name;
        edit.Get<Button>()!.Label = name;
        Cards.Show(Content, shown.IsBulk);
        counter.SetActive(shown.IsBulk && isEditable && Content.Count > 0);
        if (counter.ActiveSelf) copies.Show(Content.Values.First(), MostCopies, trade.HasCards);
    }

    /// <summary>Moves the keyboard to where cards are chosen.</summary>
    public void Select() => (open.Owner.ActiveSelf ? open.Owner : edit).Get<Button>()!.Select();

    /// <summary>How much of the width the cards take, with the counter beside them.</summary>
    public float Taken => Cards.Used + (counter.ActiveSelf ? CopyCounter.Width + 40 : 0);

    /// <summary>The most copies of a bulk trade that this side can give.</summary>
    public int MostCopies => Content.Count == 0 ? 0 : Math.Min(TradeManager.BulkLimit, FreeCopies(Content.Keys.First()));

    /// <summary>What somebody has of a card and need not keep.</summary>
    public static int FreeCopies(CollectibleModel card) => Math.Max(0, card.OwnedCount - card.RestrictedCount);

    void Count(int number) => Chosen.Invoke(new Dictionary<CollectibleModel, int> { [Content.Keys.First()] = number });

    void ChangeLayout()
    {
        layout.p_Value = Cards.IsGrid ? "horizontalScroll" : "grid";
        AnalyticsManager.Instance?.TrackEvent("tradetable.view_change_button.select");
        LayoutChanged.Invoke();
    }

    void Look(CollectibleModel card)
    {
        var cards = Content.Keys.ToList();
        new CollectibleDetailInitializationData(CollectibleDetailModeData.DefaultTrade) { CollectibleList = cards, StartIndex = cards.IndexOf(card) }.Open();
    }

    void Choose()
    {
        var (owner, other) = isMine ? (ProfileManager.Existing.ProfileId, trade.Other.Id) : (trade.Other.Id, ProfileManager.Existing.ProfileId);
        (tray ??= PopupTray.Add(trays, new CollectiblesSelectionPopupController())).Show(new CollectiblesSelectionPopupData
        {
            SettingsKey = nameof(TradeSide), MinMargin = 160,
            CollectiblesData = new CollectiblesSelectionData
            {
                InitializationData = new CollectionInitializationData(isMine ? ScreenTypes.CARDSGIVE_TARGETED : ScreenTypes.CARDGET_TARGETED, owner)
                {
                    OtherUserProfileId = other, DetailMode = CollectibleDetailModeData.DefaultTrade, DefaultSortName = "Common/Duplicates", RetainCategoryFilterKey = true,
                    PermanentFilters = new Dictionary<string, object?> { ["untradable"] = false, ["availability"] = new[] { AvailabilityState.ForSale, AvailabilityState.SoldOut } },
                    CreationData = new CollectibleCreationData
                    {
                        AllowRotation = true, LeavesOwner = true, ShowNotOwned = ConfigManager.Get(ConfigSection.Config, "MarkTradeUnownedCollectibles", false),
                        SelectionMode = trade.IsBulk ? SelectionMode.Single : SelectionMode.Default,
                        LayerTypes = [LayerType.Status, LayerType.Type, LayerType.Need, LayerType.Selection, LayerType.Count, LayerType.Restricted],
                    },
                },
                TitleKey = "Cards/Cards", MinimumSelectCount = 1, AcceptOnAnyCollectible = false,
                SelectCount = trade.IsBulk ? 1 : TradeManager.MAX_TARGETED_TRADE_COLLECTIBLE_COUNT,
                // nobody gives a card for itself
                BlockedCollectibles = (isMine ? trade.Theirs : trade.Mine).Keys.ToDictionary(static card => card.Id, static _ => int.MaxValue),
                SelectedCollectibles = trade.IsBulk ? Content.ToDictionary(static entry => entry.Key, static _ => 1) : Content,
            },
            OnComplete = (chosen, _, _) =>
            {
                if (chosen is null) return;
                var kept = trade.IsBulk && Content.Count > 0 ? Content.Values.First() : 1;
                Chosen.Invoke(trade.IsBulk ? chosen.ToDictionary(static entry => entry.Key, entry => Math.Clamp(kept, 1, Math.Max(1, FreeCopies(entry.Key)))) : TradeModel.InOrder(chosen));
            },
        });
    }
}
