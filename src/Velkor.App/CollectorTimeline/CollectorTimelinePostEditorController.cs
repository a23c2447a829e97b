using Material.Icons;
using Velkor.Collectibles;
using Velkor.Collection;
using Velkor.CuratedCollections;
using Velkor.DisplayableItems;
using Velkor.Services;
using Velkor.Trade;
using Velkor.UI;

namespace Velkor.CollectorTimeline;

/// <summary>A leaf that is still empty: words, and cards or a list to tape to it. Nothing on it is lost before everybody sees it.</summary>
public sealed class CollectorTimelinePostEditorController : Component, IEditableInitializer
{
    /// <summary>What is to be shown.</summary>
    public sealed record Data(TimelinePostInfoType PostType)
    {
        /// <summary>Cards that lie there from the beginning.</summary>
        public IReadOnlyList<CollectibleModel> Collectibles { get; init; } = [];
        public CollectionInfo? Collection { get; init; }

        /// <summary>Told once everybody can see it, when the person is back where they were. Without it they go to their timeline.</summary>
        public Action<TimelinePostInfo>? OnCreated { get; init; }
    }

    const float CardWidth = 202;
    const int MostSeen = 8;

    readonly Data data;
    List<CollectibleModel> cards;
    CommentEntryView entry = null!;
    SceneObject grid = null!;
    Label chosen = null!;
    Button? clear;
    Popup? rules;
    bool isSent;

    CollectorTimelinePostEditorController(Data data) => (this.data, cards) = (data, [.. data.Collectibles]);

    static int MostCards => ConfigManager.Get(ConfigSection.Config, "CollectorTimelinePostCollectiblesLimit", 20);

    bool IsList => data.PostType != TimelinePostInfoType.Regular;

    ListSectionType ListType => data.PostType == TimelinePostInfoType.WishList ? ListSectionType.Wishlist : ListSectionType.Tradelist;

    public static void Build(SceneObject screen, Data data)
    {
        var made = screen.Add(new CollectorTimelinePostEditorController(data));
        made.Make();
        made.FetchList();
        if (!Authorization.AuthorizationManager.HasWarnedCommentRules) made.rules = PopupManager.Existing.InstantiateCommunityGuidelinesPopup(cancelCallback: static () => Navigator.NavigateBack());
    }

    void Make()
    {
        var leaf = Owner.AddScrollingPage(Space.One, Space.One).AddPaper(PaperCut.Sheet, 18);
        leaf.Stacked(Axis.Vertical, Space.One, new Margins(Space.OneAndHalf));
        if (OwnProfile.Current.Model is { } me) leaf.AddPerson(76).Show(me, I2Loc.Get(data.PostType switch
        {
            TimelinePostInfoType.WishList => "Common/MY_WISH_LIST",
            TimelinePostInfoType.TradeList => "Common/MY_TRADE_LIST",
            TimelinePostInfoType.Curated => "CollectorTimeline/KIND_COLLECTION",
            _ => "CollectorTimeline/KIND_CARDS",
        }));
        entry = CommentEntryView.Make(leaf, I2Loc.Get("CollectorTimeline/WORDS"), ConfigManager.Get(ConfigSection.Config, "CollectorTimelinePostCharacterLimit", 200), AddCards);
        entry.IsInputValid = () => UIUtility.SaysSomething(entry.Text) || cards.Count > 0 || IsList;
        entry.Submitted.Add(text => Run(_ => Send(text)));
        entry.Cancelled.Add(static () => Navigator.NavigateBack());
        ShowCards();
    }

    // nothing that was put on it is lost by another language
    protected override void OnCreate() => this.Hear<LanguageChangedEvent>(_ =>
    {
        var words = entry.Text;
        Owner.Clear();
        Make();
        entry.Text = words;
    });

    // the list may have been changed where it was looked at
    protected override void OnEnable()
    {
        if (grid is not null) FetchList();
    }

    protected override void OnDestroy() => rules?.Close();

    void FetchList()
    {
        if (IsList) Run(async token =>
        {
            // without an answer what was there before stays
            if (await FindList(token) is not { } list) return;
            cards = list.Seen;
            ShowCards();
        });
    }

    void OpenList()
    {
        if (data.Collection is { } collection)
        {
            Navigator.Open(LayoutDefinitions.GetUserCuratedCollectionScreen(collection.OwnerProfileId, collection.Id));
            return;
        }
        AnalyticsManager.Instance?.TrackEvent(ListType == ListSectionType.Wishlist ? "collector_timeline.post_wishlist_open" : "collector_timeline.post_tradelist_open");
        Navigator.Open(LayoutDefinitions.GetOtherUserCardListScreen(OwnProfile.Current.Model!, ListType, LayoutTemplate.DisplayMode.Small));
    }

