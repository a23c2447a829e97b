namespace Velkor;

/// <summary>A text still to be shown: a term with its arguments, or a raw text that is shown as it is.</summary>
public class StringAndParams(bool isRaw, string? text, params object?[] args)
{
    public static StringAndParams Empty { get; } = new(true, "");

    public StringAndParams(string? term, params object?[] args) : this(false, term, args) { }

    public string p_Text { get; } = text ?? "";
    public IReadOnlyList<object?> p_Params { get; } = args;
    public bool p_IsRaw { get; } = isRaw;

    public static implicit operator StringAndParams(string? term) => string.IsNullOrWhiteSpace(term) ? Empty : new StringAndParams(term);

    public override string ToString() => $"m_Text={p_Text} m_Params-{string.Concat(p_Params.Select(value => $" {value}"))} m_IsRaw={p_IsRaw}";
}

public static class StringAndParamsExtensions
{
    /// <summary>The text to show, in the language of this moment. A missing term is seen as such.</summary>
    public static string ToLocalizedString(this StringAndParams text)
    {
        if (text.p_IsRaw) return text.p_Text;
        var translated = LocalizationManager.Instance.ParseStringAndParams(I2Loc.Get(text.p_Text), text.p_Params);
        return translated != "" ? translated : $"?¿?{text.p_Text}?¿?";
    }
}

/// <summary>A text that is translated when it is first read, and then stays as it is.</summary>
public sealed class TranslatedTerm(bool isRaw, string? text, params object?[] args) : StringAndParams(isRaw, text, args)
{
    string? finalText;

    [field: SharedByAllRuns("an empty text is the same in every language")]
    public static new TranslatedTerm Empty { get; } = new(true, "");

    public TranslatedTerm(string? term, params object?[] args) : this(false, term, args) { }

    public string p_FinalText => finalText ??= Translate();

    public static implicit operator TranslatedTerm(string? term) => string.IsNullOrWhiteSpace(term) ? Empty : new TranslatedTerm(term);

    string Translate()
    {
        var translated = p_IsRaw ? "" : I2Loc.Get(p_Text);
        return translated == "" ? p_Text : LocalizationManager.Instance.ParseStringAndParams(translated, p_Params);
    }
}
