using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;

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

    /// <summary>Whether anybody would see something of it. The backend takes nothing else from people who write to others.</summary>
    public static bool SaysSomething(string text)
    {
        foreach (var sign in text.EnumerateRunes())
        {
            if (Rune.IsWhiteSpace(sign) || Rune.GetUnicodeCategory(sign) is UnicodeCategory.Control or UnicodeCategory.Format) continue;
            // letters without ink, and what only changes how others look
            if (sign.Value is 0x34F or 0x115F or 0x1160 or 0x17B4 or 0x17B5 or (>= 0x180B and <= 0x180F) or 0x2065 or 0x2800 or 0x3164 or (>= 0xFE00 and <= 0xFE0F)
                or 0xFFA0 or (>= 0xFFF0 and <= 0xFFF8) or 0x1D159 or (>= 0xE0000 and <= 0xE0FFF)) continue;
            return true;
        }
        return false;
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
