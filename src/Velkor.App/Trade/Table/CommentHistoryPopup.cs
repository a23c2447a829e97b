using Velkor.UI;

namespace Velkor.Trade;

/// <summary>All that was said to a trade, the oldest first: theirs at the left, one's own at the right.</summary>
public sealed class CommentHistoryPopup : Popup
{
    const float Height = 620, Indent = 72;

    Button write = null!;
    Label title = null!;
    SceneObject thread = null!, page = null!;
    TradeCommentData? post;

    public override string Label => title.Text;
    protected override Selectable? FirstChoice => write;

    public static void Build(SceneObject root)
    {
        PopupFrame.Make(root, isTray: true);
        root.Add<CommentHistoryPopup>();
    }

    public void Init(TradeModel trade, TradeCommentData? post, Action onWrite)
    {
        this.post = post;
        var frame = Owner.Get<PopupFrame>()!;
        frame.Outside.Clicked.Add(() => End(PopupEnd.Dismissed));
        title = frame.Panel.AddTitle("");
        thread = frame.Panel.New("Thread").Asks(height: Height);
        page = thread.AddScrollingPage(Space.Two, Space.One);
        var buttons = PopupButtons.Make(frame.Panel);
        buttons.AddAction("Common/Back", () => End(PopupEnd.Cancelled)).Owner.Add<BackButtonTrigger>();
        write = buttons.AddAction("Trades/PLUS_TRADE_POST", () => End(PopupEnd.Confirmed, Only(onWrite)), ButtonLook.Main);
        buttons.Get<PopupButtons>()!.Arrange();
        Show(trade);
    }

    /// <summary>Shows what has been said by now.</summary>
    public void Show(TradeModel trade)
    {
        var all = (post is null ? trade.Comments : [post, .. trade.Comments]).ToList();
        title.Text = all.Count > 0 ? I2Loc.GetPlural("Trades/COMMENT_COUNT", all.Count) : I2Loc.Get("Trades/NO_COMMENTS");
        thread.SetActive(all.Count > 0);
        var said = page.Children.Count;
        if (said == all.Count) return;
        var view = page.GetAbove<ScrollView>()!;
        var isAtEnd = view.DistanceFromTop >= view.Hidden(Axis.Vertical) - 1;
        var own = new ProfileViewModel(ProfileManager.Existing.Current);
        foreach (var comment in all.Skip(said))
        {
            var isMine = OwnProfile.IsOwn(comment.Commenter);
            var place = page.AddColumn(0, new Margins(isMine ? Indent : Space.One, 0, isMine ? 0 : Indent, 0), "Said");
            place.AddSlip().Show(isMine ? own : trade.Other, comment.Comment ?? "", UIUtility.GetShortTimestamp(comment.CreatedAt));
        }
        // the last word is what somebody comes for, unless they are reading further up
        if (isAtEnd) Run(async token =>
        {
            await Wait.NextFrame(token);
            view.VerticalPosition = 0;
        });
    }
}
