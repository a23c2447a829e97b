namespace Velkor;

/// <summary>Raw keys that hold a flag.</summary>
public static class ExtendedPlayerPrefs
{
    /// <summary>Zero is false, any other number true.</summary>
    public static bool GetBool(string key, bool fallback) => Preferences.Current.GetInt(key, -1) switch
    {
        -1 => fallback,
        0 => false,
        _ => true,
    };

    public static void SetBool(string key, bool value) => Preferences.Current.SetInt(key, value ? 1 : 0);
}
