using Material.Icons;
using Velkor.Collectibles;
using Velkor.Engine.Text;
using Velkor.Search;
using Velkor.SetCollection;
using Velkor.UI;

namespace Velkor.CollectibleDetail;

/// <summary>All that is known of a card, on the paper beside its back: its numbers, its set and its team.</summary>
sealed class CollectibleDetailInfoView : Component, ISizeWatcher
{
    const float SmallCard = 352, LargeCard = 680, WidestWithLarge = 1360, Lean = 1.4f, FactHeight = 70, SearchHeight = 86, ThingHeight = 150, PosterWidth = 240;
    const string NoValueText = "-";

    CollectibleDetailModeData permissions = null!;
    Label name = null!;
    SceneObject content = null!, facts = null!;
    CardPlace back = null!;
    CollectibleModel? card;
    bool isWide;

    public static CollectibleDetailInfoView Make(SceneObject parent, CollectibleDetailModeData permissions, Action closed)
    {
        var paper = parent.AddPaper(PaperCut.Sheet);
        var made = new CollectibleDetailInfoView { permissions = permissions };
        made.name = paper.AddTitle("", TypeSize.Headline).OneLine();
        made.name.SmallestFontSize = TypeSize.Body;
        made.name.Owner.Top(Space.Touch, Space.One, Space.Two, Space.Touch + Space.One);
        paper.AddIconButton(MaterialIconKind.Close, "", closed).Localized("Common/CLOSE").Owner.At(Point.TopRight, Space.Touch, Space.Touch, -Space.Half, -Space.One);
        made.content = paper.New("Content").Fill(0, Space.Touch).AddScrollingPage(Space.OneAndHalf);
        return paper.Add(made);
    }

    // the language may be changed while other screens lie above
    protected override void OnCreate() => this.Hear<LanguageChangedEvent>(_ => card = null);

    public void OnSizeChanged()
    {
        var limit = Owner.GetAbove<WidthLimit>()!;
        var room = limit.Transform.Width;
        if (room >= LayoutTemplate.WideFrom == isWide) return;
        isWide = !isWide;
        limit.Widest = isWide ? WidestWithLarge : Space.Column;
        limit.OnSizeChanged();
        var padding = content.Get<PaddingLimit>()!;
        padding.Widest = limit.Widest;
        padding.OnSizeChanged();
        if (card is not { } shown) return;
        card = null;
        Show(shown);
    }

    public void Show(CollectibleModel shown)
    {
        if (card == shown) return;
        card = shown;
        name.Text = shown.FullName;
        content.Clear();
        var width = isWide ? LargeCard : SmallCard;
        var height = width * CardPlace.Shape;
        var first = content.New("Card and facts").Asks(height: Math.Max(height + Space.One, 6 * FactHeight + SearchHeight));
        back = first.New("Back").At(Point.TopLeft, width, height, 0, -Space.Half).Add(new CardPlace { ShowsTag = false, ShowsBack = true });
        // a large one is there to be read
        back.Transform.EulerDegrees = new(0, 0, isWide ? 0 : Lean);
        back.Show(shown);
        facts = first.New("Facts").Fill(width + Space.Two);
        AddFacts(shown);
        if (shown is { IsMyInstance: true, RestrictedCount: > 0 and var kept }) content.AddNote(I2Loc.GetPlural("Cards/KEPT", kept)).Owner.Parent!.Asks(height: Space.Four);
        if (shown.LayerTemplateTypes is { Count: > 0 } kinds) CollectibleTypeView.Make(content).SetTypes(kinds);
        if (permissions.CanSetName && shown.Set is { } set) AddSet(set);
        if (shown.ShowAffiliation) AddClub(shown);
        if (shown.IsAward) content.AddNote(I2Loc.Get(shown.Set is null ? "Cards/TROPHY_CARD" : "Cards/AWARD_CARD")).Owner.Parent!.Asks(height: Space.Four);
        content.GetAbove<ScrollView>()?.StopMovement();
    }

