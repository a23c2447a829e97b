using Material.Icons;
using Velkor.UI;

namespace Velkor.Feeds;

/// <param name="PostId">What began the thread, or an answer in it.</param>
/// <param name="ShowThreadTitle">Whether to say what people talk about. Whoever comes from there knows it.</param>
public sealed record ThreadInitializationData(string PostId, bool ShowThreadTitle);

/// <summary>What somebody has said, with all answers, and the way to what they talk about.</summary>
static class ThreadScreen
{
    const float TitleHeight = 76;

    public static void Build(SceneObject screen, ThreadInitializationData opened)
    {
        var source = screen.New("Source").Top(TitleHeight).AddPage(Space.One);
        var page = screen.New("Page").Fill();
        FeedTalk.AddThread(page, opened.PostId, Show, static () => Navigator.NavigateBack());

        void Show(FeedPostModel root)
        {
            var isShown = opened.ShowThreadTitle && root.SourceTitle is not null;
            source.Clear();
            page.Fill(top: isShown ? TitleHeight : 0);
            if (!isShown) return;
            var row = source.AddRow(Space.One, new Margins(Space.One, 0), "Title").Fill();
            row.Get<StackGroup>()!.Align = Point.Left;
            row.AddIcon(root.Article is null ? MaterialIconKind.MapOutline : MaterialIconKind.NewspaperVariantOutline, 40);
            row.AddText(root.SourceTitle!, weight: Kit.Bold).OneLine().Owner.Asks(0, flexibleWidth: 1);
            row.AddIcon(MaterialIconKind.ChevronRight, 40);
            row.Pressable(() => OpenSource(root)).Label = root.SourceTitle!;
        }
    }

    /// <summary>Leads to what people talk about there.</summary>
    public static void OpenSource(FeedPostModel root)
    {
        if (root.Article is { } article) Navigator.Open(LayoutDefinitions.GetArticleDetailScreen(new(article.Id)));
        else if (root.Journey is { Status: "expired" }) PopupManager.Existing.Instantiate(I2Loc.Get("Campaigns/EVENT_NOT_ACTIVE"));
        else if (root.Journey is { } journey) Navigator.Open(LayoutDefinitions.GetCampaignJourneyScreen(journey.JourneyId, hasFeed: true));
    }
}
