using Material.Icons;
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
    bool isLiking;

    public static void Build(SceneObject row, FeedTalk talk)
    {
        var made = row.Add<PostRow>();
        made.talk = talk;
        made.thread = row.AddPanel("Thread", twine, 2);
        made.thread.Add<LayoutElement>().IgnoreLayout = true;
        (made.thread.Transform.AnchorMin, made.thread.Transform.AnchorMax) = (Point.BottomLeft, Point.TopLeft);
        made.thread.Transform.SetOffsets(new(26, 0), new(31, 0));
        made.slip = row.AddSlip();
        made.slip.Owner.Pressable(made.OpenThread);
        made.slip.OpensFace(made.OpenAuthor);
        made.source = made.slip.Owner.AddRow(Space.Half, name: "Source");
        made.source.AddIcon(MaterialIconKind.SubdirectoryArrowRight, 32, Theme.Paper.QuietText);
        made.sourceTitle = made.source.AddQuietText("").OneLine();
        made.foot = made.slip.Owner.AddRow(Space.Half, new Margins(-Space.One, 0), "Foot").Asks(height: FootHeight);
        made.foot.Get<StackGroup>()!.Align = Point.Left;
    }

    public void Show(FeedPostModel next)
    {
        post = next;
        var isAnswer = talk.IsThread && next.ParentId is not null;
        Owner.Stacked(Axis.Vertical, 0, new Margins(isAnswer ? Indent : Space.One, Space.One, 0, 0));
        thread.SetActive(isAnswer);
        slip.Show(next.Author, next.Text, UIUtility.GetTimestamp(next.CreatedAt));
        slip.Mark(talk.Search);
        source.SetActive(talk.ShowsSource && next.SourceTitle is not null);
        sourceTitle.Text = next.SourceTitle ?? "";
        FillFoot();
    }

    void FillFoot()
    {
        foot.Clear();
        if (talk.ShowsSource)
        {
            if (!post.HasBeenViewed) foot.AddBadge(I2Loc.Get("Feed/NEW_REPLIES"));
            foot.AddSign(MaterialIconKind.CommentOutline, $"{post.ReplyCount}", I2Loc.Get("Feed/ANSWERS"), OpenThread);
            return;
        }
        var like = foot.AddSign(post.Liked ? MaterialIconKind.Heart : MaterialIconKind.HeartOutline, post.LikersCount > 0 ? $"{post.LikersCount}" : "",
            I2Loc.Get(post.Liked ? "Feed/UNLIKE" : "Feed/LIKE"), ToggleLike, post.Liked ? Sticker.Red : null);
        like.Interactable = !post.IsUserPost;
        if (!talk.IsThread)
        {
            var answers = post.ReplyCount > 0 ? I2Loc.GetPlural("Feed/ANSWER_COUNT", post.ReplyCount) : I2Loc.Get("Feed/REPLY");
            foot.AddSign(MaterialIconKind.CommentOutline, answers, answers, Reply);
        }
        foot.New("Spring").Asks(0, 0, 1);
        if (!post.IsUserPost && FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_TRADE) == FeatureState.On)
            foot.AddSign(MaterialIconKind.SwapHorizontal, I2Loc.Get("Feed/TRADE"), I2Loc.Get("Feed/TRADE"), BeginTrade);
        if (post.IsUserPost) foot.AddSign(MaterialIconKind.DeleteOutline, "", I2Loc.Get("Social/Remove Comment?"), () => talk.Remove(post));
        else foot.AddSign(MaterialIconKind.FlagOutline, "", I2Loc.Get("Social/Flag Comment?"), () => talk.Report(post));
    }

    void OpenThread()
    {
        if (talk.IsThread || (!talk.ShowsSource && post.ReplyCount == 0)) return;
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
        AnalyticsManager.Instance?.Track("Feed.trade_clicked", "post_id", post.Id);
        if (TradeStart.IsClosed("Feed.trade_clicked")) return;
        Navigator.Open(LayoutDefinitions.GetTradeDetailScreen(new(new TradeModel(post.Author, isBulk: false)) { PostComment = new(post.Text, post.ProfileId, post.CreatedAt) }));
    }

    // seen at once, and taken back when the server doesn't agree
    void ToggleLike() => RoutineManager.Start(async _ =>
    {
        if (isLiking) return;
        var before = post;
        var isLiked = !before.Liked;
        isLiking = true;
        talk.Replace(before with { Liked = isLiked, LikersCount = Math.Max(0, before.LikersCount + (isLiked ? 1 : -1)) });
        AnalyticsManager.Instance?.Track("Feed.liked_comment", "post_id", before.Id);
        var result = await FeedService.Instance.LikePost(before.Id, isLiked);
        isLiking = false;
        if (result.IsSuccess) return;
        talk.Replace(before);
        PopupManager.Instance?.DisplayServerErrorPopup(result);
    });
}
