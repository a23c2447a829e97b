namespace Velkor.Engine.Text;

/// <summary>One tag as it is written: &lt;name=value attribute=value&gt; or &lt;/name&gt;.</summary>
readonly record struct MarkupTag(string Name, string Value, string Attributes, bool IsClosing, int End)
{
    /// <summary>Reads the tag that begins at an opening bracket; null when it is only a bracket in the text.</summary>
    public static MarkupTag? Read(string markup, int start)
    {
        int end = FindEnd(markup, start + 1);
        if (end < 0) return null;
        var inner = markup.AsSpan(start + 1, end - start - 1);
        bool isClosing = inner.StartsWith("/");
        if (isClosing) inner = inner[1..];
        // The short form of a colour has no name.
        if (inner.StartsWith("#")) return new MarkupTag("color", inner.ToString(), "", isClosing, end + 1);

        int nameLength = inner.IndexOfAny('=', ' ');
        if (nameLength < 0) nameLength = inner.Length;
        string name = inner[..nameLength].ToString().ToLowerInvariant();
        var rest = inner[nameLength..];
        if (!rest.StartsWith("=")) return new MarkupTag(name, "", rest.Trim().ToString(), isClosing, end + 1);
        string value = ReadValue(rest[1..], out int length);
        return new MarkupTag(name, value, rest[(1 + length)..].Trim().ToString(), isClosing, end + 1);
    }

    public string? Attribute(string name)
    {
        int start = Attributes.IndexOf(name + "=", StringComparison.OrdinalIgnoreCase);
        return start < 0 ? null : ReadValue(Attributes.AsSpan(start + name.Length + 1), out _);
    }

    static int FindEnd(string markup, int position)
    {
        bool quoted = false;
        for (; position < markup.Length; position++)
        {
            char character = markup[position];
            if (character == '"') quoted = !quoted;
            else if (character == '>' && !quoted) return position;
            else if (character is '\n' || (character == '<' && !quoted)) return -1;
        }

        return -1;
    }

    static string ReadValue(ReadOnlySpan<char> text, out int length)
    {
        bool quoted = text.StartsWith("\"");
        int end = quoted ? text[1..].IndexOf('"') : text.IndexOf(' ');
        length = end < 0 ? text.Length : quoted ? end + 2 : end;
        return text[..length].Trim('"').ToString();
    }
}
