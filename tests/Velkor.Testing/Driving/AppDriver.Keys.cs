using System.Globalization;
using Velkor.Engine;

namespace Velkor.Testing;

public sealed partial class AppDriver
{
    /// <summary>Types into whatever has the keyboard, letter by letter.</summary>
    public void Type(string text)
    {
        if (!Stage.Input.Selection.WantsText)
            throw new AppTestException($"Nothing takes typed text now; selected is '{Stage.Input.Selection.Current?.Path ?? "nothing"}'.");
        for (var letters = StringInfo.GetTextElementEnumerator(text); letters.MoveNext();)
        {
            Stage.Input.Text(letters.GetTextElement());
            Step();
        }
    }

    public void Press(Key key, KeyModifiers modifiers = KeyModifiers.None)
    {
        var press = new KeyPress(key, modifiers);
        Stage.Input.KeyDown(press);
        Step();
        Stage.Input.KeyUp(press);
        Step();
    }
}
