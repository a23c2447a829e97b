namespace Velkor.Engine;

/// <summary>A decoded picture, which its receiver owns, or the reason why there is none.</summary>
public readonly record struct PictureResult(Picture? Picture, string Error);

/// <summary>
/// Makes pictures out of PNG, JPEG, WebP and GIF files, away from the scene thread. Whoever names the size at which a picture is shown, in
/// pixels, gets it no larger than it takes to cover that size: it costs less time and memory. It is never enlarged.
/// </summary>
public static class PictureLoader
{
    public static Task<PictureResult> Load(byte[] content, int width = 0, int height = 0, CancellationToken token = default) =>
        AppRun.Current.Outside.Run(() => Decode(content, width, height), token);

    /// <summary>Decodes on the calling thread, which should seldom be the scene's.</summary>
    public static PictureResult Decode(byte[] content, int width = 0, int height = 0)
    {
        try
        {
            return new PictureResult(PictureDecoder.Decode(content, width, height), "");
        }
        catch (InvalidDataException exception)
        {
            return new PictureResult(null, exception.Message);
        }
    }
}
