using System.Text;
using Velkor.Settings;

namespace Velkor;

/// <summary>Told after the person has switched the app's language.</summary>
public sealed class LanguageChangedEvent(string language) : IEvent
{
    public string Language { get; } = language;
}

/// <summary>
/// Prepares the texts for the running edition and fills their parameters. Besides numbered ones, a text may name keywords in braces, such as
/// {USERNAME}; other features register their own.
/// </summary>
public sealed class LocalizationManager : Singleton<LocalizationManager>
{
    const string GameSection = "Game/";

    readonly Dictionary<string, Func<string?>> replaceTerms = [];

    /// <summary>What the signed-in person owns, said by whoever knows the profile; none while nobody is signed in.</summary>
    public Func<(int Coins, int Gems)?> Funds { get; set; } = static () => null;

    public void Init()
    {
        var prefix = ConfigManager.Get(ConfigSection.Application, "LocPrefix", "");
        if (prefix == "") prefix = GameConfig.BundleString + "/";
        I2Loc.Instance.Init(prefix);
        var language = Localization.Current.Language.Name;
        if (AppSettings.language.p_Value != language) AppSettings.language.p_Value = language;

        RegisterKeyword("USERNAME", static () => QurelPlayerPrefs.p_Name.p_Value);
        RegisterKeyword("USERCOINS", () => $"{Funds()?.Coins ?? 0}");
        RegisterKeyword("USERGEMS", () => $"{Funds()?.Gems ?? 0}");
        RegisterKeyword("TOS_URL", static () => ConfigManager.Get(ConfigSection.URLs, "TermsOfServiceURL", ""));
        RegisterKeyword("SUPPORT_EMAIL", static () => I2Loc.Get("Common/SUPPORT_EMAIL"));
        AddGameTranslations(prefix);
    }

    /// <summary>Switches the language at the wish of the person, and tells everybody when it is another one than before.</summary>
    public void ChooseLanguage(Language language)
    {
        var isOther = Localization.Current.Language != language;
        AppSettings.language.p_Value = language.Name;
        Localization.Current.Language = language;
        _ = Preferences.Current.Save();
        if (isOther) GlobalEventDispatcher.Instance?.dispatcher?.Dispatch(new LanguageChangedEvent(language.Name));
    }

    /// <summary>The first registration of a keyword holds.</summary>
    public void RegisterKeyword(string term, Func<string?> getString)
    {
        if (!replaceTerms.TryAdd(term, getString)) GELog.LogError($"Term already exists: {term}, please update localization document");
    }

    public void UnregisterKeyword(string term) => replaceTerms.Remove(term);

    /// <summary>Every text of the section "Game" takes the edition's own form, and can be named in any other text.</summary>
    void AddGameTranslations(string prefix)
    {
        foreach (var term in Localization.Current.Terms.Where(term => term.StartsWith(GameSection, StringComparison.Ordinal)).ToList())
        {
            var name = term.Split('/')[1];
            if (Localization.Current.Has(prefix + name)) Localization.Current.Replace(GameSection + name, prefix + name);
            var text = I2Loc.Get(GameSection + name);
            RegisterKeyword(name, () => text);
        }
    }

    /// <summary>Fills arguments and keywords. What is inserted is not looked through again; a name that nobody knows is shown in brackets.</summary>
    public string ParseStringAndParams(string text, IReadOnlyList<object?> args)
    {
        var filled = new StringBuilder();
        var at = 0;
        while (text.IndexOf('{', at) is >= 0 and var open && text.IndexOf('}', open) is >= 0 and var close)
        {
            filled.Append(text, at, open - at).Append(Fill(text[(open + 1)..close], args));
            at = close + 1;
        }
        return filled.Append(text, at, text.Length - at).ToString();
    }

    string Fill(string name, IReadOnlyList<object?> args)
    {
        if (args.Count > 0 && name.Length == 1)
        {
            var place = name[0] - '0';
            return place >= 0 && place < args.Count ? Convert.ToString(args[place], CultureUtility.Current) ?? "" : $"{{{name}}}";
        }
        return replaceTerms.TryGetValue(name, out var getString) ? getString() ?? "" : $"[{name.ToUpperInvariant()}]";
    }
}
