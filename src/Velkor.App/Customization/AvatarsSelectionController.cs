using Velkor.DisplayableItems;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Customization;

/// <summary>What faces are shown for: to choose one's own, to choose some of those one has, or to see them all.</summary>
public enum AvatarListType { Assigning, Mine, All }

public sealed record AvatarsSelectionData : DisplayableItemsSelectionData<AvatarCustomizationDefinition>
{
    public AvatarListType ListType { get; init; }
}

/// <summary>Faces, laid out to choose from.</summary>
public sealed class AvatarsSelectionController : DisplayableItemsSelectionController<AvatarCustomizationDefinition, AvatarsSelectionData>
{
    const float SmallestPlace = 148;

    readonly List<FacePlace> places = [];
    IReadOnlyList<AvatarCustomizationDefinition> shown = [];
    LongList<AvatarCustomizationDefinition> list = null!;
    SceneObject grid = null!;
    Searchbar searchbar = null!;
    Label nobody = null!;

    /// <summary>Told of a press on a face that can be had. All others are shown large.</summary>
    public Action<AvatarCustomizationDefinition>? Chosen { get; set; }

    /// <summary>The id of the face that is chosen now.</summary>
    public string? ChosenId
    {
        get;
        set
        {
            field = value;
            foreach (var place in places) place.IsChosen = place.Model is not null && place.Model.Id == value;
        }
    }

    static ProfileCustomization Own => CustomizationManager.Instance?.Own ?? new(null);

    bool IsLocked(AvatarCustomizationDefinition face) => Data?.ListType != AvatarListType.All && !Own.Has(face);

    public static AvatarsSelectionController Make(SceneObject item)
    {
        var made = item.Add<AvatarsSelectionController>();
        item.Stacked(Axis.Vertical, 0);
        made.searchbar = Searchbar.Make(item, "").Localized("ProfileMenu/SEARCH");
        made.searchbar.SearchWhileTyping(made.OnSearch);
        made.searchbar.Owner.SetActive(false);
        made.grid = item.New("Faces").Asks(0, 0, 1, 1);
        made.list = made.grid.AddLongGrid<AvatarCustomizationDefinition>(SmallestPlace, static _ => FacePlace.Height,
            cell => made.places.Add(FacePlace.Build(cell, made.Press)), made.Fill, static cell => cell.Get<FacePlace>()!.Clear(), padding: new Margins(Space.Half, Space.Half));
        made.nobody = made.grid.AddQuietText("", align: TextAlign.Centre).Localized("ProfileMenu/NO_FACES");
        made.nobody.Owner.Fill(Space.Two, 0, Space.Two);
        return made;
    }

    /// <summary>Opens the field for a name, or takes it away with what was looked for.</summary>
    public void ToggleSearch()
    {
        var isWanted = !searchbar.Owner.ActiveSelf;
        searchbar.Owner.SetActive(isWanted);
        if (isWanted) searchbar.Activate();
        else if (Search is not null)
        {
            searchbar.Clear(silent: true);
            OnSearch("");
        }
    }

    /// <summary>Shows what the person has by now. All stay where they are.</summary>
    public void ShowAgain()
    {
        foreach (var place in places.Where(static place => place.Model is not null)) place.Show(place.Model!, IsLocked(place.Model!));
    }

    protected override void Refresh() => Run(async token =>
    {
        var options = CustomizationManager.Instance is { } manager ? await manager.FetchOptionsWith([], token) : null;
        token.ThrowIfCancellationRequested();
        if (Search is null) searchbar.Clear(silent: true);
        var all = options?.GetAll<AvatarCustomizationDefinition>(Search) ?? [];
        shown = [.. Data?.ListType switch
        {
            AvatarListType.All => all,
            AvatarListType.Mine => all.Where(Own.Has),
            _ => all.Sorted(Own),
        }];
        list.Show(shown);
        nobody.Owner.SetActive(shown.Count == 0);
    });

    protected override void TrackOnSearch(string? text) => AnalyticsManager.Instance?.Track("avatars_selection_search", "search_term", text);

    void Fill(SceneObject cell, AvatarCustomizationDefinition face)
    {
        var place = cell.Get<FacePlace>()!;
        place.Clear();
        place.Show(face, IsLocked(face));
        place.IsChosen = face.Id == ChosenId;
        if (Data is not { ListType: not AvatarListType.Assigning } || SelectionController is null) return;
        place.BeChoosable(SelectionController);
        OnItemCreated(place);
    }

    void Press(AvatarCustomizationDefinition face)
    {
        AnalyticsManager.Instance?.Track("avatar.select", "avatar_name", face.Name, "avatar_id", face.Id);
        if (IsLocked(face) && face.IsUnknown) return;
        if (Chosen is not null && !IsLocked(face)) Chosen(face);
        else Open(face);
    }

    /// <summary>Shows a face large, and the others of the list beside it.</summary>
    public void Open(AvatarCustomizationDefinition face) => AvatarDetailPopup.Open(new(face, [.. shown.Where(one => !one.IsUnknown || !IsLocked(one))])
    {
        IsFromList = true,
        OwnerId = ProfileManager.Instance?.ProfileId,
        EnableSharing = Data?.ListType == AvatarListType.Assigning,
        EnableSelection = Data?.ListType == AvatarListType.Assigning,
        Proposed = Chosen,
        Closed = ShowAgain,
    });
}
