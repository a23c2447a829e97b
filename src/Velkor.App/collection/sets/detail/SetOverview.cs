using Velkor.UI;

namespace Velkor.Collections;

/// <summary>The waves of a set, or the lists of one: the poster above, and what there is on a sheet below it. In a wide window they stand side by side.</summary>
sealed class SetOverview : Component, ISizeWatcher
{
    const float PosterHeight = 300, LineHeight = 42, DateHeight = 36, CountHeight = 56, SideFrom = 1000, SideWidth = 460, PosterShape = 1.6f;

    Action<SetPlace> go = null!;
    SceneObject head = null!, poster = null!, words = null!, rows = null!;
    Image picture = null!;
    TextureFetchAsync fetch = null!;
    Label description = null!, date = null!, title = null!;
    CountMeter count = null!;

    public WayBack Back { get; private set; } = null!;
    public SceneObject Sheet { get; private set; } = null!;

    public static SetOverview Make(SceneObject parent, Action<SetPlace> go)
    {
        var item = parent.New("Overview").Fill();
        var made = new SetOverview { go = go };
        made.head = item.New("Head");
        made.BuildPoster();
        made.words = made.head.New("Words");
        made.description = made.words.AddText("");
        made.description.MaxLines = 2;
        made.date = made.words.AddQuietText("").OneLine();
        made.count = made.words.AddCount(TypeSize.Body);
        made.Sheet = item.AddPaper(PaperCut.Sheet);
        made.title = made.Sheet.New("Title").Top(56, Space.One).AddPage(Space.OneAndHalf).AddTitle("").OneLine();
        made.title.Owner.Fill();
        made.rows = made.Sheet.New("Rows").Fill(0, 78).AddScrollingPage(0, Space.OneAndHalf);
        made.rows.Get<StackGroup>()!.Padding = new Margins(Space.OneAndHalf, 0, Space.OneAndHalf, Space.Two);
        return item.Add(made);
    }

    void BuildPoster()
    {
        poster = head.New("Poster");
        poster.Add(new Panel { Color = Theme.Current.Surface, Radius = Space.Corner, Shadow = 12 });
        var face = poster.New("Picture").Fill();
        picture = face.Add(new Image { Mode = ImageMode.Cover, Radius = Space.Corner, Color = Color.White.WithAlpha(0) });
        fetch = face.Add<TextureFetchAsync>();
        var corner = poster.AddPanel("Back", Theme.Current.Background.WithAlpha(0.8f), Space.Touch / 2).At(Point.TopLeft, Space.Touch, Space.Touch, Space.Half, -Space.Half);
        Back = WayBack.Make(corner);
        Back.Ground = corner;
    }

    protected override void OnStart() => OnSizeChanged();

    public void OnSizeChanged()
    {
        var isWide = Transform.Width >= SideFrom;
        words.Fill();
        if (isWide) head.At(Point.TopLeft, SideWidth, PosterHeight + 200, Space.Two, -Space.One);
        else head.Top(PosterHeight, Space.Half, Space.One, Space.One);
        // the text is as wide as the poster, in one line or two
        description.Owner.Top(LineHeight, PosterHeight + Space.One, Space.One, Space.One);
        var lines = description.Measure(Axis.Vertical).Preferred > 1.5f * LineHeight ? 2 : 1;
        description.Owner.Top(lines * LineHeight, PosterHeight + Space.One, Space.One, Space.One);
        var below = PosterHeight + Space.One + lines * LineHeight;
        var end = below + (count.Owner.ActiveSelf ? CountHeight : DateHeight) + Space.Half;
        if (!isWide) head.Top(end, Space.Half, Space.One, Space.One);
        poster.Top(PosterHeight);
        // the lettering stands below the arrow, and the cards rise out of the lower edge
        var part = Math.Min(1, PosterShape * PosterHeight / Math.Max(1, isWide ? SideWidth : Transform.Width - 2 * Space.One));
        picture.Part = new(0, 0, 1, part);
        date.Owner.Top(DateHeight, below, Space.One, isWide ? Space.One : 280);
        if (isWide) count.Owner.Top(48, below + 46, Space.One, Space.One);
        else count.Owner.At(Point.TopRight, 250, CountHeight, -Space.One, -below);
        Sheet.Fill(isWide ? SideWidth + Space.Four : Space.One, isWide ? BesideProfile.Of(Owner) > 0 ? Space.Six + Space.Half : Space.One : end + Space.One, Space.One);
    }

    public void Show(SetStep step, bool isOther)
    {
        var set = step.Set;
        Run(async _ =>
        {
            fetch.Init(URLs.GetSetCollectionImageUrl(set.Image));
            await fetch.FetchAsync();
        });
        description.Text = set.Description is { Length: > 0 } text ? text : I2Loc.Get("Sets/DEFAULT_SET_DESC");
        date.Text = set.PublishStatus == PublishStatus.coming_soon ? I2Loc.Get("Common/Coming Soon")
            : set.LastModified == default ? "" : I2Loc.Get("Sets/MODIFIED_AT", UIUtility.GetTimestamp(new DateTimeOffset(set.LastModified.ToUniversalTime()).ToUnixTimeSeconds()));
        count.Owner.SetActive(step.Wave is not null);
        if (step.Wave is { } wave) count.Show(wave.CurrentCount, wave.TotalCount);
        title.Text = step.Wave is null ? I2Loc.Get("Sets/WAVES") : step.WaveName is { Length: > 0 } name ? name : I2Loc.Get("Sets/VARIANTS");
        rows.Clear();
        if (step.Wave is null) AddWaves(step);
        else foreach (var variant in step.Variants)
            SetRow.AddVariant(rows, variant, step.Wave.IsAllWaves ? $"{WaveOf(step, variant)} – {variant.Name}" : variant.Name, step.FacesOf([variant], 3), () => go(new(step.Place.WaveId, variant.Id)));
        if (isOther) rows.GetAbove<ScrollView>()!.VerticalPosition = 1;
        OnSizeChanged();
    }

    static string WaveOf(SetStep step, VariantModel variant) => step.Set.FindWave(variant.WaveId)?.Name ?? I2Loc.Get("Sets/ALL_WAVES_PREFIX");

    void AddWaves(SetStep step)
    {
        foreach (var wave in step.Set.Waves)
        {
            var lists = step.Variants.Where(variant => variant.WaveId == wave.Id).ToList();
            Add(wave.Name, lists, wave.PublishStatus == PublishStatus.coming_soon, wave.HasClaimableAward, new(wave.Id));
        }
        Add(I2Loc.Get("Sets/ALL_WAVES"), step.Variants, false, false, SetPlace.AllWaves);

        void Add(string name, IReadOnlyList<VariantModel> lists, bool isSoon, bool hasAward, SetPlace place) => SetRow.AddWave(rows, name,
            lists.Sum(static list => list.OwnedCollectibleCount), lists.Sum(static list => list.TotalCollectibleCount), isSoon, hasAward, step.FacesOf(lists, 5), () => go(place));
    }
}
