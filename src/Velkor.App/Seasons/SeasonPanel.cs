using Velkor.Home;
using Velkor.Profile;
using Velkor.UI;

namespace Velkor.Seasons;

/// <summary>On somebody's page: how far they are in the season. One's own leads there.</summary>
sealed class SeasonPanel : Component
{
    const float Height = 138, ThingSize = 130;

    SceneObject tile = null!;
    Label title = null!;
    ProgressBar bar = null!;
    LevelMotion motion = null!;
    ProfilePage page = null!;
    Thing pass = null!;
    Routine? asking;

    public static void Build(SceneObject place, ProfilePage page)
    {
        var item = place.New("Season").Asks(height: Height);
        var made = new SeasonPanel { tile = item, page = page };
        made.Make();
        place.Add(made);
    }

    void Make()
    {
        var ground = tile.AddTile("Ground", SeasonKit.Purple).Fill();
        title = ground.AddText("", weight: Kit.Bold).OneLine();
        title.SmallestFontSize = TypeSize.Small;
        title.Owner.Top(44, Space.OneAndHalf, Space.OneAndHalf + 4, ThingSize + Space.Two);
        bar = ground.AddExperience();
        bar.Owner.Bottom(Space.One, Space.Two, Space.OneAndHalf + 4, ThingSize + Space.Two);
        pass = ground.AddThing(null, ThingSize, ThingSize, Point.Right, -Space.One, 10, 8, 10);
        motion = tile.Add(new LevelMotion { Drawn = (_, share) => bar.Done = share });
        if (page.IsOwn)
        {
            ground.Pressable(static () =>
            {
                Navigator.Open(LayoutDefinitions.GetProgressionScreen());
                AnalyticsManager.Instance?.TrackEvent("profile.overall_xp");
            });
            ground.Get<FocusRing>()!.Corner = Kit.TileCorner;
        }
        tile.SetActive(false);
    }

    // also each time that the person comes back
    protected override void OnEnable()
    {
        if (!page.IsOwn)
        {
            RestartWhileActive(ref asking, async token => Show(await Patience.Ask(() => ProgressionService.Instance.GetOf(page.Person.Id, token), token)));
            return;
        }
        ProgressionManager.Current.Changed.Add(ShowOwn);
        ShowOwn();
    }

    protected override void OnDisable() => ProgressionManager.Current.Changed.Remove(ShowOwn);

    void ShowOwn() => Show(ProgressionManager.Current.CurrentMainProgression);

    void Show(ProgressionModel? season)
    {
        tile.SetActive(season is not null);
        if (season is null) return;
        var level = season.IsInBonusLevel ? I2Loc.Get("Progressions/BONUS") : I2Loc.Get("Progressions/LEVEL_OF", $"{season.DisplayLevel}", $"{season.MaxLevel}");
        title.Text = $"{season.ProgressionTitle} · {level}";
        pass.Show(season.Picture);
        pass.Grey = season.BonusPurchased ? 0 : 0.75f;
        motion.Show(season);
    }
}
