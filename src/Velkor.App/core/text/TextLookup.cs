namespace Velkor;

/// <summary>A small table of keys and texts. It is built at every look-up, so that its texts follow the language.</summary>
public abstract class TextLookup
{
    protected abstract IReadOnlyDictionary<string, string> CreateDictionary();

    public abstract string GetText(string key);

    public string GetText(string key, string defaultValue) => CreateDictionary().GetValueOrDefault(key.ToLowerInvariant(), defaultValue);
}
