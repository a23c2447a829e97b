using System.Text.Json;

namespace Velkor.Redemption;

/// <summary>
/// What somebody has asked for and not had an answer to. It may have been paid out: the next start still knows it, and asks with the same press, so that they see what
/// it has brought.
/// </summary>
sealed class UnseenRewards
{
    /// <summary>The backend keeps no more answers for long, either.</summary>
    const int Most = 30;

    static readonly PlayerPrefRecord<string> record = new("unseen_rewards", "");
    static readonly RunSlot<UnseenRewards> slot = new();

    readonly List<Entry> entries = StoredJson.Read<List<Entry>>(record.p_Value, "What nobody has seen yet can't be read:") ?? [];
    readonly HashSet<string> lost;

    UnseenRewards() => lost = [.. entries.Select(static entry => entry.What)];

    public static UnseenRewards Current => slot.Get(static () => new());

    /// <param name="Press">The name under which it was asked for.</param>
    sealed record Entry(string What, string Press);

    public bool IsLost(string what) => lost.Contains(what);

    /// <summary>The name of the press that asks for something: the one of before where that was never answered.</summary>
    public string Begin(string what)
    {
        if (entries.Find(entry => entry.What == what) is { } before) return before.Press;
        var made = new Entry(what, NetworkUtility.NewId());
        entries.Add(made);
        if (entries.Count > Most) entries.RemoveAt(0);
        Save();
        return made.Press;
    }

    /// <param name="isAnswered">Whether the backend has looked at it, if only to refuse it.</param>
    public void End(string what, bool isAnswered)
    {
        if (!isAnswered)
        {
            lost.Add(what);
            return;
        }
        lost.Remove(what);
        entries.RemoveAll(entry => entry.What == what);
        Save();
    }

    // also when the app is killed in the next moment
    void Save()
    {
        record.p_Value = JsonSerializer.Serialize(entries);
        _ = Preferences.Current.Save();
    }
}
