namespace Velkor;

/// <summary>
/// A place in the app in a few words: a host and its arguments with colons between them, as in "contests:details:77". Articles, messages and
/// addresses from outside all name screens this way.
/// </summary>
/// <param name="ClearsStack">The place becomes the first screen: there is no way back from it.</param>
public sealed record DeepLink(string Host, IReadOnlyList<string> Arguments, bool ClearsStack = false)
{
    public static DeepLink Parse(string? link)
    {
        var pieces = (link ?? "").Trim().Split(':');
        return new DeepLink(pieces[0].ToLowerInvariant(), pieces[1..]);
    }

    /// <summary>An argument as it was sent; an empty text where there is none.</summary>
    public string this[int index] => index < Arguments.Count ? Arguments[index] : "";

    /// <summary>Whether an argument is a word, in whatever case it was written.</summary>
    public bool Says(int index, string word) => this[index].Equals(word, StringComparison.OrdinalIgnoreCase);

    /// <summary>Opens the screen that the link leads to; answers false when all of it is switched off.</summary>
    public bool Open(LayoutTemplateData screen)
    {
        Navigator.Open(screen, clearStack: ClearsStack);
        return screen.IsOn;
    }

    public override string ToString() => $"host='{Host}', args=['{string.Join(", ", Arguments)}'], clearStack={ClearsStack}";
}
