using Velkor.UI;

namespace Velkor.SetCollection;

/// <summary>The waves of a set, or the lists of one: the poster above, and what there is on a sheet below it. In a wide window they stand side by side.</summary>
sealed class SetOverview : Component, ISizeWatcher
{
    const float LowPoster = 300, LineHeight = 42, DateHeight = 36, CountHeight = 56, PosterShape = 1.6f, SideFrom = 1000;
    const int MostLines = 4;

    SceneObject head = null!, poster = null!, words = null!;
    SetSheet sheet = null!;
    Image picture = null!;
    TextureFetchAsync fetch = null!;
    Routine? showing;
    Label description = null!, date = null!;
    CountMeter count = null!;

    public WayBack Back { get; private set; } = null!;
    public SceneObject Sheet => sheet.Owner;

    public static SetOverview Make(SceneObject parent, Action<SetPlace> go)
    {
        var item = parent.New("Overview").Fill();
        var made = new SetOverview();
        made.head = item.New("Head");
        made.BuildPoster();
        made.words = made.head.New("Words");
        made.description = made.words.AddText("");
        made.description.MaxLines = MostLines;
        made.date = made.words.AddQuietText("").OneLine();
        made.date.SmallestFontSize = 18;
        made.count = made.words.AddCount(TypeSize.Body);
        made.sheet = SetSheet.Make(item, go);
        return item.Add(made);
    }

    void BuildPoster()
    {
        poster = head.New("Poster");
        poster.Add(new Panel { Color = Theme.Current.Surface, Radius = Space.Corner, Shadow = 12 });
        var face = poster.New("Picture").Fill();
        picture = face.Add(new Image { Mode = ImageMode.Cover, Radius = Space.Corner, Color = Color.White.WithAlpha(0) });
        fetch = face.Add<TextureFetchAsync>();
        Back = WayBack.MakeOver(poster, Space.Half, -Space.Half);
    }

    protected override void OnStart() => OnSizeChanged();

    public void OnSizeChanged()
    {
        var isWide = Transform.Width >= SideFrom;
        var side = Math.Clamp(Transform.Width * 0.27f, 460, 680);
        var posterHeight = isWide ? side / PosterShape : LowPoster;
        words.Fill();
        if (isWide) head.At(Point.TopLeft, side, posterHeight + 280, Space.Two, -Space.One);
        else head.Top(posterHeight, Space.Half, Space.One, Space.One);
        // the text is as wide as the poster, and has as many lines as it needs
        description.Owner.Top(LineHeight, posterHeight + Space.One, Space.One, Space.One);
        var lines = Math.Max(1, description.LineCount);
        description.Owner.Top(lines * LineHeight, posterHeight + Space.One, Space.One, Space.One);
        var below = posterHeight + Space.One + lines * LineHeight;
        var end = below + (count.Owner.ActiveSelf ? CountHeight : DateHeight) + Space.Half;
        if (!isWide) head.Top(end, Space.Half, Space.One, Space.One);
        poster.Top(posterHeight);
        // the lettering stands below the arrow, and the cards rise out of the lower edge
        picture.Part = new(0, 0, 1, Math.Min(1, PosterShape * posterHeight / Math.Max(1, isWide ? side : Transform.Width - 2 * Space.One)));
        date.Owner.Top(DateHeight, below, Space.One, isWide ? Space.One : 280);
        if (isWide) count.Owner.Top(48, below + 46, Space.One, Space.One);
        else count.Owner.At(Point.TopRight, 250, CountHeight, -Space.One, -below);
        if (!isWide)
        {
            Sheet.Fill(Space.One, end + Space.One, Space.One);
            return;
        }
        // beside its poster the sheet is no longer than what is written on it
        var (left, top) = (side + Space.Four, BesideProfile.Of(Owner) > 0 ? Space.Six + Space.Half : Space.One);
        Sheet.Fill(left, top, Space.One, Math.Max(0, Transform.Height - top - sheet.LengthFor(Transform.Width - left - Space.One)));
    }

    public void Show(SetStep step)
    {
        var set = step.Set;
        if (URLs.GetSetCollectionImageUrl(set.Image) is { } address) Restart(ref showing, token => fetch.ShowAsync(address, static () => { }, token));
        description.Text = DescriptionOf(set);
        date.Text = set.PublishStatus == PublishStatus.coming_soon ? I2Loc.Get("Common/Coming Soon")
            : set.LastModified == default ? "" : I2Loc.Get("Sets/MODIFIED_AT", UIUtility.GetTimestamp(set.LastModified));
        count.Owner.SetActive(step.Wave is not null);
        if (step.Wave is { } wave) count.Show(wave.CurrentCount, wave.TotalCount);
        sheet.Show(step);
        OnSizeChanged();
    }

    static string DescriptionOf(SetModel set) => !ConfigManager.Get(ConfigSection.UI, "ShowSetDescription", true) ? "" : set.Description is { Length: > 0 } text ? text
        : ConfigManager.Get(ConfigSection.UI, "ShowDefaultSetDescription", true) ? I2Loc.Get("Sets/DEFAULT_SET_DESC") : "";
}
