using Velkor.UI;

namespace Velkor.Seasons;

/// <summary>One's level and the experience in it, as a line of the profile bar that leads to the season.</summary>
sealed class SeasonLine : Component, ISizeWatcher
{
    const float Height = 34, Reaches = 20, Longest = 320;

    SceneObject line = null!;
    LevelMotion motion = null!;

    /// <summary>Told whether there is a season to show.</summary>
    public required Action<bool> Shown { get; init; }

    /// <param name="shown">Told whether there is a season to show; something else stands there otherwise.</param>
    public static SeasonLine Make(SceneObject place, Action<bool> shown)
    {
        var made = place.Add(new SeasonLine { Shown = shown });
        made.line = place.AddRow(Space.Half, name: "Season").Asks(0, Height, flexibleWidth: 1);
        made.line.Get<StackGroup>()!.Align = Point.Left;
        var level = made.line.AddQuietText("").OneLine();
        // which level it is can be read beside all coins, too
        level.SmallestFontSize = 18;
        var bar = made.line.AddExperience(12);
        bar.Owner.Asks(0, flexibleWidth: 1);
        // fingers press a little beside it, too
        var room = made.line.New("Room").Fill(0, 0, 0, -Reaches);
        room.Add<LayoutElement>().IgnoreLayout = true;
        room.Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        made.line.Pressable(static () =>
        {
            Navigator.Open(LayoutDefinitions.GetProgressionScreen(), clearStack: true);
            AnalyticsManager.Instance?.TrackEvent("progressions.navigate_from_profile_bar");
        }).Localized("NavMenu/SEASON");
        made.motion = made.line.Add(new LevelMotion { Number = level.Owner, JumpsTo = 1.15f, IsHeard = true, Drawn = (number, share) => (level.Text, bar.Done) = (number, share) });
        made.line.SetActive(false);
        return made;
    }

    public void OnSizeChanged() => line.Get<StackGroup>()!.Padding = new Margins(0, 0, Math.Max(0, Transform.Width - Longest), 0);

    protected override void OnEnable()
    {
        ProgressionManager.Current.Changed.Add(Show);
        Show();
    }

    protected override void OnDisable() => ProgressionManager.Current.Changed.Remove(Show);

    /// <summary>Whose bar it is: others have no line.</summary>
    public bool IsOwn
    {
        get;
        set
        {
            field = value;
            Show();
        }
    } = true;

    void Show()
    {
        var season = IsOwn && ProgressionManager.State == FeatureState.On ? ProgressionManager.Current.CurrentMainProgression : null;
        line.SetActive(season is not null);
        Shown(season is null);
        if (season is not null) motion.Show(season);
    }
}