    void AddCards(SceneObject column)
    {
        var head = column.AddRow(Space.One, name: "Chosen");
        head.Get<StackGroup>()!.Align = Point.Left;
        chosen = head.AddQuietText("").OneLine();
        chosen.Owner.Asks(0, flexibleWidth: 1);
        grid = column.New("Cards").Asks(width: 0);
        if (IsList) grid.Pressable(OpenList).Label = I2Loc.Get("CollectorTimeline/OPEN_LIST");
        else
        {
            head.Asks(height: Space.Touch);
            clear = head.AddAction("CollectorTimeline/TAKE_ALL_OFF", () =>
            {
                cards.Clear();
                ShowCards();
            }, ButtonLook.Quiet);
        }
        grid.Add(new GridGroup { Cell = new(CardWidth, CardWidth * CardPlace.Shape), Spacing = new(Space.One, Space.OneAndHalf) });
    }

    void ShowCards()
    {
        grid.Clear();
        chosen.Text = IsList ? data.Collection?.Name ?? "" : MostCards > 0 ? $"{I2Loc.Get("Common/SELECTED_U")}: {cards.Count}/{MostCards}" : $"{cards.Count}";
        chosen.Owner.Parent!.SetActive(chosen.Text != "");
        clear?.Owner.SetActive(cards.Count > 1);
        foreach (var (index, card) in cards.Take(IsList ? MostSeen : int.MaxValue).Index()) AddCard(card, index);
        if (!IsList && (MostCards <= 0 || cards.Count < MostCards)) AddMore();
        grid.SetActive(cards.Count > 0 || !IsList);
        entry.Refresh();
    }

    void AddCard(CollectibleModel card, int index)
    {
        var place = grid.New("Place");
        var shown = place.New("Card").Laid(Point.Centre, CardWidth, CardWidth * CardPlace.Shape, turn: index % 3 - 1).Add<CardPlace>();
        shown.ShowsTag = false;
        if (data.PostType == TimelinePostInfoType.WishList)
        {
            shown.ShowPrint(card);
            return;
        }
        shown.Show(card);
        place.AddTape(Point.Top, 78, 0, 12, index % 2 == 0 ? -5 : 4);
        if (IsList) return;
        var off = place.AddPanel("Take off", Theme.Current.Background, 26, 4).At(Point.TopRight, 52, 52, 8, 8);
        off.AddIcon(MaterialIconKind.Close, 30, Color.White).Owner.At(Point.Centre, 30, 30);
        off.Reaches(52);
        off.Pressable(() =>
        {
            cards.Remove(card);
            ShowCards();
        }).Label = I2Loc.Get("CollectorTimeline/TAKE_OFF", card.FullName);
    }

    void AddMore()
    {
        var add = grid.New("Add");
        add.Add(new Panel { Color = Color.Clear, LineColor = Theme.Paper.Line, LineWidth = 3, Radius = 12 });
        add.AddIcon(MaterialIconKind.Plus, 72).Owner.At(Point.Centre, 72, 72, 0, 20);
        var most = add.AddQuietText(MostCards > 0 ? I2Loc.Get("CollectorTimeline/UP_TO", $"{MostCards}") : "", align: Engine.Text.TextAlign.Centre).OneLine();
        most.Owner.Bottom(50, 44);
        add.Pressable(ChooseCards).Label = I2Loc.Get("CollectorTimeline/SELECT_COLLECTIBLES");
    }

    void ChooseCards()
    {
        AnalyticsManager.Instance?.TrackEvent("collector_timeline.add_post.add_collectibles_clicked");
        Navigator.Open(LayoutDefinitions.GetCollectiblesSelectionScreen("CollectorTimeline/SELECT_COLLECTIBLES", new()
        {
            InitializationData = new CollectionInitializationData(ScreenTypes.ALL_COLLECTION, ProfileManager.Existing.ProfileId)
            {
                PermanentFilters = new Dictionary<string, object?> { ["availability"] = new Dictionary<string, object?> { ["ne"] = AvailabilityState.ComingSoon } }, RetainCategoryFilterKey = true,
                CreationData = new CollectibleCreationData
                {
                    AllowRotation = true, SelectionMode = SelectionMode.Single, SelectionOverrideLimit = 1, LayerTypes = [LayerType.Count, LayerType.Need, LayerType.Selection, LayerType.Type],
                },
            },
            CollectionModes = CardBinders.All,
            PreviewModes = [ViewMode.GRID, ViewMode.ICONS], MaxInstanceCount = 1, MinimumSelectCount = 1, SelectCount = MostCards > 0 ? MostCards : null, SelectedCollectibles = cards.ToDictionary(static card => card, static _ => 1),
            // a choice that was given up leaves what lay there before
            OnComplete = (picked, _, _) =>
            {
                if (picked is not { Count: > 0 } || IsDestroyed) return;
                cards = [.. picked.Keys];
                ShowCards();
            },
        }));
    }

