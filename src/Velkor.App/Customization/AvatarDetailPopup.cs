using Velkor.Engine.Text;
using Velkor.Social;
using Velkor.Stores;
using Velkor.UI;

namespace Velkor.Customization;

/// <summary>Which face is shown large, and which others can be turned to.</summary>
public sealed record AvatarDetailInitializationData(AvatarCustomizationDefinition Viewed, IReadOnlyList<AvatarCustomizationDefinition>? All = null)
{
    /// <summary>Whether the person comes from all their faces, and need not be led there.</summary>
    public bool IsFromList { get; init; }

    /// <summary>Whose face it is, to be said in a picture of it.</summary>
    public string? OwnerId { get; init; }
    public bool EnableSharing { get; init; } = true;
    public bool EnableSelection { get; init; } = true;

    /// <summary>Told of the chosen face in place of the backend, where it is only tried on.</summary>
    public Action<AvatarCustomizationDefinition>? Proposed { get; init; }

    /// <summary>Something may have been bought.</summary>
    public Action? Closed { get; init; }
}

/// <summary>Faces, one at a time: to be worn, to be won or bought, and to be shown to others.</summary>
public sealed class AvatarDetailPopup : Popup, IKeyWatcher
{
    const float Size = 340;

    AvatarDetailInitializationData data = null!;
    IReadOnlyList<AvatarCustomizationDefinition> all = [];
    SnapScrollView carousel = null!;
    NotchedScrollbar dots = null!;
    Label title = null!, userName = null!, how = null!;
    Button select = null!, buy = null!, share = null!, view = null!;

    public override string Label => title.Text;
    protected override Selectable? FirstChoice => new[] { select, buy }.FirstOrDefault(static button => button.Owner.ActiveSelf && button.Interactable) ?? share;

    AvatarCustomizationDefinition Current => all[Math.Clamp(carousel.CurrentIndex, 0, all.Count - 1)];

    public static void Open(AvatarDetailInitializationData data) => PopupManager.Existing.Open<AvatarDetailPopup>(PopupKind.AvatarDetail, popup => popup.Show(data));

    public static void Build(SceneObject root)
    {
        var popup = root.Add<AvatarDetailPopup>();
        var frame = PopupFrame.Make(root);
        frame.Outside.Clicked.Add(() => popup.End(PopupEnd.Dismissed));
        popup.title = frame.Panel.AddTitle("", align: TextAlign.Centre);
        var stand = frame.Panel.New("Stand").Asks(height: Size + Space.Two);
        popup.dots = NotchedScrollbar.Make(frame.Panel);
        popup.carousel = stand.AddCarousel(static cell => cell.AddThing(null, Size, Size, Point.Centre, above: 8), popup.Fill, cellWidth: static _ => Size, spacing: Space.Two, bar: popup.dots,
            placed: static (cell, away) => cell.Transform.Scale = new(1 - Math.Min(0.35f, 0.35f * MathF.Abs(away)), 1 - Math.Min(0.35f, 0.35f * MathF.Abs(away)), 1));
        popup.carousel.CellSelected.Add(_ => popup.Refresh());
        popup.userName = frame.Panel.AddHeadline("", align: TextAlign.Centre).OneLine();
        popup.userName.SmallestFontSize = TypeSize.Body;
        popup.how = frame.Panel.AddQuietText("", align: TextAlign.Centre);
        popup.select = frame.Panel.AddAction("ProfileMenu/SELECT_AVATAR", popup.Select, ButtonLook.Main);
        popup.buy = frame.Panel.AddButton("", popup.Buy, ButtonLook.Main);
        var row = frame.Panel.AddRow();
        popup.share = row.AddAction("Cards/SHARE", popup.Share);
        popup.view = row.AddAction("ProfileMenu/ALL_FACES", popup.View);
        foreach (var button in new[] { popup.share, popup.view }) button.Owner.Asks(0, flexibleWidth: 1);
        frame.Panel.AddAction("Common/CLOSE", () => popup.End(PopupEnd.Dismissed), ButtonLook.Quiet);
    }

    protected override bool OnBack()
    {
        End(PopupEnd.Dismissed);
        return true;
    }

    /// <summary>Many faces have no dots: then the carousel itself takes the keyboard, for the arrows, and Enter means the face in the middle.</summary>
    public bool OnKey(KeyPress key)
    {
        if (!key.IsActivation || Stage.Input.Selection.Current != carousel.Owner) return false;
        TakeKeyboard();
        return FirstChoice is Button choice && choice.OnKey(key);
    }

