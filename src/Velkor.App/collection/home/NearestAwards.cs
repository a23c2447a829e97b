using Velkor.Awards;
using Velkor.Home;
using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Collection;

/// <summary>The awards on the table at home: those that wait to be taken, and the lists that are nearest to theirs.</summary>
sealed class NearestAwards : Component
{
    const int MostLists = 2;

    Routine? looking;
    SceneObject title = null!, lists = null!;
    ClaimableAwardsPanel waiting = null!;

    public static void Build(SceneObject shelf)
    {
        if (FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_AWARDS) != FeatureState.On) return;
        var made = new NearestAwards { title = shelf.New("Title") };
        made.title.Stacked(Axis.Vertical);
        made.title.AddShelfTitle("", "Home/VIEW_ALL", Open).Localized("NavMenu/SET_AWARD_PROGRESS");
        var awards = shelf.AddColumn(0, name: "Awards");
        made.waiting = ClaimableAwardsPanel.Make(awards);
        made.lists = awards.AddColumn(0, name: "Lists");
        shelf.Add(made);
        made.title.SetActive(false);
    }

    protected override void OnCreate()
    {
        GlobalEventDispatcher.Instance?.dispatcher.AddListener<RedemptionAcquiredEvent>(OnAcquired);
        waiting.OnClaim.Add(Look);
        waiting.Shown.Add(ShowTitle);
    }

    protected override void OnDestroy() => GlobalEventDispatcher.Instance?.dispatcher.RemoveListener<RedemptionAcquiredEvent>(OnAcquired);

    // also each time that the person comes back
    protected override void OnEnable() => Look();

    void OnAcquired(RedemptionAcquiredEvent acquired)
    {
        if (!IsRunning) return;
        waiting.Refresh();
        Look();
    }

    void Look() => RestartWhileActive(ref looking, async token =>
    {
        if (AwardsManager.Instance is not { } manager) return;
        Show(await Patience.Ask(() => manager.GetAwardProgressAsync(new("") { PageCount = MostLists }, token), token));
    });

    void Show(List<AwardProgressModel> found)
    {
        while (lists.Children.Count < Math.Min(MostLists, found.Count)) AwardRow.Build(lists.New("Award").Asks(height: AwardRow.Height));
        for (var i = 0; i < lists.Children.Count; i++)
        {
            lists.Children[i].SetActive(i < found.Count);
            if (i < found.Count) lists.Children[i].Get<AwardRow>()!.Show(found[i]);
        }
        ShowTitle();
    }

    void ShowTitle() => title.SetActive(waiting.HasAwards || lists.Children.Any(static list => list.ActiveSelf));

    static void Open() => Navigator.Open(LayoutDefinitions.GetSetsScreen(LayoutDefinitions.SetsScreenType.AWARDS));
}
