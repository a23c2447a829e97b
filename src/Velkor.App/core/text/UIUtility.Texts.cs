using System.Diagnostics.CodeAnalysis;

namespace Velkor;

public static partial class UIUtility
{
    // What lets a text break out of its place. Colours, bold and italics are allowed.
    static readonly IReadOnlyList<string> invalidRichText =
    [
        "<align=", "<cspace=", "<font=", "<indent=", "<line-height=", "<line-indent=", "<link=", "<lowercase>", "<uppercase>", "<allcaps>",
        "<smallcaps>", "<margin=", "<margin-left=", "<margin-right=", "<mspace=", "<noparse>", "<nobr>", "<page>", "<pos=", "<size=", "<space=",
        "<style=", "<voffset=", "<width=",
    ];

    /// <summary>Whether somebody's text holds marks that people may not use.</summary>
    public static bool HasInvalidRichText(string value) => TryGetInvalidRichText(value, out _);

    public static bool TryGetInvalidRichText(string value, [NotNullWhen(true)] out string? invalidText)
    {
        invalidText = invalidRichText.FirstOrDefault(tag => value.Contains(tag, StringComparison.OrdinalIgnoreCase));
        return invalidText is not null;
    }

    /// <summary>Shows a text on one label, or, when it is long, broken near its middle on two others.</summary>
    /// <param name="line2Longer">Breaks before the middle rather than behind it.</param>
    public static IReadOnlyList<string> SetSplitLineText(
        string text, int singleLineMaxChars, bool line2Longer, Label singleLineText, Label line1Text, Label line2Text)
    {
        var split = text.Length > singleLineMaxChars ? FindSplit(text, line2Longer) : -1;
        var isSplit = split > 0 && split < text.Length - 1;
        singleLineText.Owner.SetActive(!isSplit);
        line1Text.Owner.SetActive(isSplit);
        line2Text.Owner.SetActive(isSplit);
        if (!isSplit)
        {
            singleLineText.Text = text;
            return [text];
        }
        line1Text.Text = text[..split];
        line2Text.Text = text[(split + 1)..];
        return [line1Text.Text, line2Text.Text];
    }

    static int FindSplit(string text, bool line2Longer)
    {
        var middle = (int)MathF.Floor(text.Length * 0.5f - 1);
        var before = middle < 0 ? -1 : text.LastIndexOf(' ', middle);
        var after = text.IndexOf(' ', middle + 1);
        return line2Longer ? before >= 0 ? before : after : after >= 0 ? after : before;
    }

    /// <summary>Shows a text, and its root only when there is one.</summary>
    public static void SetOptionalText(Label? textField, string? text, SceneObject? textRoot = null)
    {
        if (textField is null) return;
        textField.Text = text ?? "";
        textRoot?.SetActive(!string.IsNullOrEmpty(text));
    }
}
