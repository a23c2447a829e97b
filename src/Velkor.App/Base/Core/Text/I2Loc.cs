namespace Velkor;

/// <summary>
/// The way to the app's texts. An edition replaces any term by one of the same name behind its prefix ("Pellan/Common/Back"), and a name in
/// braces stands for the text of that name in the section "Game". A term without a text gives the empty text.
/// </summary>
public sealed class I2Loc : Singleton<I2Loc>
{
    const string PLURAL_VARIABLE_NAME = "VALUE";

    // terms of "Game" that refer to each other must not go round for ever
    const int DeepestToken = 8;

    readonly Dictionary<string, string> appOverrideKeys = [];

    public string LocPrefix { get; private set; } = "";

    public void Init(string locPrefix)
    {
        LocPrefix = locPrefix;
        appOverrideKeys.Clear();
        foreach (var term in Localization.Current.Terms)
            if (Localization.Current.Has(locPrefix + term)) appOverrideKeys[term] = locPrefix + term;
    }

    public static string Get(string? key) => Get(key, 0);

    /// <summary>The text with {0}, {1} and so on filled.</summary>
    public static string Get(string? key, params string[] args) => string.Format(CultureUtility.Current, Get(key), args);

    /// <summary>The form for a number, with the number in the place of {VALUE}.</summary>
    public static string GetPlural(string? key, int paramValue) => PluralForms.For(Raw(key), paramValue)
        .Replace($"{{{PLURAL_VARIABLE_NAME}}}", paramValue.ToString("N0", CultureUtility.Current), StringComparison.Ordinal);

    /// <summary>A name and the phrase for what is its own: one phrase for names that end in a capital S, one for all others.</summary>
    public static string GetPossesive(string keyWithS, string keyNoS, string paramValue) =>
        paramValue + Get(paramValue.EndsWith('S') ? keyWithS : keyNoS);

    static string Raw(string? key) =>
        string.IsNullOrEmpty(key) ? "" : Localization.Current.Get(Instance.appOverrideKeys.GetValueOrDefault(key, key));

    static string Get(string? key, int depth)
    {
        var text = Raw(key);
        for (var at = 0; depth < DeepestToken;)
        {
            var open = text.IndexOf('{', at);
            var close = open < 0 ? -1 : text.IndexOf('}', open);
            if (close < 0) break;
            var named = Get("Game/" + text[(open + 1)..close], depth + 1);
            if (named != "") text = text[..open] + named + text[(close + 1)..];
            at = named != "" ? open + named.Length : close + 1;
        }
        return text;
    }
}

/// <summary>The two forms of a text that stand alone, such as a word in a heading.</summary>
public static class I2LocHelpers
{
    public static string GetOne(string key) => PluralForms.For(Localization.Current.Get(key), 1);
    public static string GetPlural(string key) => PluralForms.For(Localization.Current.Get(key), 2);
}
