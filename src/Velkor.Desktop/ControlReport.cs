using System.Globalization;
using System.Text;
using Velkor.Engine;

namespace Velkor.Desktop;

/// <summary>
/// Tells programs outside what is on the screen. The file holds a line for each control that is seen: role, name, value and the middle in pixels
/// of the window, with tabs between them; "focus" follows where the keys go to. It is written anew whenever something in it has changed, and is
/// whole at any moment.
/// </summary>
sealed class ControlReport(string path) : Component, ILateUpdated
{
    const int FramesBetween = 6;

    string written = "";

    public void OnLateUpdate()
    {
        if (Stage.Time.Frame % FramesBetween != 0) return;
        var text = Describe();
        if (text == written) return;
        // the same text is not tried again: a full disk is told once for each change
        written = text;
        try
        {
            File.WriteAllText(path + ".new", text);
            File.Move(path + ".new", path, overwrite: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Stage.Run.Log.Warning($"The report of controls cannot be written: {exception.Message}");
        }
    }

    string Describe()
    {
        var text = new StringBuilder();
        foreach (var item in Stage.Drawing.FindSeen())
        {
            if (item.Get<IControl>() is not { } control) continue;
            var area = Stage.Drawing.SeenArea(item);
            text.Append(CultureInfo.InvariantCulture, $"{control.Role}\t{OnOneLine(control.Label)}\t{OnOneLine(control.Value)}")
                .AppendLine(CultureInfo.InvariantCulture, $"\t{area.MidX * Stage.PixelScale:0}\t{area.MidY * Stage.PixelScale:0}{(item == Stage.Input.Selection.Current ? "\tfocus" : "")}");
        }
        return text.ToString();
    }

    static string OnOneLine(string text) => text.ReplaceLineEndings(" ").Replace('\t', ' ');
}
