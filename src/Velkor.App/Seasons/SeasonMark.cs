using Velkor.UI;

namespace Velkor.Seasons;

/// <summary>The number of one's level on the way to the season.</summary>
sealed class SeasonMark : Component
{
    const float Size = 52;

    Waymark mark = null!;

    public static void Add(SceneObject tile) => tile.New("Level").At(Point.Centre, Size, Size, 34, 26).Add<SeasonMark>();

    protected override void OnCreate() => mark = Owner.AddWaymark(Size);

    protected override void OnEnable()
    {
        ProgressionManager.Current.Changed.Add(Show);
        Show();
    }

    protected override void OnDisable() => ProgressionManager.Current.Changed.Remove(Show);

    void Show()
    {
        var season = ProgressionManager.Current.CurrentMainProgression;
        mark.Owner.SetActive(season is not null);
        // whoever has done all levels goes on for the last one
        if (season is not null) mark.Show(season.DisplayLevel, season.IsInBonusLevel ? WaymarkState.Done : WaymarkState.Reached);
    }
}
