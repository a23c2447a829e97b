using System.Text.RegularExpressions;

namespace Velkor;

/// <summary>Addresses from outside the app, and what of them is a link.</summary>
public sealed partial class DeepLinkManager
{
    /// <summary>Names the app whatever its edition is.</summary>
    const string AppScheme = "velkor://";

    const string Link = @"(?<deeplink>[a-zA-Z]+[a-zA-Z0-9:\/\-_.]*)";
    static readonly TimeSpan longestMatch = TimeSpan.FromMilliseconds(250);
    static readonly RunSlot<string> launchAddress = new();

    bool started;

    /// <summary>
    /// Takes an address that the system hands to the app, on the scene thread. One that comes before links are understood is kept in the place
    /// of the address that the app was opened with.
    /// </summary>
    public static void TakeAddress(string address)
    {
        if (Instance is not { started: true } manager) launchAddress.Value = address;
        else if (!manager.OnLinkResolved(address)) GELog.LogWarning($"Unknown Deep Link: '{address}'");
    }

    public Task<bool> StartupAsync()
    {
        started = true;
        if (launchAddress.Value is { Length: > 0 } address && !OnLinkResolved(address)) GELog.LogWarning($"Unknown Absolute URL: '{address}'");
        return Task.FromResult(true);
    }

    /// <summary>Finds the link in an outside address and has it followed as soon as links may be. Answers false when there is none.</summary>
    public bool OnLinkResolved(string? address)
    {
        if (string.IsNullOrEmpty(address)) return false;
        address = Uri.UnescapeDataString(address).Replace("\\/", "/", StringComparison.Ordinal);
        if (address.StartsWith(AppScheme, StringComparison.OrdinalIgnoreCase)) address = $"{GameConfig.URLScheme}://{address[AppScheme.Length..]}";
        foreach (var (source, name, pattern) in Patterns())
        {
            if (!TryGetDeeplink(address, pattern, out var link)) continue;
            GELog.Log($"{name}: {link}");
            NavigationManager.Existing.SetDeepLink(link, source);
            return true;
        }
        return false;
    }

    static IEnumerable<(DeepLinkSource Source, string Name, string Pattern)> Patterns()
    {
        var scheme = Regex.Escape(GameConfig.URLScheme);
        yield return (DeepLinkSource.FB_APP_LINK, "FB App Link", @"al_applink_data={.*""target_url"":"".*(\&|\?)(deeplink|dl|_dl)=" + Link);
        yield return (DeepLinkSource.UNIVERSAL_LINK, "Universal Link", @"^(http|https):\/\/[a-zA-Z0-9:\/\-_.]+(&|\?)deeplink=" + Link);
        yield return (DeepLinkSource.APP_LINK, "App Link", $@"^(singular-link-)?{scheme}:\/\/{ButNoShortLink()}{Link}");
        yield return (DeepLinkSource.SINGULAR_LINK, "Singular Link", $@"^singular-link-{scheme}:\/\/[a-zA-Z0-9:\/\-_.]+(&|\?)_dl=singular-links:\/\/{Link}");
    }

    // short links only lead on to the address that is meant
    static string ButNoShortLink() =>
        ConfigManager.Get(ConfigSection.DeepLinking, "ShortLinkHost", "") is { Length: > 0 } host ? $@"(?!{Regex.Escape(host)}\/)" : "";

    static bool TryGetDeeplink(string address, string pattern, out string link)
    {
        link = "";
        try
        {
            link = Regex.Match(address, pattern, RegexOptions.CultureInvariant, longestMatch).Groups["deeplink"].Value;
        }
        catch (RegexMatchTimeoutException)
        {
            GELog.LogWarning("An address from outside is too intricate to be read.");
        }
        return link != "";
    }

    /// <summary>Follows the edition's own addresses in texts. Others are none of the app's screens.</summary>
    bool OpenFromText(string address)
    {
        var scheme = GameConfig.URLScheme + "://";
        var own = address.StartsWith(scheme, StringComparison.OrdinalIgnoreCase) ? scheme.Length : address.StartsWith(AppScheme, StringComparison.OrdinalIgnoreCase) ? AppScheme.Length : 0;
        if (own == 0) return false;
        Run(_ => Navigate(address[own..], DeepLinkSource.LINK_WIDGET));
        return true;
    }
}
