using Material.Icons;
using Velkor.Collectibles;
using Velkor.Engine.Text;
using Velkor.Notifications;
using Velkor.UI;

namespace Velkor.CollectibleDetail;

/// <summary>What is seen around a card: the page that it was taken out of, what it is, and the bar of what can be done with it.</summary>
sealed class CollectibleDetailView : Component
{
    const float HeadHeight = Space.Six, PlateHeight = 72;

    SceneObject page = null!, reading = null!, others = null!, plate = null!;
    Panel version = null!;
    Label versionName = null!, count = null!, existing = null!;
    CollectibleDetailInfoView info = null!;
    Button modeButton = null!;
    CollectibleModel? card;

    /// <summary>Where the cards stand.</summary>
    public SceneObject Stand { get; private set; } = null!;
    public ActionBar Actions { get; private set; } = null!;
    public Button Share { get; private set; } = null!;
    public Button Inspect { get; private set; } = null!;

    /// <summary>Says why a card can't be shared.</summary>
    public DeactivatedButtonPopup WhyNotShared { get; private set; } = null!;

    /// <summary>Told whether the person reads what is known of the card, instead of looking at it.</summary>
    public Signal<bool> ModeChanged { get; } = new();
    public bool IsInfo { get; private set; }

    /// <summary>Whoever reads wants to go on to the next card, or back to the one before.</summary>
    public Signal<int> Turned { get; } = new();

    /// <summary>Whether there is more than one card.</summary>
    public bool HasOthers { get; set; }

    public static CollectibleDetailView Make(SceneObject screen, CollectibleDetailModeData permissions)
    {
        var made = new CollectibleDetailView();
        made.page = screen.New("Looking").Fill();
        made.page.AddPaper(PaperCut.Sheet).Fill(0, HeadHeight, 0, -Space.Corner);
        made.AddHead(screen);
        made.Stand = made.page.New("Stand").Themed(Theme.Paper).Fill(0, HeadHeight + Space.Half, 0, PlateHeight + ActionBar.Height + Space.One + Space.Half);
        made.AddPlate(made.page);
        made.Actions = made.page.AddActions().AtFoot();
        made.Actions.Owner.Add(new ClearFoot(ActionBar.Height));
        made.reading = screen.New("Reading").Fill(0, HeadHeight, 0, Space.One);
        made.info = CollectibleDetailInfoView.Make(made.reading.AddPage(Space.One), permissions, () => made.SetMode(isInfo: false));
        made.info.Owner.Fill();
        made.reading.SetActive(false);
        return screen.Add(made);
    }

    void AddHead(SceneObject screen)
    {
        var row = screen.AddRow(0, new Margins(Space.Two, 0, Space.Half, 0), "Head").Top(HeadHeight);
        row.Add<BesideProfile>();
        WayBack.Make(row).Within = () =>
        {
            if (!IsInfo) return false;
            SetMode(isInfo: false);
            return true;
        };
        row.New("Spring").Asks(0, 0, 1);
        others = row.AddRow(0, name: "Others");
        others.AddIconButton(MaterialIconKind.ChevronLeft, "", () => Turned.Invoke(-1)).Localized("Cards/CARD_BEFORE").TakingEveryPress();
        others.AddIconButton(MaterialIconKind.ChevronRight, "", () => Turned.Invoke(1)).Localized("Cards/NEXT_CARD").TakingEveryPress();
        others.SetActive(false);
        row.New("Spring").Asks(0, 0, 1);
        Share = row.AddIconButton(MaterialIconKind.ExportVariant, "", static () => { }).Localized("Cards/SHARE");
        WhyNotShared = Share.Owner.Add<DeactivatedButtonPopup>();
        Inspect = row.AddIconButton(MaterialIconKind.MagnifyPlusOutline, "", static () => { }).Localized("Cards/INSPECT");
        modeButton = row.AddIconButton(MaterialIconKind.InformationOutline, "", () => SetMode(!IsInfo)).Localized("Common/Info");
    }

    void AddPlate(SceneObject parent)
    {
        plate = parent.AddRow(18, name: "Plate").Themed(Theme.Paper).Bottom(PlateHeight, ActionBar.Height + Space.One, Space.Two, Space.Two);
        plate.Get<StackGroup>()!.Align = Point.Centre;
        var chip = plate.New("Version").Asks(30, 42);
        version = chip.New("Colour").At(Point.Centre, 30, 42).Add(new Panel { Radius = 5, LineColor = Theme.Paper.Line, LineWidth = 1.5f });
        versionName = plate.AddText("", weight: Kit.Bold).OneLine();
        count = plate.AddText("", weight: Kit.Bold).OneLine();
        existing = plate.AddQuietText("", TypeSize.Body).OneLine();
        plate.SetActive(false);
    }

    /// <summary>Reads what is known of the card, or looks at it.</summary>
    public void SetMode(bool isInfo)
    {
        if (IsInfo == isInfo) return;
        IsInfo = isInfo;
        Sounds.Play(Sound.Page);
        page.SetActive(!isInfo);
        reading.SetActive(isInfo);
        others.SetActive(isInfo && HasOthers);
        if (isInfo && card is not null) info.Show(card);
        info.Owner.FadeTo(0, 0);
        info.Owner.FadeTo(1, 0.2f);
        modeButton.Localized(isInfo ? "Common/COLLECTIBLE" : "Common/Info");
        modeButton.Owner.GetBelow<VectorIcon>()!.Path = Icons.Path(isInfo ? MaterialIconKind.CardsOutline : MaterialIconKind.InformationOutline);
        ModeChanged.Invoke(isInfo);
    }

    /// <summary>Nothing can be said or done before the card is there.</summary>
    public void Hide()
    {
        card = null;
        plate.SetActive(false);
        Share.Interactable = Inspect.Interactable = modeButton.Interactable = false;
    }

    /// <param name="isMine">Whether the binder is one's own: somebody else's tells how many they have.</param>
    public void Show(CollectibleModel shown, bool isMine)
    {
        card = shown;
        plate.SetActive(true);
        Inspect.Interactable = modeButton.Interactable = true;
        var parallel = shown.Parallel;
        version.Owner.Parent!.SetActive(parallel is not null);
        versionName.ShowOrHide(RichText.Escape(parallel?.Name ?? ""));
        if (parallel is not null) (version.Color, version.LowerColor) = (Color.Lerp(parallel.Color, Color.White, 0.35f), parallel.Color);
        var owned = isMine ? shown.MyOwnedCount : shown.OwnedCount;
        // whoever wishes for a card may not have it, and the person may
        count.ShowOrHide(owned > 0 ? $"×{UIUtility.FormatNumber(owned, 0)}"
            : shown.MyOwnedCount > 0 ? I2Loc.Get("Cards/YOU_HAVE", UIUtility.FormatNumber(shown.MyOwnedCount, 0)) : I2Loc.Get("Cards/NOT_OWNED"));
        var isKnown = shown.IsLimitedEdition || !shown.HideCount;
        existing.ShowOrHide(isKnown ? I2Loc.Get("Cards/IN_THE_WORLD", UIUtility.FormatNumber(shown.GetTotalCardInstanceCount, 0)) : "");
        if (IsInfo) info.Show(shown);
    }
}
