using Material.Icons;
using Velkor.Redemption;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Missions;

/// <summary>
/// What the person can do and hand in. Some editions keep it behind dividers, others on one page that folds; what can be done there is the same.
/// </summary>
abstract class MissionsScreen : Component
{
    const float NarrowestCard = 600;

    static readonly IReadOnlyDictionary<int, string> refusals = new Dictionary<int, string> { [ErrorCodes.MISSIONS_CLAIM_NO_OBJECTS_FOUND] = "Error/ALREADY_CLAIMED_MISSION" };

    /// <summary>Unfolded cards stay so while the page is filled anew.</summary>
    readonly HashSet<string> unfolded = [];

    /// <summary>The cards on the page, from above to below, under the name of their mission.</summary>
    readonly OrderedDictionary<string, SceneObject> cards = [];

    ContentArea area = null!;
    SceneObject page = null!;
    string shown = "", seen = "";
    bool isClaiming;
    Routine? keeping;

    /// <summary>Those that belong together, under their term.</summary>
    protected sealed record Section(string Term, MissionPeriodicity Period, IReadOnlyList<Mission> Missions)
    {
        /// <summary>What was handed in is gone.</summary>
        public IEnumerable<Mission> Open => Missions.Where(static mission => mission.Status is MissionStatus.Claimable or MissionStatus.InProgress);

        /// <summary>Whether there will be others.</summary>
        public bool IsRenewed => Period is not (MissionPeriodicity.None or MissionPeriodicity.Foreverly);
    }

    public static void Build(SceneObject screen)
    {
        if (GameConfig.HasMissionDividersFor(GameConfig.Bundle)) MissionDividers.BuildIn(screen);
        else MissionPage.BuildIn(screen);
    }

    protected void Make(SceneObject place)
    {
        area = ContentArea.Make(place, MissionService.Instance.Find, Take, out var content, static _ => false);
        page = content.AddScrollingPage(Space.OneAndHalf);
        page.Get<PaddingLimit>()!.Widest = Space.Table;
    }

    void Take(MissionList missions)
    {
        area.RefreshInterval = missions.SecondsLeft;
        Show(missions, Sort(missions));
    }

    protected abstract void Show(MissionList missions, List<Section> sections);

    /// <summary>Fills the page, unless all is on it already: nothing is taken away from under a finger.</summary>
    /// <param name="what">Names what is seen.</param>
    protected void Fill(string what, IEnumerable<Section> sections, Action<SceneObject> fill)
    {
        var now = $"{what} {string.Join(' ', sections.SelectMany(static section => section.Missions).Select(static mission => $"{mission.InstanceId} {mission.Title} {mission.Status} {mission.CurrentCount}"))}";
        if (now == shown) return;
        var isAnother = what != seen;
        (shown, seen) = (now, what);
        var first = isAnother ? null : FindFirstSeen();
        ContentArea.Refill(page, () =>
        {
            cards.Clear();
            fill(page);
            if (FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_ACHIEVEMENTS) == FeatureState.On)
                page.AddAction("Missions/ACHIEVEMENTS", static () => Navigator.Open(LayoutDefinitions.GetAchievementsScreen()), ButtonLook.Quiet, MaterialIconKind.MedalOutline);
        });
        if (isAnother) page.GetAbove<ScrollView>()!.DistanceFromTop = 0;
        if (first is var (id, at)) KeepInPlace(id, at);
    }

    /// <summary>
    /// The uppermost card in sight, and how far its middle lies below the window's edge; none while the person is at the very top, where they see what
    /// is new.
    /// </summary>
    (string Id, float At)? FindFirstSeen()
    {
        var above = page.GetAbove<ScrollView>()!.DistanceFromTop;
        if (above < 1) return null;
        foreach (var (id, card) in cards)
            if (card.IsActive && PlaceOf(card) - above is var at && at + card.Transform.Height / 2 > 0) return (id, at);
        return null;
    }

    // a panel that folds reaches its height only after some frames
    void KeepInPlace(string id, float at) => RestartWhileActive(ref keeping, async token =>
    {
        var view = page.GetAbove<ScrollView>()!;
        page.Transform.LayoutNow();
        for (var frame = 0; frame < 30 && !view.IsMoving; frame++)
        {
            if (cards.TryGetValue(id, out var card) && card.IsActive) view.DistanceFromTop = PlaceOf(card) - at;
            await Wait.NextFrame(token);
        }
    });

    /// <summary>How far the middle of a card is below the upper edge of the page.</summary>
    float PlaceOf(SceneObject card) => page.Transform.Height / 2 - SeenPlace.Of(card, page).Middle.Y;

    // Something was done elsewhere. What is handed in here may finish another one, too: that is seen once all of it is over.
    protected override void OnEnable() => this.HearWhileActive<ActivityChangedEvent>(changed =>
    {
        if (changed.Type == ActivityType.Missions && !isClaiming) area.Renew();
    });

    /// <summary>What can be handed in comes first, then the first steps, then all others by their time. Empty ones are there, too.</summary>
    static List<Section> Sort(MissionList found)
    {
        var left = MissionMemory.WithLost(found.All).ToList();
        return
        [
            Take("Missions/READY_TO_CLAIM", MissionPeriodicity.None, static mission => mission.Status == MissionStatus.Claimable),
            Take("Missions/FTUE", MissionPeriodicity.None, static mission => mission.IsFtue),
            .. new[] { MissionPeriodicity.Daily, MissionPeriodicity.Weekly, MissionPeriodicity.Monthly, MissionPeriodicity.Yearly, MissionPeriodicity.Foreverly }
                .Select(period => Take($"Missions/{$"{period}".ToUpperInvariant()}", period, mission => mission.Periodicity == period)),
        ];

        Section Take(string term, MissionPeriodicity period, Predicate<Mission> holds)
        {
            var taken = left.FindAll(holds);
            left.RemoveAll(holds);
            return new Section(term, period, taken);
        }
    }

    protected void AddCards(SceneObject page, Section section, Dictionary<string, int> viewed)
    {
        var isFirst = true;
        var place = page.AddAbreast("Missions", NarrowestCard);
        foreach (var mission in section.Open)
        {
            var card = MissionCard.Make(place, mission, viewed.GetValueOrDefault(mission.InstanceId), () => Claim(mission), isFirst);
            isFirst = false;
            cards[mission.InstanceId] = card.Owner;
            card.Unfold(unfolded.Contains(mission.InstanceId));
            card.Folded.Add(isOpen =>
            {
                if (isOpen) unfolded.Add(mission.InstanceId);
                else unfolded.Remove(mission.InstanceId);
            });
        }
    }

    /// <summary>Says when there are other missions.</summary>
    protected static void AddEnd(SceneObject page, DateTime end)
    {
        var row = page.AddRow(0, name: "End");
        row.Get<StackGroup>()!.Align = Point.Left;
        row.AddNote("", size: TypeSize.Small).Owner.Add<TimerView>().StartTimer(end, I2Loc.Get("Missions/THESE_MISSIONS_WILL_EXPIRE_IN"));
    }

    // the person may go on to another screen from within what it brings
    void Claim(Mission mission) => RoutineManager.Start(async _ =>
    {
        MissionMemory.Keep(mission);
        isClaiming = true;
        var taken = await RewardClaim.Take(mission.Press, press => MissionService.Instance.Claim(mission, press), static answer => answer.RedemptionResponse, refusals: refusals);
        MissionMemory.Tidy();
        isClaiming = false;
        if (taken is not null) AnalyticsManager.Instance?.Track("Missions.Claimed", "mission_id", mission.DefinitionId);
        area.RenewTaken();
    });
}
