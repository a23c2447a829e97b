using System.Diagnostics.CodeAnalysis;
using System.Text.RegularExpressions;

namespace Velkor;

public static partial class UIUtility
{
    // apart, so that it is only built when a text with links is shown
    static class Hyperlinks
    {
        public static readonly Regex Pattern = new(
            @"(?<link><link="".*"">.*</link>)|(http|ftp|https)://[\w\-]+(\.[\w\-]+)+([\w\-.,@?^=%&;:/~+#]*[\w\-@?^=%&;/~+#])?|" + EmailUtility.AddressInText,
            RegexOptions.NonBacktracking | RegexOptions.ExplicitCapture);
    }

    /// <summary>Puts every link, web address and e-mail address into a template such as "&lt;u&gt;{0}&lt;/u&gt;"; addresses become links first.</summary>
    [return: NotNullIfNotNull(nameof(text))]
    public static string? ProcessHyperlinks(string? text, string hyperlinkTemplate)
    {
        return string.IsNullOrEmpty(text) ? text : Hyperlinks.Pattern.Replace(text, match => string.Format(CultureUtility.Invariant, hyperlinkTemplate, AsLink(match)));

        static string AsLink(Match match) => match.Groups["link"].Success ? match.Value : $"<link=\"{match.Value}\">{match.Value}</link>";
    }
}