    void AddFacts(CollectibleModel shown)
    {
        AddFact("Cards/FACT_NUMBER", shown.CheckListNum > 0 ? $"{shown.CheckListNum}" : NoValueText);
        AddFact("Cards/FACT_YEAR", shown.Year > 0 ? $"{shown.Year}" : NoValueText);
        if (shown.IsLimitedEdition) AddFact("Cards/FACT_LIMITED", UIUtility.FormatNumber(shown.LimitedCount, 0));
        AddFact("Cards/FACT_EXISTING", !shown.IsLimitedEdition && shown.HideCount ? I2Loc.Get("Common/ABBR_NOT_AVAILABLE") : UIUtility.FormatNumber(shown.GetTotalCardInstanceCount, 0));
        AddFact("Cards/FACT_STORE", shown.IsAward ? NoValueText : shown.Availability switch
        {
            AvailabilityState.ForSale => I2Loc.Get("Common/FOR_SALE"),
            AvailabilityState.SoldOut => I2Loc.Get("Common/Sold Out"),
            AvailabilityState.ComingSoon => I2Loc.Get("Common/Coming Soon"),
            _ => NoValueText,
        });
        AddFact("Cards/FACT_SCORE", $"+{(shown.Parallel?.CollectionValueBonus ?? 0).ToString("0.##", CultureUtility.Current)}");
        var term = shown.SearchFields?.FirstOrDefault() ?? "";
        if (term == "") AddFact("Cards/FACT_SEARCH", I2Loc.Get("Common/None"));
        else AddSearch(term);
    }

    /// <summary>What the card is found by may be long, so it has a line of its own.</summary>
    void AddSearch(string term)
    {
        var fact = facts.New("Search").Top(SearchHeight, (facts.Children.Count - 1) * FactHeight);
        fact.AddQuietText("").OneLine().Localized("Cards/FACT_SEARCH").Owner.Top(36, 4);
        var text = fact.AddText(term, TypeSize.Small, weight: Kit.Bold).OneLine();
        text.SmallestFontSize = 18;
        text.Owner.Top(36, 42, 0, Space.Three);
        fact.AddIconButton(MaterialIconKind.ContentCopy, "", () => KeepSearch(term), size: 32).Localized("Cards/SAVE_SEARCH").Owner.At(Point.Right, Space.Touch, Space.Touch, 28);
        fact.AddLine(0.3f).Bottom(2);
    }

    void AddFact(string term, string value)
    {
        var fact = facts.New(term).Top(FactHeight, (facts.Children.Count - 1) * FactHeight);
        var title = fact.AddQuietText("").OneLine().Localized(term);
        title.Owner.Fill();
        var text = fact.AddText("", align: TextAlign.Right, weight: Kit.Bold).OneLine();
        text.Text = value;
        text.SmallestFontSize = TypeSize.Small;
        text.Owner.Fill(Space.Six);
        fact.AddLine(0.3f).Bottom(2);
    }

    static void KeepSearch(string term)
    {
        AnalyticsManager.Instance?.Track("search.save_from_info.Clicked", "source", "Cards", "term", term);
        SearchHistory.Get(SearchHistory.Source.Collection).AddTerm(term, pinned: true);
        PopupManager.Instance?.ShowConfigurablePopup(PopupWindowData.GetConfirm("", I2Loc.Get("Common/SEARCH_SAVED"), null));
    }

    void AddSet(CollectibleSetDTO set)
    {
        var row = content.New("Set").Asks(height: ThingHeight);
        var poster = row.New("Poster").At(Point.Left, PosterWidth, ThingHeight);
        poster.Add(new Panel { Color = Color.Clear, Radius = 12, Shadow = 5 });
        poster.AddPicture("Picture", 12).Show(URLs.GetSetCollectionImageUrl(set.SetId));
        var wave = string.IsNullOrEmpty(set.WaveName) && string.IsNullOrEmpty(set.VariantName) ? NoValueText : $"{set.WaveName} – {set.VariantName}";
        AddWords(row, set.SetName ?? NoValueText, wave);
        row.AddIcon(MaterialIconKind.ChevronRight).Owner.At(Point.Right, 44, 44);
        row.Pressable(() => OpenSet(set)).Label = set.SetName ?? "";
    }

    void OpenSet(CollectibleSetDTO set)
    {
        var isListed = !string.IsNullOrEmpty(set.SetId) && !string.IsNullOrEmpty(set.WaveId) && !string.IsNullOrEmpty(set.VariantId);
        AnalyticsManager.Instance?.Track("collectible.clicked_set_link", "set_id", isListed ? set.SetId : "N/A", "collectible_id", card?.Id);
        if (isListed) SetCollectionManager.OpenSetDetails(set.SetId!, set.WaveId, set.VariantId);
        else PopupManager.Instance?.Instantiate(I2Loc.Get("Sets/NOT_PART_OF_SET"));
    }

    void AddClub(CollectibleModel shown)
    {
        var row = content.New("Team").Asks(height: ThingHeight - Space.One);
        row.New("Crest").At(Point.Left, 132, 132, (PosterWidth - 132) / 2).AddPicture("Picture", 0).Show(shown.GetPropertyFieldValue(CollectibleModel.Property.Team_ImageNormal_OverLight) as string);
        AddWords(row, shown.CollectibleAffiliation ?? "", null);
    }

    static void AddWords(SceneObject row, string title, string? remark)
    {
        var words = row.AddColumn(4, name: "Words").Fill(PosterWidth + Space.OneAndHalf, 0, Space.Three);
        words.Get<StackGroup>()!.Align = Point.Left;
        words.AddText("", weight: Kit.Bold).Text = title;
        if (remark is not null) words.AddQuietText("", TypeSize.Body).Text = remark;
    }
}
