namespace Velkor;

/// <summary>
/// One screen inside the frame: a header with the way back and the title or tabs, and below it the screens of the tabs. A tab's screen is made
/// when it is first looked at.
/// </summary>
public sealed partial class LayoutContainer : Component
{
    static readonly RunSlot<Signal<UrlBuilder>> tabSelected = new();

    /// <summary>Another tab, or another screen, has become the one that is seen.</summary>
    public static Signal<UrlBuilder> TabSelectedEvent => tabSelected.Get(static () => new Signal<UrlBuilder>());

    LayoutTemplateData layout = null!;
    SceneObject content = null!;
    Group group = null!;

    /// <summary>In which its screens were made.</summary>
    Language language = Localization.Current.Language;

    /// <summary>Where the keyboard was when the person left; it is there again when they come back.</summary>
    SceneObject? selectedBefore;
    (SceneObject? Last, System.Numerics.Vector2 Place, SceneObject[] Around) keysBefore;

    /// <summary>Makes the container of a screen and its first tab, all of it still out of sight.</summary>
    internal static async Task<OpenScreen> OpenAsync(UrlBuilder url, int number)
    {
        url.SetNumber(number);
        var stage = AppRun.Current.Stage;
        var scene = stage.Scenes.Create(url.Scene);
        if (LayoutTemplate.Instance is { } frame) scene.Root.SetParent(frame.Middle);
        var made = scene.Root.Build("Canvas", root => Build(root, url.Layout!)).Find("MiddleContainer")!.Get<LayoutContainer>()!;
        await made.LoadTab(made.activeTab);
        return new Open(made, scene);
    }

    static void Build(SceneObject root, LayoutTemplateData layout)
    {
        root.Fill().Add<Canvas>();
        var item = root.New("MiddleContainer").Fill();
        var made = item.Add<LayoutContainer>();
        made.layout = layout;
        made.group = item.Add<Group>();
        (made.group.Alpha, made.group.BlocksPointer) = (0, false);
        made.AddTabs();
        var height = made.BuildHeader(item);
        made.content = item.New("Content").Fill(top: height);
    }

    /// <summary>Takes the room that the frame's bars leave.</summary>
    internal void Fit()
    {
        if (LayoutTemplate.Instance is not { } frame) return;
        var room = frame.RoomFor(layout);
        Owner.Parent!.Fill(room.Left, room.Top, room.Right, room.Bottom);
        FitHeader();
    }

    /// <summary>What a head in this screen leaves free at its right for the profile bar.</summary>
    internal float RoomBeside => LayoutTemplate.Instance?.RoomBeside(layout) ?? 0;

    /// <summary>The bars have changed while this screen is seen.</summary>
    internal void Fit(LayoutTemplate.DisplayMode top, bool showsNavigationBar)
    {
        layout = layout with { Top = top, ShowsNavigationBar = showsNavigationBar };
        Fit();
    }

    /// <summary>Clears everything but the content away, for a card that is looked at closely, or brings it back.</summary>
    public void SetInspectModeState(bool active)
    {
        if (header.Live() is null) return;
        header!.FadeTo(active ? 0 : 1, 0.2f);
        header!.Get<Group>()!.BlocksPointer = !active;
    }

    void SetReacts(bool reacts)
    {
        group.BlocksPointer = reacts;
        backKey?.Active = reacts;
        var selection = Stage.Input.Selection;
        if (reacts && selection.Current.Live() is null)
        {
            if (selectedBefore.Live() is { IsActive: true } before) selection.Set(before);
            // what was pressed has been made anew meanwhile: the next key goes on beside it
            else if (selectedBefore is not null && keysBefore.Last == selectedBefore) selection.Memory = keysBefore;
        }
        if (!reacts) keysBefore = selection.Memory;
        selectedBefore = reacts ? null : selection.Leave(Owner);
    }

    protected override void OnEnable()
    {
        if (LayoutTemplate.Instance is { } frame) frame.Resized.Add(Fit);
        Localization.Current.Changed += RefreshTitles;
    }

    protected override void OnDisable()
    {
        if (LayoutTemplate.Instance is { } frame) frame.Resized.Remove(Fit);
        Localization.Current.Changed -= RefreshTitles;
    }

    /// <summary>A container as the history knows it.</summary>
    internal sealed class Open(LayoutContainer container, Scene scene) : OpenScreen
    {
        public LayoutContainer Container => container;
        public override SceneObject Root => container.Owner;
        public override string Title => container.ActiveTitle;

        /// <summary>Whether this is what a second tap on the same thing asks for, also when the person has gone to another tab since.</summary>
        public bool Has(LayoutTemplateData wanted) =>
            container.layout.HasSameTabs(wanted) && (wanted.IsOpenedOnce || container.layout.StartingTab == wanted.StartingTab || container.activeTab == wanted.FirstTab);

        public override bool IsForm => container.Screens<IEditableInitializer>().Any();
        public override Task<bool> TryHaltAsync() => container.TryHaltAsync();

        public override void Show()
        {
            container.ForgetOtherLanguage();
            container.Owner.Parent!.SetActive(true);
            if (container.tabs[container.activeTab].Area is null) container.Run(_ => container.LoadTab(container.activeTab));
            container.Fit();
            container.group.Alpha = 1;
            container.RefreshTitles();
            TabSelectedEvent.Invoke(container.tabs[container.activeTab].Url);
        }

        public override void SetReacts(bool reacts) => container.SetReacts(reacts);
        public override void Leave() => container.TransitionOut();

        public override void Hide() => container.Owner.Parent!.SetActive(false);
        public override void Destroy() => _ = scene.Root.Stage.Scenes.Unload(scene);
    }
}
