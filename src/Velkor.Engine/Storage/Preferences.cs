using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velkor.Engine;

/// <summary>
/// What the app remembers in small pieces: one whole number, fraction or text for each key. Values are read and changed in memory, from any
/// thread, and are saved by themselves; whoever must know that they lie on the disk awaits <see cref="Save"/>.
/// </summary>
public sealed class Preferences : IDisposable
{
    static readonly RunSlot<Preferences> slot = new();
    static readonly JsonSerializerOptions format = new() { WriteIndented = true, NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals };

    readonly Lock gate = new();
    readonly AutoSave saving;
    readonly Values values;

    internal Preferences(AppRun run)
    {
        var file = new KeptFile(Path.Combine(run.DataFolder, "preferences.json"), run.Log);
        values = file.Read(Parse) ?? new Values([], [], []);
        saving = new AutoSave(run, file, Pack);
    }

    public static Preferences Current => slot.Get(static () => new Preferences(AppRun.Current));

    /// <summary>Gives the fallback also when the key holds a value of another kind.</summary>
    public int GetInt(string key, int fallback = 0) => Get(values.Ints, key, fallback);
    public float GetFloat(string key, float fallback = 0) => Get(values.Floats, key, fallback);
    public string GetText(string key, string fallback = "") => Get(values.Texts, key, fallback);

    public void SetInt(string key, int value) => Set(values.Ints, key, value);
    public void SetFloat(string key, float value) => Set(values.Floats, key, value);
    public void SetText(string key, string value) => Set(values.Texts, key, value);

    public bool Has(string key)
    {
        lock (gate) return values.Ints.ContainsKey(key) || values.Floats.ContainsKey(key) || values.Texts.ContainsKey(key);
    }

    public void Delete(string key)
    {
        lock (gate)
            if (!Remove(key)) return;
        saving.Mark();
    }

    /// <summary>Keeps a value under another key from now on. One that is there already gives way.</summary>
    public void Move(string from, string to)
    {
        lock (gate)
        {
            if (values.Ints.TryGetValue(from, out var number)) SetInt(to, number);
            else if (values.Floats.TryGetValue(from, out var fraction)) SetFloat(to, fraction);
            else if (values.Texts.TryGetValue(from, out var text)) SetText(to, text);
            Delete(from);
        }
    }

    /// <summary>Ends when everything set until now would survive the loss of the process; with false when the disk refused.</summary>
    public Task<bool> Save() => saving.Save();

    T Get<T>(SortedDictionary<string, T> kind, string key, T fallback)
    {
        lock (gate) return kind.GetValueOrDefault(key, fallback);
    }

    void Set<T>(SortedDictionary<string, T> kind, string key, T value)
    {
        lock (gate)
        {
            if (kind.TryGetValue(key, out var held) && EqualityComparer<T>.Default.Equals(held, value)) return;
            Remove(key);
            kind[key] = value;
        }
        saving.Mark();
    }

    bool Remove(string key) => values.Ints.Remove(key) | values.Floats.Remove(key) | values.Texts.Remove(key);

    byte[] Pack()
    {
        lock (gate) return JsonSerializer.SerializeToUtf8Bytes(values, format);
    }

    static Values Parse(byte[] content)
    {
        var read = JsonSerializer.Deserialize<Values>(content, format);
        return read is { Ints: not null, Floats: not null, Texts: not null } && !read.Texts.ContainsValue(null!) ? read
            : throw new InvalidDataException("Parts of it are missing.");
    }

    public void Dispose() => saving.Dispose();

    sealed record Values(SortedDictionary<string, int> Ints, SortedDictionary<string, float> Floats, SortedDictionary<string, string> Texts);
}
