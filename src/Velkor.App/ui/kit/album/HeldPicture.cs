using Velkor.Textures;

namespace Velkor.UI;

/// <summary>A picture that a graphic draws itself. It is fetched, tried again when the connection is back, and given back.</summary>
/// <param name="changed">Told when there is another picture to draw, or none to be had; with whether it was at hand.</param>
sealed class HeldPicture(Component holder, Action<bool> changed)
{
    const float LongestPause = 30;

    CancellationTokenSource? fetch;
    string? address;

    public Picture? Picture { get; private set; }

    /// <summary>Whether it could not be had.</summary>
    public bool HasFailed { get; private set; }

    public void Show(string? url, PictureSize size)
    {
        if (url == address && (fetch is not null || Picture is not null)) return;
        Release();
        if (string.IsNullOrEmpty(address = url))
        {
            HasFailed = true;
            changed(true);
            return;
        }
        var mine = fetch = new CancellationTokenSource();
        _ = Fetch(url!, size, mine);
    }

    async Task Fetch(string url, PictureSize size, CancellationTokenSource mine)
    {
        for (var pause = 1f; ; pause = Math.Min(pause * 2, LongestPause))
        {
            var asked = TextureManager.Existing.FetchTextureAsync(url, mine.Token, size: size);
            var isAtHand = asked.IsCompleted;
            var result = await asked;
            if (mine.IsCancellationRequested)
            {
                TextureManager.Instance?.FreeTexture(url, result.Texture);
                return;
            }
            (Picture, HasFailed) = (result.Texture, result.Texture is null);
            changed(isAtHand);
            if (!HasFailed || !result.IsUnreachable) break;
            try
            {
                await Wait.RealSeconds(pause, mine.Token);
                await Wait.Until(() => holder.Stage.Host.Reachability != Reachability.NotReachable, mine.Token);
            }
            catch (OperationCanceledException)
            {
                return;
            }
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
            TextureManager.Instance?.FreeTexture(address, shown);
        }
        (address, HasFailed) = (null, false);
    }
}
