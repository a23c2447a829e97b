using System.Globalization;
using System.Runtime.CompilerServices;

namespace Velkor;

/// <summary>
/// One value that the app remembers between runs: a key, its kind and its default. It reads the store once in a run and writes through on every
/// change, so that what somebody else writes under the same key is not seen before <see cref="Clear"/>.
/// </summary>
public class PlayerPrefRecord<T>(string key, T fallback = default!)
{
    static readonly RunSlot<ConditionalWeakTable<PlayerPrefRecord<T>, Held>> held = new();

    sealed class Held
    {
        public T Data = default!;
        public bool IsSet;
        public string? Key;
        public string Owner = "";
    }

    Held Mine
    {
        get
        {
            var mine = held.Get(static () => []).GetValue(this, static _ => new Held());
            var owner = Owner;
            if (mine.Key is null || mine.Owner != owner) (mine.Owner, mine.Key, mine.IsSet) = (owner, KeyOf(key, owner), false);
            return mine;
        }
    }

    /// <summary>Under which the value lies in the store.</summary>
    public string Key => Mine.Key!;

    /// <summary>Whose value it is; nobody's when it is the same for all who use this device.</summary>
    protected virtual string Owner => "";

    protected virtual string KeyOf(string name, string owner) => name;

    public virtual bool Exists() => Preferences.Current.Has(Key);

    public T p_Value
    {
        get
        {
            var mine = Mine;
            if (mine.IsSet || !Exists()) return mine.IsSet ? mine.Data : fallback;
            mine.Data = Read();
            mine.IsSet = true;
            return mine.Data;
        }
        set
        {
            Write(value);
            Mine.Data = value;
            Mine.IsSet = true;
        }
    }

    public void Clear()
    {
        if (Exists()) Delete();
        Mine.IsSet = false;
    }

    public static implicit operator T(PlayerPrefRecord<T> record) => record.p_Value;

    protected virtual void Delete() => Preferences.Current.Delete(Key);

    protected virtual T Read()
    {
        var store = Preferences.Current;
        var key = Key;
        var kind = typeof(T);
        object? value =
            kind == typeof(bool) ? store.GetInt(key) == 1
            : kind == typeof(int) ? store.GetInt(key)
            : kind.IsEnum ? Enum.ToObject(kind, store.GetInt(key))
            : kind == typeof(float) ? store.GetFloat(key)
            : kind == typeof(double) ? (double)store.GetFloat(key)
            : kind == typeof(long) ? ReadLong()
            : kind == typeof(DateTime) ? ReadLong() is { } binary ? DateTime.FromBinary(binary) : null
            : store.GetText(key);
        return value is T read ? read : fallback;
    }

    // A damaged text counts as absent: it would fail again at every read.
    long? ReadLong()
    {
        var text = Preferences.Current.GetText(Key);
        if (long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number)) return number;
        GELog.LogError($"The preference '{Key}' holds no number and counts as absent.");
        return null;
    }

    protected virtual void Write(T value)
    {
        var store = Preferences.Current;
        var key = Key;
        switch (value)
        {
            case bool flag: store.SetInt(key, flag ? 1 : 0); break;
            case int number: store.SetInt(key, number); break;
            case Enum member: store.SetInt(key, Convert.ToInt32(member, CultureInfo.InvariantCulture)); break;
            case float number: store.SetFloat(key, number); break;
            case double number: store.SetFloat(key, (float)number); break;
            case long number: store.SetText(key, number.ToString(CultureInfo.InvariantCulture)); break;
            case DateTime date: store.SetText(key, date.ToBinary().ToString(CultureInfo.InvariantCulture)); break;
            case string text: store.SetText(key, text); break;
            case null: store.Delete(key); break;
            default: throw new NotSupportedException($"A preference cannot hold a {typeof(T).Name}.");
        }
    }
}
