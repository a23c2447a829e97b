using Material.Icons;
using Velkor.UI;

namespace Velkor.Seasons;

/// <summary>The head of a season: its name, how long it lasts, and how far the person is.</summary>
sealed class SeasonHead : Component
{
    const float Height = 216, ThingSize = 164, ThingRoom = 188;

    Thing pass = null!;
    Label title = null!, time = null!, gained = null!, level = null!;
    ProgressBar bar = null!;
    LevelMotion motion = null!;

    public Signal AboutPressed { get; } = new();

    public static SeasonHead Make(SceneObject page)
    {
        var item = page.AddRow(0, name: "Season");
        var made = item.Add<SeasonHead>();
        item.Get<StackGroup>()!.Align = Point.Left;
        made.pass = item.New("Thing").Asks(ThingRoom, Height - Space.Four).AddThing(null, ThingSize, ThingSize, Point.Left, -6, turn: -6, above: 16);
        var words = item.AddColumn(Space.Half, name: "Words").Asks(0, flexibleWidth: 1);
        made.title = words.AddHeadline("", 56).OneLine();
        made.title.SmallestFontSize = TypeSize.Title;
        var facts = words.AddRow(0, new Margins(0, 0, -Space.IconInset, 0), "Facts");
        facts.Get<StackGroup>()!.Align = Point.Left;
        made.time = facts.AddNote("", size: TypeSize.Small);
        made.time.Owner.Add<TimerView>();
        facts.AddSpring();
        facts.AddIconButton(MaterialIconKind.InformationOutline, I2Loc.Get("Progressions/ABOUT"), made.AboutPressed.Invoke, size: 46);
        var progress = words.AddRow(Space.One, name: "Progress");
        made.gained = progress.AddText("", TypeSize.Small, weight: Kit.Bold).OneLine();
        progress.AddSpring();
        made.level = progress.AddQuietText("").OneLine();
        made.bar = words.AddExperience();
        made.motion = item.Add(new LevelMotion { Number = made.level.Owner, JumpsTo = 1.2f, Drawn = (number, share) => (made.level.Text, made.bar.Done) = (number, share) });
        return made;
    }

    /// <param name="hasTitle">Unless a divider says it already.</param>
    public void Show(ProgressionModel season, bool hasTitle)
    {
        pass.Show(season.Picture);
        pass.Grey = season.BonusPurchased ? 0 : 0.75f;
        title.Text = season.ProgressionTitle;
        title.Owner.SetActive(hasTitle);
        if (season.Ends is { } end) time.Owner.Get<TimerView>()!.StartTimer(end, season.EndsIn);
        gained.Text = season.IsAtEnd
            ? I2Loc.Get("Progressions/SEASON_COMPLETE")
            : I2Loc.Get("Progressions/XP_OF", UIUtility.FormatNumber(season.Gained, 0), UIUtility.FormatNumber(season.Needed, 0));
        motion.Show(season);
    }
}
