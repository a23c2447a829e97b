using Velkor.Home;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.CollectorTimeline;

/// <summary>The newest posts, at home: who shows something, and its first cards.</summary>
sealed class TimelineShelf : HomeShelf<PageOf<TimelinePostInfo>>
{
    const int Most = 2, Cards = 2;
    const float CardWidth = 66;

    SceneObject content = null!, paper = null!;
    List<string> shown = [];

    public static void Build(SceneObject shelf)
    {
        var content = shelf.AddColumn(Space.One, name: "Timeline");
        content.AddShelfTitle("", "Home/VIEW_ALL", Open).Localized("CollectorTimeline/TIMELINE");
        var sheet = content.AddPaper(PaperCut.Sheet, 10);
        sheet.Stacked(Axis.Vertical, 0, new Margins(24));
        shelf.Add(new TimelineShelf { content = content, paper = sheet.AddColumn(14) });
        content.SetActive(false);
    }

    /// <summary>The person has shown something or taken it back, looks different, or doesn't want to see somebody any more: they find it so when they come home.</summary>
    public static void Renew() => HomeMemory.Current.Drop(typeof(TimelineShelf));

    static void Open() => Open(null);

    static void Open(string? post) => CollectorTimelineFeature.Open("homescreen.collector_timeline.view_all", post);

    protected override Task<ServiceResult<PageOf<TimelinePostInfo>>> Ask(CancellationToken token) => CollectorTimelineService.Instance.GetPostsInfo(new(), 1, token, Most);

    protected override void Show(PageOf<TimelinePostInfo> found)
    {
        var looks = found.Things.Select(static post => $"{post.Id} {post.Author?.AvatarId} {post.Author?.Title}").ToList();
        if (looks.SequenceEqual(shown)) return;
        shown = looks;
        ContentArea.Refill(paper, () =>
        {
            foreach (var (index, post) in found.Things.Index())
            {
                if (index > 0) paper.AddLine(0.5f);
                Add(post);
            }
        });
        content.SetActive(looks.Count > 0);
    }

    void Add(TimelinePostInfo post)
    {
        if (post.Author is not { } author) return;
        var row = paper.AddRow(Space.One, name: "Post").Asks(height: 104);
        row.Get<StackGroup>()!.Align = Point.Left;
        row.AddPerson().Show(author, post.Text);
        foreach (var (index, card) in post.Cards.Take(Cards).Index())
        {
            var place = row.New("Card").Asks(CardWidth, CardWidth * CardPlace.Shape).Add<CardPlace>();
            (place.ShowsTag, place.Transform.EulerDegrees) = (false, new(0, 0, 3 - 6 * index));
            if (post.Type == TimelinePostInfoType.WishList) place.ShowPrint(card);
            else place.Show(card);
        }
        row.Pressable(() => Open(post.Id)).Label = author.Username;
    }
}
