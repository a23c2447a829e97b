using System.Diagnostics.CodeAnalysis;

namespace Velkor.Core.PropertyField;

/// <summary>
/// Shows one value of a model. How it went comes back as a pair: (true, none) when it is shown, (true, text) when something was amiss but the view
/// can go on, (false, text) when it cannot be shown. An absent value counts as the empty text.
/// </summary>
public abstract class PropertyField : Component
{
    protected static Task<(bool Success, string? Error)> Done => TaskUtility.Done;

    Func<string?>? meta;

    public virtual Task<(bool Success, string? Error)> SetValue(object? value) => Done;

    /// <summary>Forgets what was bound, and gives back what was fetched for it.</summary>
    public virtual void Cleanup() => meta = null;

    /// <summary>What the field is bound to, for warnings.</summary>
    public void SetMeta(string? text) => meta = () => text;

    /// <summary>The same, put together only when it is needed.</summary>
    public void SetMeta(Func<string?>? text) => meta = text;

    protected string? GetMeta() => meta?.Invoke();

    protected static string TextOf(object? value) => value as string ?? Convert.ToString(value, CultureUtility.Current) ?? "";

    protected static Task<(bool Success, string? Error)> Failed(string? error) => Task.FromResult((false, error));

    /// <summary>Something is amiss, but the view can go on.</summary>
    protected Task<(bool Success, string? Error)> Warned(string text)
    {
        var warning = $"'{Owner.Name}' {GetType().Name} {text}";
        GELog.LogWarning(warning);
        return Task.FromResult<(bool, string?)>((true, warning));
    }

    /// <summary>A key that a table lacks, where nothing stands in for it. The empty key is no news.</summary>
    protected Task<(bool Success, string? Error)> MissedKey(object? value)
    {
        if (value is "") return Done;
        return Warned(GetMeta() is { Length: > 0 } meta
            ? $"could not setup {meta} property because failed to find key [{value}] and no default found!"
            : $"could not find key [{value}] and no default found!");
    }
}

/// <summary>What a field picks from by key. The first of several pairs with one key holds.</summary>
public sealed class KeyTable<T>
{
    readonly OrderedDictionary<string, T> entries = [];

    /// <summary>In the order in which they were added.</summary>
    public IEnumerable<string> Keys => entries.Keys;

    public T? this[string key] => entries.GetValueOrDefault(key);

    public bool Has(string key) => key != "" && entries.ContainsKey(key);

    public bool TryGet(string key, [MaybeNullWhen(false)] out T value) => entries.TryGetValue(key, out value);

    public KeyTable<T> With(string key, T value)
    {
        if (!entries.TryAdd(key, value)) GELog.LogWarning($"Multiple keys found: {key}");
        return this;
    }
}
