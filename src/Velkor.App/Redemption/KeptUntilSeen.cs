using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velkor.Redemption;

/// <summary>
/// Things whose reward was asked for, and has not come yet. The backend may list them no longer, so they lie here until it has, also after the next start.
/// </summary>
/// <typeparam name="T">What is shown of one, and no more: later versions read it, too.</typeparam>
/// <param name="key">Where they are kept.</param>
/// <param name="pressOf">The name under which the reward of one is claimed.</param>
sealed class KeptUntilSeen<T>(string key, Func<T, string> pressOf)
{
    static readonly JsonSerializerOptions format = new() { DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault };

    PersonalPrefRecord<string> Record => QurelPlayerPrefs.OfEdition(key);

    public List<T> All => [.. (StoredJson.Read<List<T>>(Record.p_Value, $"What nobody has seen yet can't be read from '{key}':") ?? []).Where(one => RewardClaim.IsLost(pressOf(one)))];

    /// <summary>Lays one down before its reward is asked for: the app may end before there is an answer.</summary>
    public void Keep(T thing) => Write([.. All.Where(kept => pressOf(kept) != pressOf(thing)), thing]);

    /// <summary>Throws away those whose reward has come by now.</summary>
    public void Tidy() => Write(All);

    void Write(List<T> things)
    {
        if (things.Count == 0) Record.Clear();
        else Record.p_Value = JsonSerializer.Serialize(things, format);
    }
}
