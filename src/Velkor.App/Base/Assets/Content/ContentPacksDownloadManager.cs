using System.Globalization;
using Velkor.Services.Textures;

namespace Velkor;

/// <summary>
/// Brings what every screen shows to this machine before the first one opens. It comes in pieces: what was taken away half-way goes on where it
/// stopped, at the next start or when the person presses "Try again".
/// </summary>
public sealed class ContentPacksDownloadManager : StartupSingleton<ContentPacksDownloadManager>, IStartupSystemAsync
{
    const int Piece = 256 << 10;

    /// <summary>In seconds. The start waits for the offer, and goes on without it: then pictures come one by one.</summary>
    const int LongestSilence = 5;

    CancellationTokenSource running = new();

    public static bool IsEnabled => IniSettings.Get(ConfigSection.ContentPacks, "BuildContentPacks", false);
    public bool? Enabled => IsEnabled;

    static Reachability Line => DebugManager.ClaimsMobileLine ? Reachability.ReachableViaCarrierDataNetwork : AppRun.Current.Stage.Host.Reachability;

    public async Task<bool> StartupAsync()
    {
        await running.CancelAsync();
        running = CancellationTokenSource.CreateLinkedTokenSource(AppRun.Current.Outside.Ended);
        var token = running.Token;
        GELog.Log("[ContentPacks] ContentPack System Enabled, checking for updates");
        var file = new ContentPackFile();
        if (await FindOffer(token) is not { } offer) return file.Kept is not null;
        if (offer.Length == 0 || file.Has(offer)) return true;

        await Wait.Until(static () => MaintenanceModeManager.Instance is { ShowingMaintenanceMode: false } && SplashScreenController.Instance is not null, token);
        var splash = SplashScreenController.Existing;
        GELog.Log($"[ContentPacks] {UIUtility.BytesToString(offer.Length - file.LengthOf(offer))} additional data download required");
        if (Line == Reachability.ReachableViaCarrierDataNetwork) await Pressed(splash.ShowDownloadConfirmation, token);
        while (!await Download(offer, file, splash, token))
        {
            await Pressed(splash.ShowRetryConfirmation, token);
            AnalyticsManager.Instance?.TrackEvent("contentpacks.download_retry");
            // the offer may have become another pack meanwhile
            offer = await FindOffer(token) ?? offer;
        }
        splash.SetStatus(SplashScreenController.UIState.Default);
        return true;
    }

    /// <summary>None when the server does not answer. One without packs offers a length of nothing.</summary>
    static async Task<ContentOffer?> FindOffer(CancellationToken token)
    {
        var request = WebRequest.Head($"{GameConfig.URLForS3WithEndPoint("packs")}things-{GameConfig.BundleStringLower}.zip");
        request.Timeout = LongestSilence;
        await TextureService.SendWebRequestAsync(request, token);
        if (request.ResponseCode == 404) return new ContentOffer(request.Address, "", 0);
        if (request.Error == "" && long.TryParse(request.GetResponseHeader("Content-Length"), CultureInfo.InvariantCulture, out var length))
            return new ContentOffer(request.Address, request.GetResponseHeader("ETag") ?? "", length);
        GELog.LogWarning($"[ContentPacks] The server does not say what it offers: {request.Error}");
        return null;
    }

    static Task Pressed(Action<Action> ask, CancellationToken token)
    {
        var pressed = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        ask(pressed.SetResult);
        return pressed.Task.WaitAsync(token);
    }

    static async Task<bool> Download(ContentOffer offer, ContentPackFile file, SplashScreenController splash, CancellationToken token)
    {
        AnalyticsManager.Instance?.Track("contentpacks.download_begin", "internet_reachability", Line.ToString());
        splash.SetStatus(SplashScreenController.UIState.Downloading);
        var outside = AppRun.Current.Outside;
        try
        {
            for (var at = file.LengthOf(offer); at < offer.Length; at = file.LengthOf(offer))
            {
                splash.IncrementDownloadingBar((float)at / offer.Length, offer.Length);
                var piece = await FetchPiece(offer, at, token);
                await outside.Run(() => file.Append(offer, piece), token);
            }
            await outside.Run(() => file.Finish(offer), token);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            AnalyticsManager.Instance?.TrackEvent("contentpacks.download_failed");
            GELog.LogWarning($"[ContentPacks] The download failed: {exception.Message}");
            return false;
        }
        AnalyticsManager.Instance?.TrackEvent("contentpacks.download_complete");
        return true;
    }

    static async Task<byte[]> FetchPiece(ContentOffer offer, long from, CancellationToken token)
    {
        var request = WebRequest.Get(offer.Address);
        (request.Headers["Range"], request.Headers["If-Range"]) = ($"bytes={from}-{Math.Min(from + Piece, offer.Length) - 1}", offer.Tag);
        await TextureService.SendWebRequestAsync(request, token);
        if (request.Error != "") throw new IOException(request.Error);
        return request.ResponseCode == 206 ? request.Bytes : throw new IOException("The server has sent something else than the next piece.");
    }
}
