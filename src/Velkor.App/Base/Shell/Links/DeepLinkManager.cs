using Velkor.Browser;

namespace Velkor;

/// <summary>
/// Follows links, wherever they come from: <c>DeepLinkManager.Existing.Navigate("missions", DeepLinkSource.MISSION)</c>. What comes from outside
/// the app goes through <see cref="TakeAddress"/>.
/// </summary>
public sealed partial class DeepLinkManager : ComponentSingleton<DeepLinkManager>, IStartupSystemAsync
{
    /// <summary>The only addresses that open in the app's browser.</summary>
    const string WebHost = "https";

    protected override void OnCreate()
    {
        base.OnCreate();
        NavigationManager.Existing.FollowLink = (link, source) => Navigate(link, source);
        ScreenLinks.Instance.Open = OpenFromText;
    }

    /// <summary>Leads to where a link points. False says that the person is where they were, or that the web was opened.</summary>
    /// <param name="arguments">Stand in the place of those that the link carries.</param>
    public async Task<bool> Navigate(string? link, DeepLinkSource source, IReadOnlyList<string>? arguments = null)
    {
        if (NavigationLocks.Current.IsLocked)
        {
            GELog.LogError($"Deeplink {source} navigation locked: '{link}'");
            return false;
        }
        if (!QurelPlayerPrefs.FtueCompleted.p_Value)
        {
            GELog.LogWarning($"Deeplink {source} navigation forbidden during FTUE: '{link}'");
            return false;
        }
        var parsed = DeepLink.Parse(link);
        var hasOwnArguments = arguments is { Count: > 0 };
        if (parsed.Host == WebHost)
        {
            if (await NavigationManager.Existing.InitNavigation()) WebBrowserView.LaunchURL(hasOwnArguments ? $"{WebHost}:{arguments![0]}" : link!.Trim());
            return false;
        }
        parsed = parsed with { Arguments = hasOwnArguments ? arguments! : parsed.Arguments, ClearsStack = BeginsAnew(source, parsed.Host) };
        if (parsed.ClearsStack && PopupManager.Instance is { } popups && !await popups.TryClear()) return false;
        if (await ProcessDeepLink(parsed)) return true;
        if (NavigationManager.Existing is not { AnyValidSceneLoaded: false, Navigating: false } navigation) return false;
        navigation.NavigateHome();
        return true;
    }

    // Whoever comes from outside has left what they did here before. Advertisements only lie above it.
    static bool BeginsAnew(DeepLinkSource source, string host) => source switch
    {
        DeepLinkSource.NOTIFICATION => host != LinkHosts.Advertisements,
        DeepLinkSource.SINGULAR_LINK or DeepLinkSource.UNIVERSAL_LINK or DeepLinkSource.APP_LINK or DeepLinkSource.FB_APP_LINK => true,
        _ => false,
    };

    /// <summary>Hands a link to the feature that follows it.</summary>
    public static async Task<bool> ProcessDeepLink(DeepLink link)
    {
        GELog.Log($"Deep link processing: {link}");
        if (!FeatureBook.Current.Links.TryGetValue(link.Host, out var host))
        {
            GELog.LogWarning($"Bad deeplink received: {link}");
            return false;
        }
        var isFollowed = host.State == FeatureState.On || !host.ChecksSwitch;
        if (isFollowed && await host.Follow(link)) return true;
        // whoever looks at the switch themselves may have said more
        if (isFollowed && host.State != FeatureState.Off) return false;
        GELog.LogWarning($"Deeplink disabled: {link}");
        LinkLookups.Show("Common/FEATURE_DISABLED_POPUP");
        return false;
    }

    /// <summary>The switch of the feature behind a host, for those who show links; off in editions without it. A link with arguments names no host.</summary>
    public static FeatureState GetDeepLinkFeatureState(string? host)
    {
        if (FeatureBook.Current.Links.TryGetValue(host ?? "", out var known)) return known.State;
        GELog.Log($"{host} Not found");
        return FeatureState.On;
    }
}
