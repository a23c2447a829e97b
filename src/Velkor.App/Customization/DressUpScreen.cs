using Material.Icons;
using Velkor.Engine.Text;
using Velkor.Notifications;
using Velkor.Profile;
using Velkor.UI;

namespace Velkor.Customization;

/// <summary>People try on faces and titles in front of a mirror. Others see what they have chosen when they say so.</summary>
sealed class DressUpScreen(string? tried) : Component, IEditableInitializer
{
    const float FaceSize = 256, MirrorHeight = 368, BarHeight = 96;

    static readonly Color velvet = Color.Parse("#6E1F35");
    static readonly string[] types = [CustomizationDefinition.Avatar, CustomizationDefinition.UserTitle1, CustomizationDefinition.UserTitle2];

    // what was sent may be worn by now, though no answer came
    readonly HashSet<string> sent = [];
    ProfileCustomization saved = new(null), chosen = new(null);
    Avatar face = null!;
    Label title = null!, hint = null!;
    SceneObject words = null!, note = null!;
    AvatarsSelectionController faces = null!;
    WordDrum first = null!, second = null!;
    Button search = null!, save = null!;
    Label status = null!;
    bool isFilled;

    public static void Build(SceneObject screen, ProfileCustomizationInitializationData opened)
    {
        var made = screen.Add(new DressUpScreen(opened.AvatarId));
        ContentArea.Make(screen, static async token => CustomizationManager.Instance is { } manager ? await manager.FetchOptions(token) : Services.ServiceResult.Success.With<CustomizationOptions>(null),
            made.Fill, out var content);
        var page = content.AddPage(Space.One);
        page.Stacked(Axis.Vertical, Space.One, new Margins(0, 0, 0, Space.One));
        made.AddMirror(page.New("Mirror").Asks(height: MirrorHeight));
        var tabs = TabBar.Make(page);
        var cloth = page.AddCloth(velvet, 14).Asks(0, 0, 1, 1);
        var inside = cloth.New("Inside").Fill(20, 20, 20, 20);
        inside.Add<Mask>();
        made.faces = AvatarsSelectionController.Make(inside.New("Faces").Fill());
        made.faces.Chosen = avatar => made.TryOn(CustomizationDefinition.Avatar, avatar.Id);
        made.words = inside.AddRow(Space.One, name: "Title").Fill();
        made.words.Get<StackGroup>()!.ExpandHeight = true;
        made.first = made.AddDrum("ProfileMenu/TITLE_1", CustomizationDefinition.UserTitle1);
        made.second = made.AddDrum("ProfileMenu/TITLE_2", CustomizationDefinition.UserTitle2);
        made.note = cloth.AddPaper(PaperCut.Plain, 8).Bottom(80, Space.One, Space.Two, Space.Two);
        made.hint = made.note.AddText("", TypeSize.Small, align: TextAlign.Centre, weight: Kit.Bold);
        (made.hint.MaxLines, made.hint.SmallestFontSize) = (2, 16);
        made.hint.Owner.Fill(Space.One, 0, Space.One);
        made.AddFoot(page.AddRow(Space.One, name: "Foot").Asks(height: BarHeight));
        tabs.TabSelectedCallback = made.ShowTab;
        var (face, title) = (StateOf(FeatureStateSettings.FEATURE_KEY_CUSTOMIZE_AVATAR), StateOf(FeatureStateSettings.FEATURE_KEY_CUSTOMIZE_USER_TITLE));
        var start = face == FeatureState.Off && title == FeatureState.On ? 1 : 0;
        tabs.Init(start, [new(I2Loc.Get("ProfileMenu/FACE"), face), new(I2Loc.Get("ProfileMenu/TITLE"), title)]);
        made.ShowTab(start);
        made.Hear<LanguageChangedEvent>(_ =>
        {
            tabs.SetTitle(0, I2Loc.Get("ProfileMenu/FACE"));
            tabs.SetTitle(1, I2Loc.Get("ProfileMenu/TITLE"));
        });
    }

    // what was bought or won meanwhile can be put on at once
    protected override void OnCreate() => this.Hear<ProfileCustomizationUpdatedEvent>(told =>
    {
        var worn = told.Customization;
        foreach (var type in types.Where(type => worn.IdOf(type) != saved.IdOf(type))) chosen = chosen.With(type, worn.IdOf(type));
        saved = worn;
        if (isFilled && CustomizationManager.Instance?.Options is { } options) ShowWords(options);
        ShowChoice();
    });

    // what is only closed for a while can still be looked at
    static FeatureState StateOf(string key) => FeatureStateSettings.GetFeatureState(key) == FeatureState.Off ? FeatureState.Off : FeatureState.On;

