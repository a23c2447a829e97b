using Material.Icons;
using Velkor.Articles;
using Velkor.Settings;
using Velkor.UI;

namespace Velkor.Home;

/// <summary>For two weeks the way to what explains the app, unless the person puts it away.</summary>
sealed class WelcomeTile : Component
{
    const float Height = 138, MapSize = 122;

    static readonly TimeSpan firstDays = TimeSpan.FromDays(14);

    SceneObject tile = null!;

    public static void Build(SceneObject shelf)
    {
        var made = new WelcomeTile { tile = shelf.AddPaper(PaperCut.Sheet).Asks(height: Height) };
        var row = made.tile.AddRow(Space.One, new Margins(Space.One + MapSize, 0, Space.One, 0), "Row").Fill();
        row.Get<StackGroup>()!.Align = Point.Left;
        made.tile.AddThing(URLs.GetPropImageUrl("map"), MapSize, MapSize, Point.Left, Space.Half, 4, -5, 4);
        var words = row.AddColumn(2, name: "Words").Asks(0, flexibleWidth: 1);
        var title = words.AddHeadline("", TypeSize.Title).OneLine().Localized("Home/GETTING_STARTED");
        title.SmallestFontSize = 24;
        words.AddQuietText("").OneLine().Localized("Home/HOW_IT_WORKS");
        row.AddAction("Home/READ", Read, ButtonLook.Paper).Owner.Asks(150, Space.Touch);
        row.AddIconButton(MaterialIconKind.Close, I2Loc.Get("Home/HIDE"), made.AskToHide);
        shelf.Add(made);
    }

    // also each time that the person comes back: somebody else may have signed in
    protected override void OnEnable()
    {
        if (IsNew is { } isNew && !AppSettings.welcomeAnnouncementHidden.p_Value)
            (AppSettings.showWelcomeAnnouncment.p_Value, AppSettings.welcomeAnnouncementHidden.p_Value) = (isNew, !isNew);
        tile.SetActive(IsNew == true && !AppSettings.welcomeAnnouncementHidden.p_Value);
    }

    /// <summary>Nothing while that cannot be said.</summary>
    bool? IsNew => ProfileManager.Instance?.Current?.Since is { } since ? since > Stage.Run.Clock.GetUtcNow() - firstDays : null;

    static void Read()
    {
        AnalyticsManager.Instance?.TrackEvent("Announcements.GetStarted");
        Navigator.Open(LayoutDefinitions.GetArticlesScreen(ArticleFilterType.HowToPlay), clearStack: true);
    }

    void AskToHide() => Run(async _ =>
    {
        var question = PopupManager.Instance?.Instantiate(I2Loc.Get("Home/SPOTLIGHT_WELCOME_POPUP"), null, I2Loc.Get("Home/HIDE"), I2Loc.Get("Common/Cancel"));
        if (question is null || await question.Ended != PopupEnd.Confirmed) return;
        AppSettings.welcomeAnnouncementHidden.p_Value = true;
        tile.SetActive(false);
    });
}
