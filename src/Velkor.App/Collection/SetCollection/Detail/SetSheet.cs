using Velkor.UI;

namespace Velkor.SetCollection;

/// <summary>The waves of a set, or the lists of one, on their sheet. On a wide one more of their cards are seen.</summary>
sealed class SetSheet : Component, ISizeWatcher
{
    const float TitleRoom = 78, ColumnsApart = Space.Three, WideFrom = 1300, WordsOfWave = 480, FewWords = 290;
    const int FewLists = 4;

    /// <summary>How far each place was scrolled: whoever comes back to it finds it so.</summary>
    readonly Dictionary<SetPlace, float> distances = [];

    Action<SetPlace> go = null!;
    Label title = null!;
    GridGroup rows = null!;
    SetStep? step;
    Plan plan;

    /// <param name="Faces">How many cards are seen of each row.</param>
    readonly record struct Plan(int Columns, float CardWidth, int Faces, float RowHeight);

    public static SetSheet Make(SceneObject parent, Action<SetPlace> go)
    {
        var item = parent.AddPaper(PaperCut.Sheet);
        var made = new SetSheet { go = go, title = item.AddTitle("").OneLine() };
        made.title.Owner.Top(56, Space.One, Space.OneAndHalf, Space.OneAndHalf);
        var page = item.New("Rows").Fill(0, TitleRoom).AddScrollingPage(0, Space.OneAndHalf);
        page.Get<StackGroup>()!.Padding = new Margins(Space.OneAndHalf, 0, Space.OneAndHalf, Space.Two);
        page.Get<PaddingLimit>()!.Widest = float.MaxValue;
        made.rows = page.New("Grid").Asks(width: 0).Add(new GridGroup { Spacing = new(ColumnsApart, 0) });
        return item.Add(made);
    }

    public void Show(SetStep next)
    {
        var view = rows.Owner.GetAbove<ScrollView>()!;
        if (step is not null) distances[step.Place] = view.DistanceFromTop;
        var isOther = step?.Place != next.Place;
        step = next;
        title.Text = next.Wave is null ? I2Loc.Get("Sets/WAVES") : next.WaveName is { Length: > 0 } name ? name : I2Loc.Get("Sets/VARIANTS");
        plan = default;
        if (isOther) rows.Owner.Clear();
        OnSizeChanged();
        view.Content!.Transform.LayoutNow();
        view.DistanceFromTop = distances.GetValueOrDefault(next.Place);
    }

    public void OnSizeChanged()
    {
        if (step is null) return;
        var next = PlanFor(Transform.Width);
        (rows.Columns, rows.Cell) = (next.Columns, new((Transform.Width - 2 * Space.OneAndHalf - (next.Columns - 1) * ColumnsApart) / next.Columns, next.RowHeight));
        if (plan == next) return;
        plan = next;
        ContentArea.Refill(rows.Owner, () => AddRows(step));
    }

    void AddRows(SetStep step)
    {
        if (step.Wave is null) AddWaves(step);
        else foreach (var variant in step.Variants)
            SetRow.AddVariant(rows.Owner, variant, step.Wave.IsAllWaves ? step.NameOf(variant) : variant.Name, step.FacesOf([variant], plan.Faces), plan.Faces, plan.CardWidth,
                () => go(new(step.Place.WaveId, variant.Id)));
    }

    Plan PlanFor(float width)
    {
        var isWide = width >= WideFrom;
        if (step!.Wave is not null)
        {
            var small = isWide ? 146 : 80;
            // a few lists have room to show more, and names with their wave need some of it
            return isWide && step.Variants.Count > FewLists ? new(2, small, step.Wave.IsAllWaves ? 2 : 3, SetRow.HeightOfVariant(small)) : new(1, small, isWide ? 6 : 3, SetRow.HeightOfVariant(small));
        }
        var large = isWide ? 150 : 112;
        return new(1, large, isWide ? SetRow.CardsIn(width - WordsOfWave, large) : Math.Min(5, SetRow.CardsIn(width - FewWords, large)), SetRow.HeightOfWave(large));
    }

    /// <summary>How long the sheet must be to show all that is on it.</summary>
    public float LengthFor(float width)
    {
        if (step is null) return 0;
        var (columns, _, _, rowHeight) = PlanFor(width);
        var count = step.Wave is null ? step.Set.Waves.Count + 1 : step.Variants.Count;
        return TitleRoom + (count + columns - 1) / columns * rowHeight + Space.Two;
    }

    void AddWaves(SetStep step)
    {
        foreach (var wave in step.Set.Waves)
        {
            var lists = step.Variants.Where(variant => variant.WaveId == wave.Id).ToList();
            Add(wave.Name, lists, wave.PublishStatus == PublishStatus.coming_soon, wave.HasClaimableAward, new(wave.Id));
        }
        Add(I2Loc.Get("Sets/ALL_WAVES"), step.Variants, false, false, SetPlace.AllWaves);

        void Add(string name, IReadOnlyList<VariantModel> lists, bool isSoon, bool hasAward, SetPlace place) => SetRow.AddWave(rows.Owner, name,
            lists.Sum(static list => list.OwnedCollectibleCount), lists.Sum(static list => list.TotalCollectibleCount), isSoon, hasAward,
            step.FacesOf(lists, plan.Faces), plan.CardWidth, () => go(place));
    }
}
