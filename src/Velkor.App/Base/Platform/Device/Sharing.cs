using Velkor.Engine.Text;

namespace Velkor.Device;

/// <summary>
/// Hands things to other people. Computers have no common way for that: texts and pictures go to the clipboard, and pictures to the person's own
/// pictures as well. A notice says what was done.
/// </summary>
public static class Sharing
{
    const float NoticeSeconds = 3;

    static IHost Host => AppRun.Current.Stage.Host;

    /// <summary>Shares a text with an address below it, and a picture that stays the caller's. False when the picture could not be kept.</summary>
    public static async Task<bool> Share(string text, string url = "", Picture? picture = null)
    {
        if (picture is not null)
        {
            Host.Clipboard = Join(text, url);
            return await SavePicture(picture);
        }
        CopyText(text, url);
        return true;
    }

    public static void CopyText(string text, string url = "")
    {
        Host.Clipboard = Join(text, url);
        Tell(I2Loc.Get("Device/TEXT_COPIED"));
    }

    static string Join(string text, string url) => url == "" ? text : $"{text}\n\n{url}";

    /// <summary>Puts a picture, which stays the caller's, into the person's own pictures.</summary>
    public static async Task<bool> SavePicture(Picture picture)
    {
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

    /// <summary>Copies a picture, to be pasted into a message.</summary>
    public static async Task<bool> CopyPicture(Picture picture)
    {
        var isCopied = Host.CopyPicture(await picture.Encode(PictureFormat.Png));
        if (isCopied) Tell(I2Loc.Get("Device/PICTURE_COPIED"));
        else PopupManager.Instance?.InstantiateSomethingWentWrongPopup(I2Loc.Get("Device/PICTURE_NOT_COPIED"));
        return isCopied;
    }

    static async Task<string> Save(Picture picture)
    {
        var run = AppRun.Current;
        var folder = Host.PicturesFolder is { Length: > 0 } own ? own : run.DataFolder;
        var time = run.Clock.GetLocalNow().ToString("yyyy-MM-dd HH.mm.ss.fff", CultureUtility.Invariant);
        var path = Path.Combine(folder, $"Velkor {time}.png");
        var file = await picture.Encode(PictureFormat.Png);
        await run.Outside.Run(() => File.WriteAllBytes(path, file));
        return path;
    }

    static void Tell(string text) => PopupManager.Instance?.ShowPassive(text, NoticeSeconds);
}
