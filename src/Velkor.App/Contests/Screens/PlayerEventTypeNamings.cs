namespace Velkor.Contests;

/// <summary>What people read for the kinds of players, and for what happens in their games.</summary>
public static class PlayerEventTypeNamings
{
    /// <param name="playerType">As rules name it, such as "reliever".</param>
    public static string GetPlayerTypeName(string playerType) => NameOf(playerType, $"Contests/PLAYERS_{playerType.ToUpperInvariant()}", I2LocHelpers.GetOne);

    /// <summary>All players of a kind.</summary>
    public static string GetPlayersTypeName(string playerType) => NameOf(playerType, $"Contests/PLAYERS_{playerType.ToUpperInvariant()}", I2LocHelpers.GetPlural);

    /// <param name="eventType">Such as "home_run". It is called the same whoever does it.</param>
    public static string GetEventTypeName(string eventType) => eventType == "" ? "" : NameOf(eventType, $"Plays/{eventType}", static term => I2Loc.Get(term));

    static string NameOf(string key, string term, Func<string, string> read)
    {
        if (Localization.Current.Has(term)) return read(term);
        GELog.LogWarning($"{nameof(PlayerEventTypeNamings)} failed to get name for '{key}'");
        return key.Replace('_', ' ');
    }
}
