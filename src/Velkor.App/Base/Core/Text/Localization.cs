using System.Globalization;

namespace Velkor;

/// <summary>
/// The terms of all features and the language in which they are read now: the one that was chosen, else the device's, else English. The run's
/// culture, which numbers and dates are written in, follows the language.
/// </summary>
public sealed class Localization
{
    const string ChosenKey = "CHOSEN_LANGUAGE";
    static readonly RunSlot<Localization> slot = new();

    readonly Dictionary<Language, TermTable> tables = [];
    readonly Dictionary<string, string> replaced = [];
    readonly CultureInfo deviceCulture;
    Language language;

    Localization(AppRun run)
    {
        deviceCulture = run.Culture;
        var chosen = Language.Named(Preferences.Current.GetText(ChosenKey));
        language = chosen ?? Language.Of(deviceCulture) ?? Language.All[0];
        // a device of a language that the app does not know gets English texts with plain numbers
        run.Culture = chosen is null && Language.Of(deviceCulture) is null ? CultureInfo.InvariantCulture : CultureOf(language);
    }

    public static Localization Current => slot.Get(static () => new Localization(AppRun.Current));

    /// <summary>Told after the language was changed.</summary>
    public event Action? Changed;

    /// <summary>What the device itself speaks and how it writes numbers, whatever was chosen here.</summary>
    public CultureInfo DeviceCulture => deviceCulture;

    /// <summary>The choice is there again after the next start.</summary>
    public Language Language
    {
        get => language;
        set
        {
            Preferences.Current.SetText(ChosenKey, value.Name);
            if (language == value) return;
            language = value;
            AppRun.Current.Culture = CultureOf(value);
            Changed?.Invoke();
        }
    }

    /// <summary>The names of all terms.</summary>
    public IReadOnlyCollection<string> Terms => Table.Terms;

    /// <summary>The text of a term as it is written, with its parameters and plural marks; empty when there is none.</summary>
    public string Get(string term) => Table.Get(replaced.GetValueOrDefault(term, term));

    public bool Has(string term) => Get(term) != "";

    /// <summary>Makes a term read as another one in every language.</summary>
    public void Replace(string term, string by) => replaced[term] = by;

    /// <summary>Adds terms of a language, for those that no feature's file holds.</summary>
    internal void Add(Language of, IReadOnlyDictionary<string, string> terms) => TableOf(of).Add("the added ones", terms);

    TermTable Table => TableOf(language);

    TermTable TableOf(Language of)
    {
        if (!tables.TryGetValue(of, out var table)) tables[of] = table = new TermTable(of);
        return table;
    }

    CultureInfo CultureOf(Language spoken) => Language.Of(deviceCulture) == spoken ? deviceCulture : CultureInfo.GetCultureInfo(spoken.Region);
}
