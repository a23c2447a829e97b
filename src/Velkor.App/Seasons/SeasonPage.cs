using Velkor.Engine.Text;
using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Seasons;

/// <summary>A season from its head down to the last coupon. It stays, and shows what has changed.</summary>
sealed class SeasonPage : Component
{
    const float HeadsHeight = 122, BandHeight = 84;

    readonly List<LevelRow> rows = [];
    SceneObject page = null!, band = null!, pass = null!;
    SeasonHead head = null!;
    BonusRow bonus = null!;
    Routine? arriving;
    ProgressionModel? season;
    HashSet<string> loose = [];
    string? arrivedIn;
    bool hasTitle;

    /// <summary>Something was taken or bought: there is news.</summary>
    public Signal Used { get; } = new();

    /// <summary>Tells of something else before the season; it is a column.</summary>
    public SceneObject Notice { get; private set; } = null!;

    public static SeasonPage Make(SceneObject content)
    {
        var page = content.AddScrollingPage(0);
        var made = page.Add(new SeasonPage { page = page });
        made.Notice = page.AddColumn(0, new Margins(0, 0, 0, Space.One), "Notice");
        made.head = SeasonHead.Make(page);
        made.head.AboutPressed.Add(() => made.Sell(SeasonPass.Describe));
        made.AddHeads();
        made.bonus = BonusRow.Make(page, made.Open);
        return made;
    }

    // something may have been taken on a level's own screen
    protected override void OnEnable()
    {
        if (season is not null) Show(season, hasTitle);
    }

    void AddHeads()
    {
        var row = page.AddRow(0, name: "Heads").Asks(height: HeadsHeight);
        row.Get<StackGroup>()!.Align = Point.Bottom;
        row.AddTitle("", TypeSize.Body, TextAlign.Centre).Localized("Progressions/FREE").Owner.Asks(0, BandHeight, flexibleWidth: 1);
        row.New("Middle").Asks(Space.Six, 0);
        var place = row.New("Pass").Asks(0, BandHeight, flexibleWidth: 1);
        pass = place.AddTitle("", TypeSize.Body, TextAlign.Centre, Color.Parse("#FFD98A")).Localized("Progressions/PASS").Owner.Fill();
        band = place.New("Offer").Fill();
        var foil = band.AddFoilBand(SeasonKit.Gold).Fill(-4, 0, -12, 0);
        var title = foil.AddTitle("", 34, TextAlign.Centre).OneLine().Localized("Progressions/PASS");
        title.SmallestFontSize = TypeSize.Small;
        title.Owner.Fill(36, 0, 36, 0);
        foil.Pressable(() => Sell(SeasonPass.Offer)).Localized("Progressions/GET_PASS");
        var price = band.AddPaper(above: 8).Laid(Point.TopRight, 124, 54, 4, 34, 4);
        price.Name = "Price";
        price.Stacked(Axis.Horizontal, 0).Align = Point.Centre;
    }

    /// <param name="hasTitle">Unless a divider says it already.</param>
    public void Show(ProgressionModel shown, bool hasTitle)
    {
        (season, this.hasTitle) = (shown, hasTitle);
        head.Show(shown, hasTitle);
        band.SetActive(SeasonPass.CanBuy(shown));
        pass.SetActive(!band.ActiveSelf);
        var price = band.Find("Price")!;
        price.Clear();
        Stores.ProductPlace.AddPrice(price, shown.PassCost, 28);
        var levels = shown.Levels.Where(static level => !level.IsBonusLevel).ToList();
        while (rows.Count < levels.Count)
        {
            rows.Add(LevelRow.Make(page, Open));
            bonus.Owner.MoveToFront();
        }
        var isFirst = true;
        for (var i = 0; i < rows.Count; i++)
        {
            rows[i].Owner.SetActive(i < levels.Count);
            if (i >= levels.Count) continue;
            rows[i].Show(shown, levels[i], Claim, isFirst);
            isFirst &= !rows[i].IsReady;
        }
        var last = shown.Levels.FirstOrDefault(static level => level.IsBonusLevel);
        bonus.Owner.SetActive(last is not null);
        if (last is not null) bonus.Show(shown, last, Claim, () => Sell(SeasonPass.Offer), isFirst);
        // it is filled before anybody sees it
        if (IsRunning) Arrive();
    }

    // What was reached since the person last looked comes loose before their eyes. Whoever comes is led to where they are.
    void Arrive()
    {
        var isAnother = arrivedIn != season!.ProgressionInstanceId;
        arrivedIn = season.ProgressionInstanceId;
        var ready = rows.FindAll(static row => row.Owner.ActiveSelf && row.IsReady);
        var before = loose;
        loose = [.. ready.Select(row => $"{season!.ProgressionInstanceId} {rows.IndexOf(row)}")];
        var reached = ready.FindAll(row => !before.Contains($"{season!.ProgressionInstanceId} {rows.IndexOf(row)}"));
        if (!isAnother && reached.Count == 0) return;
        RestartWhileActive(ref arriving, async token =>
        {
            await Wait.EndOfFrame(token);
            if (isAnother && page.GetAbove<ScrollView>() is { } view)
            {
                view.DistanceFromTop = 0;
                if (season.CurrentLevel > 1) view.Reveal((ready.FirstOrDefault() ?? rows[Math.Min(season.CurrentLevel, rows.Count - 1)]).Owner);
            }
            foreach (var row in reached)
            {
                row.Loosen();
                await Wait.Seconds(0.2, token);
            }
        });
    }

    void Open(ProgressionLevelModel level)
    {
        Navigator.Open(LayoutDefinitions.GetProgressionLevelDetailsScreen(season!.ProgressionInstanceId, level.SortKey));
        AnalyticsManager.Instance?.TrackEvent("progressions.level_detail");
    }

    // the person may go on to another screen from within what it brings
    void Claim(ProgressionLevelModel level) => RoutineManager.Start(async _ =>
    {
        var from = season!;
        await SeasonClaim.Take(from, level, () =>
        {
            if (level.IsBonusLevel) bonus.Live()?.TearOff();
            else rows[level.SortKey].Live()?.TearOff();
        });
        // what was refused is gone; what may have been paid without an answer is offered still
        Used.Invoke();
    });

    void Sell(Func<ProgressionModel, Task<bool>> offer) => Run(async token =>
    {
        if (!await offer(season!)) return;
        Used.Invoke();
        foreach (var row in rows.Where(static row => row.Owner.ActiveSelf))
        {
            row.Live()?.Unlock();
            await Wait.Seconds(0.04, token);
        }
    });
}

static class SeasonClaim
{
    /// <summary>Takes all that a level has for the person. True when they have seen it.</summary>
    /// <param name="paid">Told before it is celebrated.</param>
    public static async Task<bool> Take(ProgressionModel season, ProgressionLevelModel level, Action? paid = null)
    {
        var taken = await RewardClaim.Take(level.Press, press => ProgressionService.Instance.Claim(season, level, press), answer =>
        {
            paid?.Invoke();
            return answer.RedemptionResponse;
        });
        if (taken is not null) AnalyticsManager.Instance?.TrackEvent(season.IsEndedSeason ? "progressions.ended_season_reward_claimed" : "progressions.level_claimed");
        return taken is not null;
    }
}
