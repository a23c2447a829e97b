using System.Globalization;

namespace Velkor;

/// <summary>A language that the app speaks: its English name, the code in the names of term files, and the region whose number and date forms it takes on a device of another language.</summary>
public sealed record Language(string Name, string Code, string Region)
{
    /// <summary>The languages in the order in which people choose among them.</summary>
    public static IReadOnlyList<Language> All { get; } = [new("English", "en", "en-US"), new("German", "de", "de-DE")];

    public static Language? Named(string name) => All.FirstOrDefault(language => language.Name == name);

    /// <summary>The language that a culture speaks, or none when the app does not know it.</summary>
    public static Language? Of(CultureInfo culture) => All.FirstOrDefault(language => language.Code == culture.TwoLetterISOLanguageName && culture.Name != "");
}
