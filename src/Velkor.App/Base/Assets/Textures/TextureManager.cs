using Velkor.Caching;
using Velkor.Services.Textures;

namespace Velkor.Textures;

/// <summary>
/// The one way to pictures at an address. A few are fetched at a time, as many as the device can bear; the others wait in the order in which
/// they were asked for. A fetch never fails: its result says what went wrong. For the scene thread.
/// </summary>
public sealed class TextureManager : StartupSingleton<TextureManager>, IStartupSystemAsync
{
    const double CleanUpPollSeconds = 0.5;

    readonly Queue<Waiter> requestQueue = new();
    int maxActiveRequests = 2, currentRequestCount;

    readonly record struct Waiter(TaskCompletionSource<bool> Turn, CancellationToken Token);

    public Task<bool> StartupAsync()
    {
        maxActiveRequests = DetermineMaxNumRequests(MemoryManager.GetDeviceMemoryLevel());
        return Task.FromResult(true);
    }

    internal static int DetermineMaxNumRequests(DeviceMemoryLevel level) => level switch
    {
        DeviceMemoryLevel.MedLow => ConfigManager.Get(ConfigSection.Cache, "MedLowDeviceMaxRequest", 4),
        DeviceMemoryLevel.Med => ConfigManager.Get(ConfigSection.Cache, "MedDeviceMaxRequest", 6),
        DeviceMemoryLevel.High => ConfigManager.Get(ConfigSection.Cache, "HighDeviceMaxRequest", 8),
        _ => ConfigManager.Get(ConfigSection.Cache, "LowDeviceMaxRequest", 2),
    };

    /// <summary>
    /// Fetches a picture, which the caller gives back with <see cref="FreeTexture"/>. The task has ended already when the picture was in memory.
    /// </summary>
    /// <param name="size">The room that it is shown in; it then takes no more memory than that needs.</param>
    /// <param name="enableCaching">Look in the caches and fill them.</param>
    /// <param name="checkHash">Share a picture that was fetched from another address when it is the same; this needs the caches.</param>
    public async Task<TextureResult> FetchTextureAsync(string? url, CancellationToken token = default, bool enableCaching = true, bool checkHash = false, PictureSize size = default)
    {
        enableCaching |= checkHash;
        if (enableCaching && !string.IsNullOrEmpty(url) && MemoryCacheManager.Existing.GetTexture(url, size) is { } held) return new TextureResult(held, null);
        if (currentRequestCount >= maxActiveRequests && !await WaitForRequestAvailability(token)) return default;
        if (token.IsCancellationRequested)
        {
            GrabNextRequestFromQueue();
            return default;
        }
        currentRequestCount++;
        try
        {
            return await TextureService.Instance.FetchTextureAsync(url, size, token, enableCaching, checkHash);
        }
        catch (Exception exception)
        {
            if (token.IsCancellationRequested) return TextureResult.Cancelled;
            var error = $"TextureManager failed to fetch '{url}' texture because of an exception: {exception.Message}";
            AppRun.Current.Log.Error(error);
            return new TextureResult(null, error);
        }
        finally
        {
            currentRequestCount--;
            GrabNextRequestFromQueue();
        }
    }

    /// <summary>Gives a picture back, for others to use when <paramref name="cacheTexture"/> says so.</summary>
    public void FreeTexture(string? url, Picture? texture, bool cacheTexture = true) => TextureService.Instance.FreeTexture(url, texture, cacheTexture);

    /// <summary>Ends when the turn comes; with false when the caller had given up by then, and the turn was passed on.</summary>
    Task<bool> WaitForRequestAvailability(CancellationToken token)
    {
        var waiter = new Waiter(new TaskCompletionSource<bool>(), token);
        requestQueue.Enqueue(waiter);
        return waiter.Turn.Task;
    }

    /// <summary>Lets the next one go that still wants to. While memory is being freed nobody goes.</summary>
    void GrabNextRequestFromQueue()
    {
        if (MemoryManager.Instance is { CleaningUp: true })
        {
            RoutineManager.Start(async token =>
            {
                await Wait.RealSeconds(CleanUpPollSeconds, token);
                GrabNextRequestFromQueue();
            });
            return;
        }
        while (requestQueue.TryDequeue(out var next))
        {
            var goes = !next.Token.IsCancellationRequested;
            next.Turn.SetResult(goes);
            if (goes) return;
        }
    }
}