    // what was bought is celebrated below all popups
    protected override void OnCreate() => this.Hear<ProductPurchasedEvent>(_ => Owner.SetActive(false));

    // it may be put on while it is celebrated
    protected override void OnEnable()
    {
        base.OnEnable();
        OwnProfile.Current.Changed.Add(Refresh);
        NavigationManager.BeginNavigatingEvent.Add(Leave);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        OwnProfile.Current.Changed.Remove(Refresh);
        NavigationManager.BeginNavigatingEvent.Remove(Leave);
    }

    // such as to the store, for more gems
    void Leave(UrlBuilder url) => End(PopupEnd.Dismissed);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        data.Closed?.Invoke();
    }

    void Show(AvatarDetailInitializationData shown)
    {
        data = shown;
        var index = shown.All?.ToList().FindIndex(face => face.Id == shown.Viewed.Id) ?? -1;
        // the others may be those of a search, which has not found this one
        all = index < 0 ? [shown.Viewed] : shown.All!;
        dots.Owner.SetActive(all.Count is > 1 and < 16);
        carousel.Init(all.Count, Math.Max(0, index), isRing: true);
        Refresh();
    }

    void Fill(SceneObject cell, int index)
    {
        var thing = cell.GetBelow<Thing>()!;
        thing.Show(all[index].GetPropertyFieldValue(AvatarCustomizationDefinition.Property.Image_Large) as string);
        thing.Grey = CustomizationManager.Existing.Own.Has(all[index]) ? 0 : 1;
    }

    void Refresh()
    {
        if (carousel.CurrentIndex < 0) return;
        var (own, face) = (CustomizationManager.Existing.Own, Current);
        var (isCurrent, isMine) = (own.AvatarId == face.Id, own.Has(face));
        title.Localized(isCurrent ? "ProfileMenu/CURRENT_AVATAR" : isMine ? "ProfileMenu/SELECT_AVATAR" : "ProfileMenu/COLLECT_AVATAR");
        title.Owner.SetActive(data.EnableSelection);
        userName.Text = face.Name ?? "";
        how.Text = isMine ? "" : WaysToWin.LongOf(face);
        how.Owner.SetActive(!isMine);
        select.Owner.SetActive(data.EnableSelection && isMine);
        // a face that is only tried on may go back to the old one
        select.Interactable = !isCurrent || data.Proposed is not null;
        buy.Owner.SetActive(data.EnableSelection && !isMine && face.ProductId is not null);
        buy.SetText(I2Loc.Get("ProfileMenu/BUY_FACE", I2Loc.Get("Store/GEMS_COUNT", UIUtility.FormatRoundedNumber(face.Gems))));
        share.Owner.SetActive(data.EnableSharing);
        view.Owner.SetActive(data.EnableSelection && !data.IsFromList);
        share.Owner.Parent!.SetActive(share.Owner.ActiveSelf || view.Owner.ActiveSelf);
    }

    void Select()
    {
        var face = Current;
        if (data.Proposed is { } proposed)
        {
            proposed(face);
            End(PopupEnd.Confirmed);
            return;
        }
        Run(async _ =>
        {
            if (await CustomizationManager.Existing.Wear([(CustomizationDefinition.Avatar, face.Id)])) End(PopupEnd.Confirmed);
        });
    }

    void Buy()
    {
        var (face, thing) = (Current, carousel.CellOf(carousel.CurrentIndex)?.GetBelow<Thing>());
        Run(async _ =>
        {
            var found = await Busy.While(() => StoreService.Instance.FetchProducts([face.ProductId!]));
            if (found.Data?.FirstOrDefault()?.StoreItems is not [var item, ..])
            {
                PopupManager.Existing.DisplayServerErrorPopup();
                return;
            }
            if (!await StoreManager.Existing.Purchase(item, ProductDetailInitializationData.StoreType.Deeplink, pack: thing) || IsDestroyed) return;
            Owner.SetActive(true);
            carousel.Init(all.Count, carousel.CurrentIndex, isRing: true);
            Refresh();
            // the celebration would give the keyboard back to what lies behind
            TakeKeyboard();
        });
    }

    void Share()
    {
        var face = Current;
        PopupManager.Existing.Open<SharePopup>(PopupKind.Share, popup => popup.Show(face, data.OwnerId));
    }

    void View()
    {
        AnalyticsManager.Instance?.TrackEvent("avatar_display.view_my_avatars.clicked");
        End(PopupEnd.Confirmed);
        Navigator.Open(LayoutDefinitions.GetProfileCustomizationScreen());
    }
}
