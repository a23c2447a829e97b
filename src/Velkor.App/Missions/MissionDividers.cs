using Velkor.UI;

namespace Velkor.Missions;

/// <summary>Missions behind dividers: those that can be handed in, the first steps, and the others by their time.</summary>
sealed class MissionDividers : MissionsScreen
{
    const float BarHeight = 96;

    TabBar bar = null!;
    MissionList? found;
    List<Section> sections = [];
    string open = "";

    /// <summary>Whoever comes, or comes back, is shown first what they can hand in.</summary>
    bool comes;

    public static void BuildIn(SceneObject screen)
    {
        var made = screen.Add<MissionDividers>();
        made.bar = TabBar.MakeDividers(screen);
        made.bar.Owner.Top(BarHeight).Get<PaddingLimit>()!.Widest = Space.Table;
        made.bar.TabClickedCallback = index =>
        {
            // what they have chosen stays open, also when the news come a moment later
            made.comes = false;
            made.open = made.sections[index].Term;
            made.FillOpen();
        };
        made.Make(screen.New("Cards").Fill(top: BarHeight));
    }

    protected override void OnEnable()
    {
        comes = true;
        base.OnEnable();
    }

    protected override void Show(MissionList missions, List<Section> all)
    {
        found = missions;
        var before = sections.ConvertAll(static section => section.Term);
        // what was all done stays behind its divider as long as there will be more
        sections = all.FindAll(static section => section.IsRenewed ? section.Missions.Count > 0 : section.Open.Any());
        if (sections.Count > 0 && (!sections.Exists(section => section.Term == open) || (comes && sections[0].Open.Any(static mission => mission.Status == MissionStatus.Claimable))))
            open = sections[0].Term;
        comes = false;
        var index = Math.Max(0, sections.FindIndex(section => section.Term == open));
        if (before.SequenceEqual(sections.Select(static section => section.Term))) bar.TabSelected(index);
        else bar.Init(index, sections.ConvertAll(static section => new TabItem(I2Loc.Get(section.Term))));
        for (var i = 0; i < sections.Count; i++) bar.SetCount(i, sections[i].Missions.Count(static mission => mission.Status == MissionStatus.Claimable));
        FillOpen();
    }

    void FillOpen()
    {
        if (sections.Find(section => section.Term == open) is not { } section) return;
        Fill(section.Term, [section], page =>
        {
            if (section.IsRenewed && found!.EndOf(section.Period) is { } end) AddEnd(page, end);
            if (!section.Open.Any()) page.AddTitle("").Localized("Missions/NONE");
            AddCards(page, section, MissionMemory.Viewed);
            MissionMemory.MarkViewed(found!.All, [.. section.Missions]);
        });
    }
}
