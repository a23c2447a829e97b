using Velkor.Home;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Awards;

/// <summary>On the table at home: the lists that are nearest to their awards.</summary>
sealed class NearestAwards : HomeShelf<List<AwardProgressModel>>
{
    const int MostLists = 2;

    SceneObject title = null!, lists = null!;

    public static void Build(SceneObject shelf)
    {
        var made = new NearestAwards { title = shelf.New("Title") };
        made.title.Stacked(Axis.Vertical);
        made.title.AddShelfTitle("", "Home/VIEW_ALL", Open).Localized("NavMenu/SET_AWARD_PROGRESS");
        made.lists = shelf.AddColumn(0, name: "Lists");
        shelf.Add(made);
        made.title.SetActive(false);
    }

    protected override HomeChange ChangedBy => HomeChange.Grant | HomeChange.Cards;

    protected override Task<ServiceResult<List<AwardProgressModel>>> Ask(CancellationToken token) =>
        AwardsManager.Existing.GetAwardProgressAsync(new("") { PageCount = MostLists }, token);

    protected override void Show(List<AwardProgressModel> found)
    {
        title.SetActive(found.Count > 0);
        while (lists.Children.Count < Math.Min(MostLists, found.Count)) AwardRow.Build(lists.New("Award").Asks(height: AwardRow.Height));
        for (var i = 0; i < lists.Children.Count; i++)
        {
            lists.Children[i].SetActive(i < found.Count);
            if (i >= found.Count) continue;
            var row = lists.Children[i].Get<AwardRow>()!;
            row.Place = "homescreen.awards";
            row.Show(found[i]);
        }
    }

    static void Open()
    {
        AnalyticsManager.Instance?.TrackEvent("homescreen.awards.view_all");
        Navigator.Open(LayoutDefinitions.GetSetsScreen(LayoutDefinitions.SetsScreenType.AWARDS));
    }
}
