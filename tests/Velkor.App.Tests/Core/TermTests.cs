using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Velkor.App.Tests;

/// <summary>Goes through the term files of all features and the code that names their terms.</summary>
public sealed partial class TermTests
{
    [Fact]
    public void Every_term_stands_once_in_every_language_with_the_same_parameters()
    {
        var faults = new List<string>();
        var tables = Language.All.ToDictionary(language => language, language => ReadAll(language, faults));
        var first = tables[Language.All[0]];
        foreach (var (language, table) in tables)
        {
            faults.AddRange(first.Keys.Except(table.Keys).Select(term => $"{term} lacks {language.Name}"));
            faults.AddRange(table.Keys.Except(first.Keys).Select(term => $"{term} exists only in {language.Name}"));
            faults.AddRange(table.Where(pair => string.IsNullOrWhiteSpace(pair.Value)).Select(pair => $"{pair.Key} is empty in {language.Name}"));
            faults.AddRange(table.Where(pair => first.TryGetValue(pair.Key, out var text) && Marks(text) != Marks(pair.Value))
                .Select(pair => $"{pair.Key} has other parameters in {language.Name}"));
        }
        Assert.Empty(faults);
    }

    [Fact]
    public void Every_term_that_the_code_names_exists()
    {
        var terms = ReadAll(Language.All[0], []);
        var missing = Directory.EnumerateFiles(SourceFolder(), "*.cs", SearchOption.AllDirectories)
            .SelectMany(file => NamedTerm().Matches(File.ReadAllText(file)).Select(match => (Term: match.Groups["term"].Value, File: Path.GetFileName(file))))
            .Where(named => !terms.ContainsKey(named.Term))
            .Select(named => $"{named.Term} in {named.File}");
        Assert.Empty(missing);
    }

    static Dictionary<string, string> ReadAll(Language language, List<string> faults)
    {
        var all = new Dictionary<string, string>();
        foreach (var file in Directory.EnumerateFiles(SourceFolder(), $"*.{language.Code}.json", SearchOption.AllDirectories).Where(file => !IsBuilt(file)))
            foreach (var (term, text) in JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(file))!)
                if (!all.TryAdd(term, text)) faults.Add($"{term} stands twice in {language.Name}, once in {Path.GetFileName(file)}");
        return all;
    }

    static bool IsBuilt(string file) => file.Contains($"{Path.DirectorySeparatorChar}bin{Path.DirectorySeparatorChar}") || file.Contains($"{Path.DirectorySeparatorChar}obj{Path.DirectorySeparatorChar}");

    static string Marks(string text) => string.Join(' ', Mark().Matches(text).Select(match => match.Value).Distinct().Order());

    static string SourceFolder([CallerFilePath] string here = "") => Path.GetFullPath(Path.Combine(here, "../../../../src/Velkor.App"));

    [GeneratedRegex(@"\{\w+\}|\[i2p_\w+\]")]
    private static partial Regex Mark();

    [GeneratedRegex("""(I2Loc\.Get\w*|I2LocHelpers\.Get\w*|\.Localized|new StringAndParams|new TranslatedTerm)\("(?<term>[^"]+)"(?! *\+)""")]
    private static partial Regex NamedTerm();
}
