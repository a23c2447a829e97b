using Material.Icons;
using Velkor.CollectibleDetail;
using Velkor.Profile;
using Velkor.UI;

namespace Velkor.CollectorTimeline;

/// <summary>A leaf on which somebody shows something: cards are taped to it, wishes printed.</summary>
sealed class CollectorTimelinePostView : Component
{
    public const float UsualHeight = 700;

    /// <summary>How many cards are seen before somebody asks for more. Of a list there are never more: it opens as a whole.</summary>
    public const int Folded = 8;

    const int Columns = 4;
    const float CardWidth = 152, FaceSize = 76;

    readonly List<(CardPlace Card, SceneObject Tape)> places = [];
    CollectorTimelinePostsController timeline = null!;
    PersonLine person = null!;
    Label text = null!, kind = null!, rest = null!;
    SceneObject grid = null!, veil = null!;
    ExtendedLikeButton like = null!;
    Button trade = null!, fold = null!;
    TimelinePostInfo? post;

    bool IsOpen => timeline.Unfolded.Contains(post!.Id);

    public static void Build(SceneObject row, CollectorTimelinePostsController timeline)
    {
        row.Stacked(Axis.Vertical, 0, new Margins(0, 0, 0, Space.Half));
        var leaf = row.AddPaper(PaperCut.Sheet, 14);
        leaf.Stacked(Axis.Vertical, Space.One, new Margins(Space.OneAndHalf, Space.One, Space.OneAndHalf, Space.One));
        var made = row.Add<CollectorTimelinePostView>();
        made.timeline = timeline;
        var head = leaf.AddRow(0, new Margins(0, 0, -Space.IconInset, 0), "Head").Asks(height: 88);
        made.person = head.AddPerson(FaceSize);
        made.person.Owner.Pressable(made.OpenAuthor);
        head.AddIconButton(MaterialIconKind.DotsHorizontal, "", () => timeline.OpenMenu(made.post!)).Localized("Common/MORE");
        made.text = leaf.AddText("", 34);
        made.text.Owner.Asks(0, flexibleWidth: 1);
        made.kind = leaf.AddQuietText("").OneLine();
        made.grid = leaf.New("Cards").Asks(width: 0);
        made.grid.Add(new GridGroup { Columns = Columns, Spacing = new(Space.One, Space.OneAndHalf), Cell = new(CardWidth, CardWidth * CardPlace.Shape), Align = Point.Top });
        made.fold = leaf.AddAction("Trades/SHOW_FEWER", () => made.Open(false), ButtonLook.Quiet);
        var foot = leaf.AddRow(Space.Half, new Margins(-Space.One, 0, 0, 0), "Foot");
        foot.Get<StackGroup>()!.Align = Point.Left;
        made.like = ExtendedLikeButton.Make(foot);
        made.like.Owner.Asks(0, flexibleWidth: 1);
        made.like.Clicked.Add(_ => timeline.ToggleLike(made.post!));
        made.like.CounterClicked.Add(() => timeline.ShowLikers(made.post!));
        made.trade = foot.AddAction("Feed/TRADE", () => timeline.Trade(made.post!), ButtonLook.Plain, MaterialIconKind.SwapHorizontal);
        made.trade.Owner.Asks(height: 72);
    }

