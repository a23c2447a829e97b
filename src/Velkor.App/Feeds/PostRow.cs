using Material.Icons;
using Velkor.Services;
using Velkor.Trade;
using Velkor.UI;

namespace Velkor.Feeds;

/// <summary>What somebody has said, on a slip, with all that can be done about it. Answers hang on a thread.</summary>
sealed class PostRow : Component
{
    public const float UsualHeight = 190;
    const float Indent = 72, FootHeight = 68;

    static readonly Color twine = Color.Parse("#D9A441");

    Slip slip = null!;
    SceneObject foot = null!, thread = null!, source = null!;
    Label sourceTitle = null!;
    FeedTalk talk = null!;
    FeedPostModel post = null!;
    string? shown, liking;

    public static void Build(SceneObject row, FeedTalk talk)
    {
        var made = row.Add<PostRow>();
        made.talk = talk;
        made.thread = row.AddPanel("Thread", twine, 2);
        made.thread.Add<LayoutElement>().IgnoreLayout = true;
        (made.thread.Transform.AnchorMin, made.thread.Transform.AnchorMax) = (Point.BottomLeft, Point.TopLeft);
        made.thread.Transform.SetOffsets(new(26, 0), new(31, 0));
        made.slip = row.AddSlip();
        if (!talk.IsThread) made.slip.Owner.Pressable(made.OpenThread);
        made.slip.OpensFace(made.OpenAuthor);
        made.source = made.slip.Owner.AddRow(Space.Half, name: "Source");
        made.source.AddIcon(MaterialIconKind.SubdirectoryArrowRight, 32, Theme.Paper.QuietText);
        made.sourceTitle = made.source.AddQuietText("").OneLine();
        if (talk.ShowsSource) made.source.Pressable(() => ThreadScreen.OpenSource(made.post));
        made.foot = made.slip.Owner.AddRow(Space.Half, new Margins(-Space.One, 0), "Foot").Asks(height: FootHeight);
        made.foot.Get<StackGroup>()!.Align = Point.Left;
    }

    public void Show(FeedPostModel next)
    {
        // whoever has pressed a heart goes on there, and not with what somebody else has said
        if (shown != next.Id) foot.Clear();
        (post, shown) = (next, next.Id);
        var isAnswer = talk.IsThread && next.ParentId is not null;
        Owner.Stacked(Axis.Vertical, 0, new Margins(isAnswer ? Indent : Space.One, Space.One, 0, 0));
        thread.SetActive(isAnswer);
        slip.Show(next.Author, next.Text, UIUtility.GetShortTimestamp(next.CreatedAt));
        slip.Mark(talk.Search);
        source.SetActive(talk.ShowsSource && next.SourceTitle is not null);
        sourceTitle.Text = next.SourceTitle ?? "";
        source.Get<Button>()?.Label = sourceTitle.Text;
        ContentArea.Refill(foot, FillFoot);
    }

    void FillFoot()
    {
        if (talk.ShowsSource)
        {
            foot.AddSign(MaterialIconKind.CommentOutline, $"{post.ReplyCount}", I2Loc.Get("Feed/ANSWERS"), OpenThread);
            if (!post.HasBeenViewed) foot.AddBadge(I2Loc.Get("Feed/NEW_REPLIES"));
            foot.New("Spring").Asks(0, 0, 1);
            if (post.IsUserPost) AddRemoval();
            return;
        }
        // nobody likes what they have said themselves, but they see who does
        if (!post.IsUserPost || post.LikersCount > 0) AddHeart();
        if (!talk.IsThread && (talk.IsOpen || post.ReplyCount > 0))
        {
            var answers = post.ReplyCount > 0 ? I2Loc.GetPlural("Feed/ANSWER_COUNT", post.ReplyCount) : I2Loc.Get("Feed/REPLY");
            foot.AddSign(MaterialIconKind.CommentOutline, answers, answers, Reply);
        }
        else if (talk is { IsThread: true, IsOpen: true } && !post.IsUserPost) foot.AddSign(MaterialIconKind.ReplyOutline, "", I2Loc.Get("Feed/REPLY"), () => talk.Write(post));
        foot.New("Spring").Asks(0, 0, 1);
        if (post.IsUserPost)
        {
            AddRemoval();
            return;
        }
        var trading = FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_TRADE);
        if (trading != FeatureState.Off) foot.AddSign(MaterialIconKind.SwapHorizontal, I2Loc.Get("Feed/TRADE"), I2Loc.Get("Feed/TRADE"), BeginTrade).Interactable = trading == FeatureState.On;
        foot.AddSign(MaterialIconKind.FlagOutline, "", I2Loc.Get("Social/Flag Comment?"), () => talk.Report(post));
    }

    void AddHeart() => foot.AddSign(post.Liked ? MaterialIconKind.Heart : MaterialIconKind.HeartOutline, post.LikersCount > 0 ? $"{post.LikersCount}" : "",
        I2Loc.Get(post.Liked ? "Feed/UNLIKE" : "Feed/LIKE"), ToggleLike, post.Liked ? Sticker.Red : null).Interactable = !post.IsUserPost;

    void AddRemoval() => foot.AddSign(MaterialIconKind.DeleteOutline, "", I2Loc.Get("Social/Remove Comment?"), () => talk.Remove(post));

    void OpenThread()
    {
        talk.Track("Feed.comment.clicked", post);
        Navigator.Open(LayoutDefinitions.GetThreadsScreen(new(post.Id, talk.ShowsSource)));
    }

    void OpenAuthor() => Navigator.Open(post.IsUserPost ? LayoutDefinitions.GetLocalUserProfileScreen(OwnProfile.Current.Model) : LayoutDefinitions.GetOtherUserProfileScreen(post.Author));

    void Reply()
    {
        if (post.ReplyCount > 0) OpenThread();
        else talk.Write(post);
    }

    void BeginTrade()
    {
        if (TradeStart.IsClosed("Feed.trade_clicked", BeginTrade)) return;
        if (talk.IsThread) talk.Track("Feed.threaded_comment.trade", post, "feed_user_id", post.ProfileId);
        else talk.Track("Feed.trade_clicked", post, "feed_user_id", post.ProfileId, "online_status", post.Author.Status);
        Navigator.Open(LayoutDefinitions.GetTradeDetailScreen(new(new TradeModel(post.Author, isBulk: false)) { PostComment = new(post.Text, post.ProfileId, post.CreatedAt) }));
    }

    // seen at once, and taken back when the server doesn't agree
    void ToggleLike() => RoutineManager.Start(async _ =>
    {
        // the row may show another comment before the answer comes
        var before = post;
        if (liking == before.Id) return;
        var isLiked = !before.Liked;
        liking = before.Id;
        talk.Replace(before with { Liked = isLiked, LikersCount = Math.Max(0, before.LikersCount + (isLiked ? 1 : -1)) });
        var result = await FeedService.Instance.LikePost(before.Id, isLiked);
        if (liking == before.Id) liking = null;
        if (result.IsSuccess)
        {
            talk.Track(talk.IsThread ? "Feed.threaded_comment.liked" : "Feed.liked_comment", before, "feed_user_id", before.ProfileId, "like", $"{isLiked}");
            return;
        }
        talk.Replace(before);
        if (result.ServerCode == ErrorCodes.NOT_FOUND_IN_DATABASE) talk.Renew();
        PopupManager.Instance?.DisplayServerErrorPopup(result, FeedTalk.Refusals);
    });
}
