using Velkor.Textures;

namespace Velkor.UI;

/// <summary>A picture that a graphic draws itself. It is fetched, tried again when the connection is back, and given back.</summary>
/// <param name="changed">Told when there is another picture to draw, or none to be had; with whether it was at hand.</param>
sealed class HeldPicture(Component holder, Action<bool> changed)
{
    const float LongestPause = 30, RoomRests = 0.1f;

    CancellationTokenSource? fetch;
    string? address, shownAddress;
    PictureSize room, asked;

    public Picture? Picture { get; private set; }

    /// <summary>Whether it could not be had.</summary>
    public bool HasFailed { get; private set; }

    bool IsBlurred => Picture is { } shown && room != asked && !room.IsMetBy(shown);

    /// <summary>
    /// Shows the picture at an address. One that is shown already is replaced once it is too small for its room. What another address has shown stays until
    /// then: whoever shows something else releases it first.
    /// </summary>
    public void Show(string? url, PictureSize size)
    {
        room = size;
        var isShown = url == address && Picture is not null;
        if (url == address && (fetch is not null || (isShown && !IsBlurred))) return;
        fetch?.Cancel();
        HasFailed = false;
        if (string.IsNullOrEmpty(address = url))
        {
            Release();
            HasFailed = true;
            changed(true);
            return;
        }
        var mine = fetch = new CancellationTokenSource();
        _ = Fetch(url!, mine);
    }

    async Task Fetch(string url, CancellationTokenSource mine)
    {
        try
        {
            for (var pause = 1f; ; pause = Math.Min(pause * 2, LongestPause))
            {
                // a room that still grows would ask for every size on its way
                if (Picture is not null) await Wait.RealSeconds(RoomRests, mine.Token);
                asked = room;
                var fetched = TextureManager.Existing.FetchTextureAsync(url, mine.Token, size: asked);
                var isAtHand = fetched.IsCompleted;
                var result = await fetched;
                if (mine.IsCancellationRequested)
                {
                    TextureManager.Instance?.FreeTexture(url, result.Texture);
                    return;
                }
                // a picture that could not be had sharper stays as it is
                if (result.Texture is not null || Picture is null)
                {
                    var (before, at) = (Picture, shownAddress);
                    (Picture, shownAddress, HasFailed) = (result.Texture, url, result.Texture is null);
                    TextureManager.Existing.FreeTexture(at, before, cacheTexture: at != url);
                    changed(isAtHand);
                    if (mine.IsCancellationRequested) return;
                    if (IsBlurred) continue;
                }
                if (result.Texture is not null || !result.IsUnreachable) break;
                await Wait.RealSeconds(pause, mine.Token);
                await Wait.Until(() => holder.Stage.Host.Reachability != Reachability.NotReachable, mine.Token);
            }
        }
        catch (OperationCanceledException)
        {
            return;
        }
        fetch = null;
    }

    public void Release()
    {
        fetch?.Cancel();
        fetch = null;
        if (Picture is { } shown)
        {
            Picture = null;
            TextureManager.Instance?.FreeTexture(shownAddress, shown);
        }
        (address, HasFailed) = (null, false);
    }
}
