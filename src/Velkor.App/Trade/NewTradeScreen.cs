using Velkor.Collectibles;
using Velkor.Collection;
using Velkor.DisplayableItems;
using Velkor.Profile;
using Velkor.UI;

namespace Velkor.Trade;

/// <summary>How a trade begins.</summary>
/// <param name="Mode">By a card, or with somebody.</param>
/// <param name="Wanted">The card that is looked for, when it is known already.</param>
/// <param name="Given">One of the person's own cards that they want to give.</param>
public sealed record NewTradeData(TradeMode Mode, CollectibleModel? Wanted = null, CollectibleModel? Given = null, bool IsBulk = false);

/// <summary>Finds somebody to trade with: whoever has the card that is wanted, or anybody. Then the two sit down at the table.</summary>
sealed class NewTradeScreen(NewTradeData opened) : Component
{
    const float HeadHeight = 330, CardWidth = 196;

    CollectibleModel? wanted = opened.Wanted;
    SceneObject content = null!;

    public static void Build(SceneObject screen, NewTradeData opened)
    {
        var made = screen.Add(new NewTradeScreen(opened));
        made.content = screen.New("Content").Fill();
    }

    protected override void OnStart()
    {
        if (ProfileManager.Instance?.Current is null) return;
        if (opened.Mode == TradeMode.Open) ShowPeople(content.New("People").Fill(Space.One, Space.Six, Space.One, Space.One), ListType.Traders, AddHead(content, I2Loc.Get("Trades/SELECT_PARTNER")));
        else if (wanted is null) Run(_ => ChooseCard());
        else ShowPartners();
    }

    static SceneObject AddHead(SceneObject place, string title)
    {
        var head = place.New("Head").Top(Space.Six);
        var row = head.AddPage().AddRow(Space.Half).Fill();
        WayBack.Make(row);
        var label = row.AddHeadline(title).OneLine();
        label.SmallestFontSize = TypeSize.Body;
        label.Owner.Asks(0, flexibleWidth: 1);
        return head;
    }

    /// <summary>Any card there is can be wanted, also one that nobody here has yet.</summary>
    async Task ChooseCard()
    {
        content.Clear();
        var choice = content.New("Choice").Fill().Add<CollectiblesSelectionController>();
        var (chosen, _, _) = await choice.SelectCollectiblesAsync(new CollectiblesSelectionData
        {
            InitializationData = new CollectionInitializationData(ScreenTypes.ALL_COLLECTION, ProfileManager.Existing.ProfileId)
            {
                PermanentFilters = new Dictionary<string, object?> { ["untradable"] = false, ["availability"] = new[] { AvailabilityState.ForSale, AvailabilityState.SoldOut } },
                CreationData = new CollectibleCreationData
                {
                    AllowRotation = true, SelectionMode = SelectionMode.Single, SelectionOverrideLimit = 1, LayerTypes = [LayerType.Status, LayerType.Type, LayerType.Need, LayerType.Selection],
                },
            },
            TitleKey = "Trades/WANT_CARD", SelectCount = 1, MinimumSelectCount = 1, AcceptOnAnyCollectible = true, SelectedCollectibles = wanted is null ? new Dictionary<CollectibleModel, int>() : new Dictionary<CollectibleModel, int> { [wanted] = 1 },
        });
        if (IsDestroyed || !IsRunning) return;
        if (chosen is null)
        {
            NavigationManager.Existing.NavigateBackOrHome();
            return;
        }
        wanted = chosen.Keys.First();
        AnalyticsManager.Instance?.TrackEvent("blindtrade.find_user_button.select");
        ShowPartners();
    }

    void ShowPartners()
    {
        content.Clear();
        var card = wanted!;
        var area = content.New("Head").Top(HeadHeight, 0, Space.One, Space.One);
        var head = area.AddPage(0);
        head.AddGlow(Color.Parse("#FFB25E").WithAlpha(0.35f), 720, 720, Point.Left, -150, 0);
        var back = WayBack.Make(head.New("Way back").At(Point.TopLeft, Space.Touch, Space.Touch, Space.One - Space.ArrowInset, -8));
        // whoever has chosen the card here may choose another one
        back.HasStep = () => opened.Wanted is null;
        back.Within = () =>
        {
            if (opened.Wanted is not null) return false;
            Run(_ => ChooseCard());
            return true;
        };
        var place = head.AddCardPlace(CardWidth);
        place.Owner.Laid(Point.TopLeft, CardWidth, CardWidth * CardPlace.Shape, 88, -24, -4);
        place.Show(card);
        var words = head.AddColumn(Space.One, name: "Words").Fill(88 + CardWidth + 48, 48);
        var title = words.AddHeadline(I2Loc.Get("Trades/WHO_HAS", card.PrimaryName is { Length: > 0 } name && string.IsNullOrEmpty(card.SecondaryName) ? name : card.SecondaryName ?? card.FullName), 60);
        (title.MaxLines, title.SmallestFontSize) = (3, TypeSize.Title);
        var about = new[] { card.Parallel?.Name, card.CheckListNum > 0 ? I2Loc.Get("Cards/NUMBER", $"{card.CheckListNum}") : null, card.LimitedCount > 0 ? I2Loc.Get("Cards/IN_THE_WORLD", $"{card.LimitedCount}") : null };
        words.AddQuietText(string.Join(" · ", about.OfType<string>()), TypeSize.Body);
        ShowPeople(content.New("People").Fill(Space.One, HeadHeight, Space.One, Space.One), ListType.TradePartners, area);
    }

    void ShowPeople(SceneObject place, ListType type, SceneObject head)
    {
        head.MoveToFront();
        head.Add<FocusHead>();
        PeopleList.Make(place.AddPage(0), new ProfileFollowInitializationData(new ProfileViewModel(ProfileManager.Existing.Current), type)
        {
            TradeCollectibleId = wanted?.Id,
            OnSelected = chosen =>
            {
                var partner = new ProfileViewModel(chosen);
                if (TradeStart.IsUnable(partner)) return;
                var trade = new TradeModel(partner, opened.IsBulk) { Theirs = TradeStart.SideOf(wanted), Mine = TradeStart.SideOf(opened.Given) };
                Navigator.Open(LayoutDefinitions.GetTradeDetailScreen(new(trade) { NavigateBackToMainTradeScreenWhenTradeComplete = true }));
            },
        });
    }
}
