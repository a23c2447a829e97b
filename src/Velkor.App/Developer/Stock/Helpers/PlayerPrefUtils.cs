namespace Velkor;

/// <summary>Numbers that are remembered for many things of one kind, each under the kind's prefix and its own id.</summary>
public static class PlayerPrefUtils
{
    /// <summary>Zero when there is none.</summary>
    public static int GetValueForPlayerPref(string id, string? prefix = null) => Preferences.Current.GetInt(Key(id, prefix));

    public static void AddIdToPlayerPrefs(string id, int value, string? prefix = null) => Preferences.Current.SetInt(Key(id, prefix), value);

    public static void RemoveIdFromPlayerPrefs(string id, string? prefix = null) => Preferences.Current.Delete(Key(id, prefix));

    static string Key(string id, string? prefix) => $"{prefix}_{id}";
}
