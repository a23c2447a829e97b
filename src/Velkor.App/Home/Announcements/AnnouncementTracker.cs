using System.Text.Json;
using Velkor.Settings;

namespace Velkor.Announcements;

/// <summary>Which page of a question somebody has reached, and which questions are done. Both outlast a restart.</summary>
sealed class AnnouncementTracker
{
    static readonly RunSlot<AnnouncementTracker> slot = new();

    readonly Dictionary<string, int> pageStateDictionary = Read<int>(AppSettings.announcementSaveStates);
    readonly Dictionary<string, bool> visibleStateDictionary = Read<bool>(AppSettings.announcementVisibleStates);

    readonly string key = AppSettings.announcementSaveStates.Key;

    /// <summary>Whoever is here has answered for themselves.</summary>
    public static AnnouncementTracker Current
    {
        get
        {
            var known = slot.Get(static () => new AnnouncementTracker());
            return known.key == AppSettings.announcementSaveStates.Key ? known : slot.Value = new AnnouncementTracker();
        }
    }

    public int GetState(string id) => pageStateDictionary.GetValueOrDefault(id);
    public bool GetVisibleState(string id) => visibleStateDictionary.GetValueOrDefault(id);

    public void SaveState(string id, int page)
    {
        pageStateDictionary[id] = page;
        AppSettings.announcementSaveStates.p_Value = JsonSerializer.Serialize(pageStateDictionary);
    }

    /// <param name="isDismissed">Whether the announcement is never shown again.</param>
    public void SaveVisibleState(string id, bool isDismissed)
    {
        visibleStateDictionary[id] = isDismissed;
        AppSettings.announcementVisibleStates.p_Value = JsonSerializer.Serialize(visibleStateDictionary);
    }

    // whoever meets a damaged record is asked once more, and no more than that
    static Dictionary<string, T> Read<T>(PlayerPrefRecord<string> record)
    {
        if (record.p_Value == "") return [];
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, T>>(record.p_Value) ?? [];
        }
        catch (JsonException exception)
        {
            AppRun.Current.Log.Warning($"What was kept about questions cannot be read: {exception.Message}");
            return [];
        }
    }
}
