using Material.Icons;
using Velkor.Collectibles;
using Velkor.UI;

namespace Velkor.Collection;

/// <summary>A binder whose title chooses which of somebody's cards are in it. Screens on which cards are chosen derive from it as well.</summary>
public abstract class UserCollectionControllerBase : Component
{
    IReadOnlyList<CollectionMode> collectionModes = [];
    Label title = null!;
    VectorIcon arrow = null!;
    Button chooser = null!;

    public CollectionController Binder { get; private set; } = null!;
    protected WayBack Back { get; private set; } = null!;
    public string CurrentProfileId { get; private set; } = "";

    /// <summary>The screen type whose cards are shown.</summary>
    public string CollectionMode { get; private set; } = "";

    protected bool IsMine => CurrentProfileId == ProfileManager.Instance?.ProfileId;

    protected abstract IReadOnlyList<CollectionMode> GenerateCollectionModes();
    protected abstract CollectionInitializationData GenerateCollectionInitializationData(string collectionMode);

    protected override void OnCreate() => Binder = CollectionController.Make(Owner, AddTitle);

    void AddTitle(SceneObject row)
    {
        Back = WayBack.Make(row);
        var item = row.New("Title").Asks(height: Space.Touch);
        item.Stacked(Axis.Horizontal, Space.Half, new Margins(Space.Half, 0)).Align = Point.Left;
        title = item.AddTitle("", TypeSize.Headline);
        // beside four tools a long title has to be smaller, or two lines high
        (title.MaxLines, title.SmallestFontSize) = (2, TypeSize.Body);
        // so low that it takes the second line only where it would be much smaller in one
        title.Owner.Asks(height: 76);
        arrow = item.AddIcon(MaterialIconKind.ChevronDown, 44, Theme.Of(row).AccentLine);
        chooser = item.Pressable(Choose, offAlpha: 1);
        chooser.Colors = null;
    }

    /// <summary>Shows the cards of somebody.</summary>
    /// <param name="currentCollectionMode">The screen type to begin with; the first one without it, or when it is not offered.</param>
    public void Initialize(string profileId, string? currentCollectionMode)
    {
        CurrentProfileId = profileId;
        collectionModes = GenerateCollectionModes();
        var index = Math.Max(0, collectionModes.ToList().FindLastIndex(mode => mode.GetScreenType == currentCollectionMode));
        var hasChoice = collectionModes.Count > 1;
        arrow.Owner.SetActive(hasChoice);
        chooser.Interactable = hasChoice;
        OnCollectionModeChanged(index);
    }

    /// <summary>Where else somebody may look for what they have; the title offers it below the lists of cards.</summary>
    protected virtual (string Term, Action Open)? Elsewhere => null;

    void Choose()
    {
        var places = collectionModes.Select(static mode => mode.GetLabel).ToList();
        if (Elsewhere is { } other) places.Add(I2Loc.Get(other.Term));
        PopupManager.Existing.InstantiateButtonListPopup(places, index =>
        {
            // the popup may outlive the screen
            if (IsDestroyed) return;
            if (index == collectionModes.Count) Elsewhere?.Open();
            else if (collectionModes[index].GetScreenType != CollectionMode) OnCollectionModeChanged(index);
        }, index: collectionModes.ToList().FindIndex(mode => mode.GetScreenType == CollectionMode));
    }

    protected virtual void OnCollectionModeChanged(int index)
    {
        CollectionMode = collectionModes[index].GetScreenType;
        ShowTitle();
        Binder.Initialize(GenerateCollectionInitializationData(CollectionMode));
    }

    void ShowTitle()
    {
        title.Text = collectionModes.FirstOrDefault(mode => mode.GetScreenType == CollectionMode)?.GetLabel ?? "";
        chooser.Label = title.Text;
    }

    protected override void OnEnable()
    {
        // it may have changed while another screen was seen
        if (collectionModes.Count > 0) ShowTitle();
        this.HearWhileActive<LanguageChangedEvent>(OnLanguageChanged);
    }

    void OnLanguageChanged(LanguageChangedEvent? _)
    {
        if (collectionModes.Count == 0) return;
        ShowTitle();
        Binder.Initialize(GenerateCollectionInitializationData(CollectionMode));
    }
}
