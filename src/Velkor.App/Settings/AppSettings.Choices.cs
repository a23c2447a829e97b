namespace Velkor.Settings;

/// <summary>What screens remember of the person's last choices. Contests keep those of their own types themselves.</summary>
public sealed partial class AppSettings
{
    public static PersonalPrefRecord<string> collectibleSortFilterSettings => QurelPlayerPrefs.OfEdition("COLLECTIBLE_SORT_FILTER_SETTINGS_KEY");
    public static readonly PersonalPrefRecord<string> announcementSaveStates = new("Announcement_Pages", "");
    public static readonly PersonalPrefRecord<string> announcementVisibleStates = new("Announcement_Visible_States", "");
    public static readonly PersonalPrefRecord<bool> welcomeAnnouncementHidden = new("WELCOME_HIDDEN");
    public static readonly PersonalPrefRecord<bool> showWelcomeAnnouncment = new("WELCOME_SHOW", true);

    /// <summary>The name of the app's language, as requests tell it.</summary>
    public static readonly PlayerPrefRecord<string> language = new("LANGUAGE", "");

    public static readonly PersonalPrefRecord<int> JoinedContestsFilterType = new("JOINED_CONTESTS_TYPE_FILTER", -1);
    public static readonly PersonalPrefRecord<string> JoinedContestsSeasonsFilter = new("JOINED_CONTESTS_SEASONS_FILTER", "");
    public static readonly PlayerPrefRecord<int> CuratedCollectionSortFilterVersion = new("CURATED_COLLECTION_SORT_FILTER_VERSION");
    public static readonly PersonalPrefRecord<string> OwnCuratedCollectionSortFilter = new("CURATED_COLLECTION_OWN_SORT_FILTER", "");
    public static readonly PersonalPrefRecord<string> OthersCuratedCollectionSortFilter = new("CURATED_COLLECTION_OTHERS_SORT_FILTER", "");
    public static readonly PersonalPrefRecord<string> OwnCuratedCollectionsSortFilter = new("CURATED_COLLECTIONS_OWN_SORT_FILTER", "");
    public static readonly PersonalPrefRecord<string> AllCuratedCollectionsSortFilter = new("CURATED_COLLECTIONS_ALL_SORT_FILTER", "");
    public static readonly PersonalPrefRecord<string> SelectCuratedCollectionsSortFilter = new("CURATED_COLLECTIONS_SELECT_SORT_FILTER", "");
    public static readonly PlayerPrefRecord<int> CuratedCollectionViewMode = new("CURATED_COLLECTION_VIEW_MODE", (int)ViewMode.GRID);
    public static readonly PlayerPrefRecord<int> CollectiblesSelectionPreviewMode = new("COLLECTIBLES_SELECTION_PREVIEW_MODE");
    public static readonly PersonalPrefRecord<string> PublicAllCollectorTimelineSortFilter = new("COLLECTOR_TIMELINE_PUBLIC_SORT_FILTER", "");
    public static readonly PersonalPrefRecord<string> PersonalCollectorTimelineSortFilter = new("COLLECTOR_TIMELINE_PERSONAL_SORT_FILTER", "");
    public static readonly PlayerPrefRecord<int> SetsCollectiblesSortFilterVersion = new("SET_COLLECTIBLES_SORT_FILTER_VERSION");
    public static readonly PersonalPrefRecord<string> SetCollectiblesSortFilter = new("SET_COLLECTIBLES__SORT_FILTER", "");

    /// <summary>A <see cref="ViewMode"/>.</summary>
    public static readonly PlayerPrefRecord<int> SetCollectiblesViewMode = new("SET_COLLECTIBLES_VIEW_MODE", (int)ViewMode.GRID);
}
