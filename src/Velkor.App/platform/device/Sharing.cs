using Velkor.Engine.Text;

namespace Velkor.Device;

/// <summary>
/// Hands things to other people. Computers have no common way for that: the text goes to the clipboard and a picture to the person's own
/// pictures, and a notice says so.
/// </summary>
public static class Sharing
{
    const float NoticeSeconds = 3;

    /// <summary>Shares a text with an address below it, and a picture that stays the caller's. False when the picture could not be kept.</summary>
    public static async Task<bool> Share(string text, string url = "", Picture? picture = null)
    {
        AppRun.Current.Stage.Host.Clipboard = url == "" ? text : $"{text}\n\n{url}";
        if (picture is null)
        {
            Tell(I2Loc.Get("Device/TEXT_COPIED"));
            return true;
        }
        try
        {
            var path = await Save(picture);
            Tell(I2Loc.Get("Device/PICTURE_SAVED", RichText.Escape(path)));
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            GELog.LogError($"A shared picture cannot be saved: {exception.Message}");
            PopupManager.Instance?.InstantiateSomethingWentWrongPopup(I2Loc.Get("Device/PICTURE_NOT_SAVED"));
            return false;
        }
    }

    static async Task<string> Save(Picture picture)
    {
        var run = AppRun.Current;
        var folder = run.Stage.Host.PicturesFolder is { Length: > 0 } own ? own : run.DataFolder;
        var time = run.Clock.GetLocalNow().ToString("yyyy-MM-dd HH.mm.ss.fff", CultureUtility.Invariant);
        var path = Path.Combine(folder, $"Velkor {time}.png");
        var file = await picture.Encode(PictureFormat.Png);
        await run.Outside.Run(() => File.WriteAllBytes(path, file));
        return path;
    }

    static void Tell(string text) => PopupManager.Instance?.ShowPassive(text, NoticeSeconds);
}
