using Velkor.Textures;

namespace Velkor.UI;

/// <summary>
/// Shows the picture at an address in the image on its object, and gives it back. Until it is there the image is invisible. One fetch runs at a
/// time; a new one ends the one before. A picture that was made for a smaller room is replaced once the room has grown.
/// </summary>
public sealed class TextureFetchAsync : Component, ISizeWatcher
{
    const float FadesIn = 0.15f, RoomRests = 0.1f, LongestPause = 30;

    Image? image;
    string? url;
    CancellationTokenSource? cts;
    Routine? growing;
    bool enableCaching = true;

    Image Target => image ??= Owner.GetOrAdd<Image>();

    /// <summary>The picture of the address is seen.</summary>
    public bool IsTextureValid() => image?.Picture is not null;

    /// <summary>The address that is bound, when its picture could not be had for want of a connection.</summary>
    public string? Missed { get; private set; }

    /// <summary>Binds an address. What another one showed is given back.</summary>
    public void Init(string? address)
    {
        if (url == address && url is not null) return;
        Cleanup(enableCaching);
        url = address;
        Hide(Target);
    }

    // without a picture an image is a plain area in its colour, also when it still fades in
    static void Hide(Image image)
    {
        image.Owner.Get<Motions>()?.Finish();
        image.Color = image.Color.WithAlpha(0);
    }

    /// <summary>
    /// Fetches what is bound, unless it is shown already. The picture in the result belongs to the image. A picture that was in memory is seen at
    /// once, and the task has then ended.
    /// </summary>
    public async Task<TextureResult> FetchAsync(bool caching = true, bool checkHash = false)
    {
        enableCaching = caching || checkHash;
        if (IsTextureValid()) return new TextureResult(Target.Picture, null);
        cts?.Cancel();
        if (url is not { } address) return default;
        var mine = cts = new CancellationTokenSource();
        // a group above gives the image its size only at the end of the frame
        if (Transform.Size.X <= 0) await Wait.EndOfFrame();
        var fetch = TextureManager.Existing.FetchTextureAsync(address, mine.Token, enableCaching, checkHash, Room);
        var isAtHand = fetch.IsCompleted;
        var result = await fetch;
        if (mine.IsCancellationRequested || IsDestroyed)
        {
            TextureManager.Existing.FreeTexture(address, result.Texture, enableCaching);
            return new TextureResult(null, $"Could not fetch '{address}' because the request was cancelled");
        }
        Missed = result is { Texture: null, IsUnreachable: true } ? address : null;
        if (result.Texture is null)
        {
            var error = result.Error is { } reason ? $"Failed to fetch '{address}' because of an error: {reason}" : $"Failed to fetch '{address}' because of an unknown error";
            AppRun.Current.Log.Error(error);
            return result with { Error = error };
        }
        Target.Picture = result.Texture;
        var visible = Target.Color.WithAlpha(1);
        if (isAtHand) Target.Color = visible;
        else Target.ColorTo(visible, FadesIn);
        return result;
    }

    /// <summary>
    /// Shows the picture at an address, and tries again when the connection is back. Without a result it cannot be had at all. The task has ended
    /// already when the picture was in memory.
    /// </summary>
    /// <param name="missed">Told each time that it could not be had.</param>
    public async Task<Picture?> ShowAsync(string address, Action missed, CancellationToken token, bool caching = true, bool checkHash = false)
    {
        for (var pause = 1f; ; pause = Math.Min(pause * 2, LongestPause))
        {
            Init(address);
            var result = await FetchAsync(caching, checkHash);
            token.ThrowIfCancellationRequested();
            if (result.Texture is { } picture) return picture;
            missed();
            if (!result.IsUnreachable) return null;
            await Wait.RealSeconds(pause, token);
            await Wait.Until(() => Stage.Host.Reachability != Reachability.NotReachable, token);
        }
    }

    PictureSize Room => new((int)(Transform.Width * Stage.PixelScale), (int)(Transform.Height * Stage.PixelScale));

    bool IsBlurred => image?.Picture is { } shown && Room is { Width: > 0, Height: > 0 } room && !room.IsMetBy(shown);

    public void OnSizeChanged()
    {
        if (IsBlurred) Restart(ref growing, Sharpen);
    }

    async Task Sharpen(CancellationToken token)
    {
        // a room that still grows would ask for every size on its way
        await Wait.RealSeconds(RoomRests, token);
        if (!IsBlurred || url is not { } address) return;
        var result = await TextureManager.Existing.FetchTextureAsync(address, token, enableCaching, size: Room);
        // what went wrong is in the log, and the picture stays as it is
        if (result.Texture is not { } spare) return;
        if (!token.IsCancellationRequested) (spare, Target.Picture) = (Target.Picture!, spare);
        TextureManager.Existing.FreeTexture(address, spare, cacheTexture: false);
    }

    /// <summary>Gives the picture back and forgets the address.</summary>
    /// <param name="cacheTexture">Whether it should stay at hand for others.</param>
    public void Cleanup(bool cacheTexture = true)
    {
        cts?.Cancel();
        growing?.Stop();
        if (image?.Picture is { } shown)
        {
            TextureManager.Existing.FreeTexture(url, shown, cacheTexture);
            image.Picture = null;
            Hide(image);
        }
        url = Missed = null;
    }

    protected override void OnDestroy() => Cleanup(enableCaching);
}
