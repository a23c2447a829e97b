using System.Text.Json.Serialization;
using Velkor.Settings;
using Velkor.SortFilter;

namespace Velkor.Contests;

/// <summary>Which of their contests somebody wants to see, and in which order. It is there again after the next start.</summary>
/// <param name="Type">None shows all, as <see cref="JoinedContestsInfoFilterType.ALL"/> does.</param>
/// <param name="Seasons">The newest first, and whether each is to be seen. Without any that is, all are.</param>
sealed record JoinedContestsChoice(JoinedContestsInfoFilterType? Type, JoinedContestsInfoSortType Sort, IReadOnlyList<(int Season, bool IsOn)> Seasons)
{
    const int FirstSeasonKey = 100;

    static readonly PersonalPrefRecord<int> olderFilterType = new("JOINED_CONTESTS_FILTER_TYPE"), sortType = new("JOINED_CONTESTS_SORT_TYPE");

    static readonly JoinedContestsInfoFilterType[] types = [JoinedContestsInfoFilterType.IN_PROGRESS, JoinedContestsInfoFilterType.COMPLETED];

    /// <summary>Those to ask for. None when nothing is left out: a new one may have begun since the start.</summary>
    public IReadOnlyList<int> SeasonsOn => Seasons.All(static season => season.IsOn) ? [] : [.. Seasons.Where(static season => season.IsOn).Select(static season => season.Season)];

    public bool HidesSomething => Type is { } type && type != JoinedContestsInfoFilterType.ALL || Seasons.Select(static season => season.IsOn).Distinct().Count() > 1;

    public static JoinedContestsChoice Load()
    {
        if (olderFilterType.Exists())
        {
            if (!AppSettings.JoinedContestsFilterType.Exists()) AppSettings.JoinedContestsFilterType.p_Value = olderFilterType;
            olderFilterType.Clear();
        }
        var type = (JoinedContestsInfoFilterType)AppSettings.JoinedContestsFilterType.p_Value;
        return new(Enum.IsDefined(type) ? type : null, sortType == (int)JoinedContestsInfoSortType.OLDEST ? JoinedContestsInfoSortType.OLDEST : JoinedContestsInfoSortType.NEWEST, LoadSeasons());
    }

    public void Save()
    {
        AppSettings.JoinedContestsFilterType.p_Value = (int?)Type ?? -1;
        sortType.p_Value = (int)Sort;
        if (Seasons.Count == 0) AppSettings.JoinedContestsSeasonsFilter.Clear();
        else AppSettings.JoinedContestsSeasonsFilter.p_Value = ListExtensions.ToJsonString(Seasons.Select(static season => new SavedSeason(season.Season, season.IsOn)).ToList());
    }

    /// <summary>Whoever saw all seasons, or chose none of them, also does so with one that has come since. Of others the newest are on at first.</summary>
    static List<(int Season, bool IsOn)> LoadSeasons()
    {
        var known = ConfigManager.GetArray<int>(ConfigSection.Config, "ContestSeasonFilter") ?? [];
        var on = ConfigManager.Get(ConfigSection.Config, "ContestSeasonFilterDefaultCount", 1);
        var seasons = known.Select((season, place) => (season, IsOn: place >= known.Count - on)).Reverse().ToList();
        if (!AppSettings.JoinedContestsSeasonsFilter.Exists() || seasons.Count == 0) return seasons;
        var saved = Read(AppSettings.JoinedContestsSeasonsFilter);
        if (saved.Values.All(static isOn => !isOn)) return Set(static _ => false);
        if (saved.Count > 1 && saved.Values.All(static isOn => isOn)) return Set(static _ => true);
        return [.. seasons.Select(season => (season.season, saved.GetValueOrDefault(season.season, season.IsOn)))];

        List<(int Season, bool IsOn)> Set(Func<int, bool> isOn) => [.. seasons.Select(season => (season.season, isOn(season.season)))];
    }

    static Dictionary<int, bool> Read(string text)
    {
        try
        {
            return (JsonMapper.Read<List<SavedSeason>>(text) ?? []).ToDictionary(static season => season.Key, static season => season.Value);
        }
        catch (Exception exception)
        {
            GELog.LogWarning($"The chosen seasons can't be read: {exception.Message}");
            return [];
        }
    }

    /// <summary>What the popup offers.</summary>
    public SortFilterData ToChooseFrom()
    {
        var data = new SortFilterData();
        foreach (var type in types) data.AddFilter((int)type, 0, I2Loc.Get(NameOf(type)), Type == type || Type == JoinedContestsInfoFilterType.ALL);
        foreach (var (season, isOn) in Seasons) data.AddFilter(season + FirstSeasonKey, 0, I2Loc.Get("Contests/SEASON_VALUE", season.ToString(CultureUtility.Invariant)), isOn);
        foreach (var sort in Enum.GetValues<JoinedContestsInfoSortType>()) data.AddSort((int)sort, I2Loc.Get($"Contests/{sort}_FIRST"), sort == Sort);
        return data;
    }

    public JoinedContestsChoice Take(SortFilterData chosen)
    {
        var keys = chosen.GetFilterKeys();
        var wanted = types.Where(type => keys.Contains((int)type)).ToList();
        return new(wanted.Count switch { 0 => null, 1 => wanted[0], _ => JoinedContestsInfoFilterType.ALL }, chosen.GetSortKey<JoinedContestsInfoSortType>(),
            [.. Seasons.Select(season => (season.Season, keys.Contains(season.Season + FirstSeasonKey)))]);
    }

    public static string NameOf(JoinedContestsInfoFilterType? type) => type switch
    {
        JoinedContestsInfoFilterType.IN_PROGRESS => "Contests/IN_PROGRESS",
        JoinedContestsInfoFilterType.COMPLETED => "Common/STATUS_COMPLETED",
        _ => "Contests/ALL",
    };

    // as older versions have written it
    sealed record SavedSeason([property: JsonPropertyName("Key")] int Key, [property: JsonPropertyName("Value")] bool Value);
}
