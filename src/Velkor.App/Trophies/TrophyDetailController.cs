using Material.Icons;
using Velkor.Engine.Text;
using Velkor.Social;
using Velkor.UI;

namespace Velkor.Trophies;

/// <summary>Trophies to look at, and which of them first. A list whose pages are still to come is fetched on while one leafs through it.</summary>
public sealed record TrophyDetailInitializationData(PagedListData<TrophyModel> Trophies, int Index)
{
    public TrophyDetailInitializationData(IEnumerable<TrophyModel> trophies, int index) : this(new PagedListData<TrophyModel>(trophies), index) { }

    public bool EnableSharing { get; init; } = true;

    /// <summary>In which it was said what they are won with.</summary>
    public Language Language { get; } = Localization.Current.Language;
}

/// <summary>One trophy alone under its lamp, with what it is and when it was won. Its neighbours follow to both sides.</summary>
public sealed class TrophyDetailController(TrophyDetailInitializationData data) : Component
{
    const float LabelHeight = 216, Largest = 640;

    SnapScrollView carousel = null!;
    Label name = null!, how = null!, earnedAtDate = null!;
    Button share = null!;

    public static void Build(SceneObject screen, TrophyDetailInitializationData data) => screen.Add(new TrophyDetailController(data));

    protected override void OnCreate()
    {
        var page = Owner.New("Page").Fill();
        page.Stacked(Axis.Vertical, Space.Half, new Margins(Space.One, 0, Space.One, Space.One));
        var inside = Cabinet.Make(page);
        inside.New("Light").Fill(bottom: LabelHeight).AddPage(0).Add<ShelfLamp>();
        var dots = NotchedScrollbar.Make(inside);
        dots.Owner.Bottom(Space.Touch);
        var label = inside.New("Label").Bottom(LabelHeight - Space.Two, Space.Touch).AddPage(Space.Three).AddPaper().Fill();
        var words = label.AddColumn(4).Fill();
        words.Get<StackGroup>()!.Align = Point.Centre;
        name = words.AddTitle("", align: TextAlign.Centre).OneLine();
        how = words.AddText("", TypeSize.Small, align: TextAlign.Centre).OneLine();
        how.SmallestFontSize = 18;
        earnedAtDate = words.AddQuietText("", align: TextAlign.Centre).OneLine();
        var area = inside.New("Trophies").Fill(0, Space.Two, 0, LabelHeight + Space.Touch);
        carousel = area.AddCarousel(static cell => cell.AddThing(null, Largest, Largest, Point.Bottom, above: 24), Fill, bar: dots);
        carousel.CellSelected.Add(_ => ShowWords());
        share = inside.AddIconButton(MaterialIconKind.ExportVariant, "", OnShare).Localized("Cards/SHARE");
        share.Owner.At(Point.TopRight, Space.Touch, Space.Touch, -Space.Half, -Space.Half);
        data.Trophies.Changed.Add(OnChanged);
        carousel.Init(data.Trophies.KnownCount, data.Index, isRing: true);
        ShowWords();
        // whoever comes back with another language reads it in that one
        if (data.Language != Localization.Current.Language) Run(token => data.Trophies.RefreshData(data.Index, data.Index + 1, token));
    }

    protected override void OnDestroy() => data.Trophies.Changed.Remove(OnChanged);

    void OnChanged((int First, int End) changed)
    {
        if (carousel.ItemCount != data.Trophies.KnownCount) carousel.Init(data.Trophies.KnownCount, Math.Max(0, carousel.CurrentIndex), isRing: true);
        ShowWords();
    }

    void Fill(SceneObject cell, int index)
    {
        var size = Math.Min(Largest, Math.Min(cell.Transform.Width, cell.Transform.Height));
        var cup = cell.GetBelow<Thing>()!;
        cup.Owner.At(Point.Bottom, size, size);
        cup.Show(data.Trophies.TryGetCachedData(index, out var trophy) ? URLs.GetFullSizeTrophyImageUrl(trophy.Image) : null);
        // the next page comes before its first trophy is reached
        if (data.Trophies.NeedsPageOf(index + 1)) Run(token => data.Trophies.GetData(index + 1, token));
    }

    TrophyModel? Current => data.Trophies.TryGetCachedData(Math.Max(0, carousel.CurrentIndex), out var trophy) ? trophy : null;

    void OnShare()
    {
        if (Current is { } trophy) PopupManager.Existing.Open<SharePopup>(PopupKind.Share, popup => popup.Show(trophy));
    }

    void ShowWords()
    {
        var trophy = Current;
        var state = FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_SHARE);
        share.Owner.SetActive(data.EnableSharing && trophy is not null && state != FeatureState.Off);
        share.Interactable = state == FeatureState.On;
        (name.Text, how.Text) = (trophy?.Name ?? "", trophy?.Text ?? "");
        earnedAtDate.Text = trophy is { HasInstanceData: true } ? I2Loc.Get("Awards/EARNED", UIUtility.GetTimestamp(trophy.EarnedAtDate)) : "";
        earnedAtDate.Owner.SetActive(earnedAtDate.Text != "");
    }
}