    void AddMirror(SceneObject mirror)
    {
        mirror.AddGlow(Kit.LampLight.WithAlpha(0.5f), 820, 820, Point.Centre).Rays = 18;
        face = mirror.AddFace(FaceSize);
        face.Owner.At(Point.Top, FaceSize, FaceSize, 0, -Space.Half);
        face.Owner.Pressable(() =>
        {
            AnalyticsManager.Instance?.TrackEvent("profile.avatar.clicked");
            if (CustomizationManager.Instance?.Options?.TryGet<AvatarCustomizationDefinition>(chosen.AvatarId, out var shown) == true) faces.Open(shown);
        });
        face.Owner.Get<FocusRing>()!.Corner = FaceSize / 2;
        var band = mirror.AddFoilBand().At(Point.Bottom, 540, 84, 0, Space.Two);
        title = band.AddHeadline("", 46, align: TextAlign.Centre).OneLine();
        title.SmallestFontSize = TypeSize.Small;
        title.Owner.Fill(Space.Three, 0, Space.Three);
        search = mirror.AddIconButton(MaterialIconKind.Magnify, "", () => faces.ToggleSearch()).Localized("ProfileMenu/SEARCH");
        search.Owner.At(Point.TopRight, Space.Touch, Space.Touch);
        var chip = mirror.AddPanel("Status", Theme.Current.Raised, 22).At(Point.TopLeft, 0, 44, 0, -22);
        chip.Stacked(Axis.Horizontal, Space.Half, new Margins(Space.OneAndHalf, 0));
        chip.Fits();
        status = chip.AddQuietText("").OneLine();
        chip.Pressable(() => OwnActions.ChooseStatus(ShowStatus)).Localized("Common/STATUS");
        chip.Reaches(44);
        chip.SetActive(FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_ONLINE_STATUS_INDICATIOR) == FeatureState.On);
    }

    WordDrum AddDrum(string term, string type)
    {
        var drum = WordDrum.Make(words, term);
        drum.Turned.Add(word =>
        {
            if (isFilled) TryOn(type, word?.Id);
        });
        return drum;
    }

    void AddFoot(SceneObject foot)
    {
        foot.Add(new ClearFoot(BarHeight + Space.One));
        foot.AddAction("Common/Cancel", static () => Navigator.NavigateBack(), ButtonLook.Quiet).Owner.Asks(200, BarHeight);
        save = foot.AddAction("ProfileMenu/THATS_ME", Save, ButtonLook.Main);
        save.Owner.Asks(0, BarHeight, flexibleWidth: 1);
    }

    void ShowTab(int tab)
    {
        faces.Owner.SetActive(tab == 0);
        search.Owner.SetActive(tab == 0);
        words.SetActive(tab == 1);
        AnalyticsManager.Instance?.TrackEvent(tab == 0 ? "profile.avatar_tab.select" : "profile.user_title_tab.select");
        ShowChoice();
    }

    void Fill(CustomizationOptions options)
    {
        var own = CustomizationManager.Existing.Own;
        // what somebody tries on stays when the area fetches anew
        if (!isFilled || chosen.IsSameChoice(saved)) chosen = own;
        saved = own;
        if (!isFilled && tried is not null && options.TryGet<AvatarCustomizationDefinition>(tried, out var wanted) && own.Has(wanted)) chosen = own with { AvatarId = tried };
        // whoever comes back goes on with what they look for
        if (isFilled) faces.ShowAgain();
        else faces.Init(new() { ListType = AvatarListType.Assigning });
        ShowWords(options);
        ShowStatus();
        ShowChoice();
    }

    // the drums turn there by themselves, which is no choice of the person
    void ShowWords(CustomizationOptions options)
    {
        isFilled = false;
        first.Show(WordsOf(options, CustomizationDefinition.UserTitle1), chosen.UserTitle1Id);
        second.Show(WordsOf(options, CustomizationDefinition.UserTitle2), chosen.UserTitle2Id);
        isFilled = true;
    }

    static IEnumerable<UserTitleCustomizationDefinition> WordsOf(CustomizationOptions options, string type) =>
        options.GetAll<UserTitleCustomizationDefinition>().Where(word => word.Type == type).Sorted(CustomizationManager.Existing.Own);

    void TryOn(string type, string? id)
    {
        chosen = chosen.With(type, id);
        if (type == CustomizationDefinition.Avatar) Sounds.Play(Sound.SetDown);
        ShowChoice();
    }

    void ShowChoice()
    {
        if (!isFilled || CustomizationManager.Instance is not { } manager) return;
        face.Show(new ProfileViewModel() with { AvatarId = chosen.AvatarId });
        face.Owner.Get<Button>()!.Label = I2Loc.Get("ProfileMenu/CURRENT_AVATAR");
        faces.ChosenId = chosen.AvatarId;
        var name = manager.TitleOf(chosen.UserTitle1Id, chosen.UserTitle2Id);
        title.Text = name != "" ? name : I2Loc.Get("ProfileMenu/CREATE_TITLE");
        var lacking = new[] { chosen.UserTitle1Id, chosen.UserTitle2Id }
            .Select(id => manager.Options?.TryGet<UserTitleCustomizationDefinition>(id, out var word) == true && !manager.Own.Has(word) ? word : null).FirstOrDefault(static word => word is not null);
        note.SetActive(lacking is not null);
        hint.Text = lacking is null ? "" : $"{lacking.Name}: {WaysToWin.LongOf(lacking)}";
        save.Interactable = lacking is null;
    }

    void ShowStatus() => status.Localized(OwnActions.StatusShown.Term);

    void Save() => Run(async _ =>
    {
        sent.UnionWith(types.Where(type => chosen.IdOf(type) != saved.IdOf(type)));
        var changed = sent.Select(type => (type, chosen.IdOf(type) ?? "")).ToList();
        if (changed.Count > 0 && !await CustomizationManager.Existing.Wear(changed)) return;
        saved = chosen;
        AnalyticsManager.Instance?.TrackEvent("profile.customize_mode_saved");
        Navigator.NavigateBack();
    });

    /// <summary>Asks before a choice is lost.</summary>
    public async Task<bool> TryHaltAsync()
    {
        if (!isFilled || chosen.IsSameChoice(saved)) return true;
        var asked = PopupManager.Instance?.Instantiate(I2Loc.Get("ProfileMenu/CANCEL_BODY"), I2Loc.Get("Common/ARE_YOU_SURE"), I2Loc.Get("Common/Yes"), I2Loc.Get("Common/Cancel"));
        if (asked is null || await asked.Ended != PopupEnd.Confirmed) return false;
        AnalyticsManager.Instance?.TrackEvent("profile.customize_mode_canceled");
        return true;
    }
}