    /// <summary>The first cards of the list that is shown, and how many are on it; none when it can't be had.</summary>
    async Task<(List<CollectibleModel> Seen, List<string> Ids, int Total)?> FindList(CancellationToken token)
    {
        if (data.Collection is { } collection)
        {
            var found = await CuratedCollectionsService.Instance.GetCollectionsDetailedInfo(collection.Id, token);
            if (!found.IsSuccess) return Fail(found);
            List<string> ids = [.. (found.Data?.Cards ?? []).Take(MostCards > 0 ? MostCards : int.MaxValue)];
            var models = await CollectibleManager.Existing.GetCollectiblesByIdAsync(ids, ProfileManager.Existing.ProfileId, nameof(CollectorTimeline), token);
            return ([.. ids.Select(id => models?.GetValueOrDefault(id)).OfType<CollectibleModel>()], ids, found.Data?.Cards.Count ?? 0);
        }
        var list = await TradeLists.Fetch(null, ListType, token);
        if (!list.HasData) return Fail(list);
        List<CollectibleModel> first = [.. list.Data.Things.Take(MostCards > 0 ? MostCards : int.MaxValue)];
        return (first, first.ConvertAll(static card => card.Id), list.Data.TotalCount ?? list.Data.Things.Count);

        static (List<CollectibleModel>, List<string>, int)? Fail(ServiceResult result)
        {
            PopupManager.Existing.DisplayServerErrorPopup(result, CuratedCollections.CollectionNames.Refusals);
            return null;
        }
    }

    async Task Send(string text)
    {
        var draft = new TimelineDraft(data.PostType, text.Trim(), cards.ConvertAll(static card => card.Id), cards.Count, data.Collection?.Id);
        if (IsList)
        {
            // the list may have changed since it was opened
            if (await Busy.While(() => FindList(Alive)) is not { } list) return;
            if (list.Ids.Count == 0)
            {
                PopupManager.Existing.Instantiate(I2Loc.Get(data.PostType switch
                {
                    TimelinePostInfoType.WishList => "CollectorTimeline/NO_WISHES",
                    TimelinePostInfoType.TradeList => "CollectorTimeline/NO_TRADES",
                    _ => "CollectorTimeline/NO_CARDS",
                }), null, I2Loc.Get("CollectorTimeline/OPEN_LIST"), I2Loc.Get("Common/Cancel"), OpenList);
                return;
            }
            draft = draft with { Cards = list.Ids, Total = list.Total };
        }
        // the same leaf again is the one whose answer was lost
        var result = await Busy.While(() => NetworkUtility.Press($"show {draft.Type} {draft.Text} {string.Join(' ', draft.Cards)}", press => CollectorTimelineService.Instance.AddPost(draft, press)));
        if (!result.HasData)
        {
            PopupManager.Existing.DisplayServerErrorPopup(result, CollectorTimelineService.Refusals, "Common/NEW_POST");
            return;
        }
        isSent = true;
        var post = result.Data;
        AnalyticsManager.Instance?.Track("collector_timeline.post_added", "collectibles_mode", post.Type.ToString().ToLowerInvariant(), "post_id", post.Id, "comment", post.Text,
            "added_collectibles", ConfigManager.Get(ConfigSection.Config, "CollectorTimelineCollectiblesAnalytics", true) ? string.Join(';', post.CardIds) : "");
        if (data.OnCreated is { } told)
        {
            Navigator.NavigateBack();
            told(post);
        }
        // whoever has shown a collection begins anew on their timeline
        else Navigator.Open(LayoutDefinitions.GetCollectorTimelinePostsScreen(ProfileManager.Existing.ProfileId, post.Id), clearStack: data.Collection is not null, removeCurrent: true);
    }

    public async Task<bool> TryHaltAsync()
    {
        if (isSent || (string.IsNullOrWhiteSpace(entry.Text) && (IsList || cards.SequenceEqual(data.Collectibles)))) return true;
        var asked = PopupManager.Existing.Instantiate(I2Loc.Get("CollectorTimeline/DISCARD"), I2Loc.Get("Common/ARE_YOU_SURE"), I2Loc.Get("Common/Yes"), I2Loc.Get("Common/Cancel"));
        return asked is null || await asked.Ended == PopupEnd.Confirmed;
    }
}