    public void Show(TimelinePostInfo next)
    {
        post = next;
        if (next.Author is { } author) person.Show(author, UIUtility.GetTimestamp(next.CreatedAt));
        person.Owner.Get<Button>()!.Label = next.Author?.Username ?? "";
        text.Text = next.Text;
        text.Owner.SetActive(next.Text != "");
        kind.Text = next.Type switch
        {
            TimelinePostInfoType.WishList => I2Loc.Get("Common/WISHLIST_U"),
            TimelinePostInfoType.TradeList => I2Loc.Get("Common/TRADELIST_U"),
            TimelinePostInfoType.Curated => I2Loc.Get("Common/CURATED_LIST_U"),
            _ => "",
        };
        kind.Owner.SetActive(kind.Text != "");
        ShowCards();
        like.Show(next.LikedByMe, next.NumLikers, next.IsMine ? ExtendedLikeButtonState.READ_ONLY : ExtendedLikeButtonState.REGULAR, next.RecentLiker);
        trade.Owner.SetActive(!next.IsMine && FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_TRADE) == FeatureState.On);
        like.Owner.Parent!.SetActive(!next.IsMine || next.NumLikers > 0);
    }

    void ShowCards()
    {
        var cards = post!.Cards;
        var seen = IsOpen ? cards.Count : Math.Min(cards.Count, Folded);
        while (places.Count < seen) places.Add(AddPlace(places.Count));
        for (var i = 0; i < places.Count; i++)
        {
            var (card, tape) = places[i];
            card.Owner.Parent!.SetActive(i < seen);
            if (i >= seen)
            {
                card.Clear();
                continue;
            }
            tape.SetActive(post.Type != TimelinePostInfoType.WishList);
            if (post.Type == TimelinePostInfoType.WishList) card.ShowPrint(cards[i]);
            else card.Show(cards[i]);
            card.Owner.Get<Button>()!.Label = cards[i].FullName;
        }
        grid.SetActive(seen > 0);
        fold.Owner.SetActive(IsOpen);
        ShowRest(seen);
    }

    /// <summary>The last place says how many more there are, itself included.</summary>
    void ShowRest(int seen)
    {
        var more = post!.CardCount - seen;
        veil?.SetActive(more > 0 && seen > 0);
        if (more <= 0 || seen == 0) return;
        veil ??= AddVeil();
        veil.SetParent(places[seen - 1].Card.Owner.Parent!);
        veil.Fill();
        rest.Text = veil.Get<Button>()!.Label = $"+{more + 1}";
    }

    SceneObject AddVeil()
    {
        var item = places[0].Card.Owner.Parent!.AddPanel("More", Theme.Current.Background.WithAlpha(0.74f), 10);
        rest = item.AddHeadline("", 60, Color.White, Engine.Text.TextAlign.Centre);
        rest.Owner.Fill();
        item.Pressable(() => Open(true));
        return item;
    }

    (CardPlace, SceneObject) AddPlace(int index)
    {
        var place = grid.New("Place");
        var card = place.New("Card").Laid(Point.Centre, CardWidth, CardWidth * CardPlace.Shape, turn: index % 3 - 1).Add<CardPlace>();
        card.ShowsTag = false;
        card.Owner.Pressable(() => Look(index));
        return (card, place.AddTape(Point.Top, 58, 0, 9, index % 2 == 0 ? -5 : 4));
    }

    /// <summary>A list is opened as a whole, cards one by one.</summary>
    void Look(int index)
    {
        if (post!.Type != TimelinePostInfoType.Regular) timeline.Open(post);
        else new CollectibleDetailInitializationData(CollectibleDetailModeData.CollectorTimeline) { CollectibleList = post.Cards, StartIndex = index }.Open();
    }

    void Open(bool opens)
    {
        if (post!.Type != TimelinePostInfoType.Regular)
        {
            timeline.Open(post);
            return;
        }
        if (opens) timeline.Unfolded.Add(post.Id);
        else timeline.Unfolded.Remove(post.Id);
        ShowCards();
        timeline.OnExpanding(post, opens);
    }

    void OpenAuthor()
    {
        if (post!.IsMine) Navigator.Open(LayoutDefinitions.GetLocalUserProfileScreen(OwnProfile.Current.Model));
        else if (post.Author is { } author) Navigator.Open(LayoutDefinitions.GetOtherUserProfileScreen(author));
    }

    /// <summary>Gives back the pictures that it holds.</summary>
    public void Hide()
    {
        foreach (var (card, _) in places) card.Clear();
    }
}
