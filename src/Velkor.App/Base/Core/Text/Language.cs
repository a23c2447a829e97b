using System.Globalization;

namespace Velkor;

/// <summary>A language that the app speaks.</summary>
/// <param name="Name">In English, as settings and requests have it.</param>
/// <param name="Code">As in the names of term files.</param>
/// <param name="Region">Where its forms of numbers and dates come from on a device of another language.</param>
public sealed record Language(string Name, string Code, string Region)
{
    /// <summary>The languages in the order in which people choose among them.</summary>
    public static IReadOnlyList<Language> All { get; } = [new("English", "en", "en-US"), new("German", "de", "de-DE")];

    public static Language? Named(string name) => All.FirstOrDefault(language => language.Name == name);

    /// <summary>The language that a culture speaks, or none when the app does not know it.</summary>
    public static Language? Of(CultureInfo culture) =>
        All.FirstOrDefault(language => language.Code == culture.TwoLetterISOLanguageName && culture.Name != "");
}
