namespace Velkor.Engine;

public partial class TextField
{
    const char Dot = '•';

    bool IsMasked => Content == TextContent.Password && !isRevealed;

    /// <summary>Hands the face what is to be seen: the text, or dots, with the unfinished text of an input method in it.</summary>
    void ShowText()
    {
        if (face is null or { IsDestroyed: true }) return;
        var text = IsMasked ? new string(Dot, Letters.Count(Text)) : Text;
        var (from, to, caret) = (ToShown(editor.Start), ToShown(editor.End), ToShown(editor.Caret));
        if (composition.Length > 0)
        {
            // what is being composed will take the place of the selection
            text = text[..from] + composition + text[to..];
            face.Shown = new ShownText(text, from + compositionCursor, 0, 0, from, from + composition.Length, HasCaret: true, IsPlaceholder: false);
            return;
        }
        var isEmpty = text.Length == 0 && placeholder.Length > 0;
        face.Shown = isEmpty
            ? new ShownText(placeholder, 0, 0, 0, 0, 0, IsSelected, IsPlaceholder: true)
            : new ShownText(text, caret, from, to, 0, 0, IsSelected, IsPlaceholder: false);
    }

    int ToShown(int index) => IsMasked ? Letters.Count(Text.AsSpan(0, index)) : index;

    int FromShown(int index) => IsMasked ? Letters.Cut(Text, index).Length : Math.Min(index, Text.Length);
}
