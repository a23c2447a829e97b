using Velkor.Services;
using Velkor.UI;

namespace Velkor.Browser;

/// <summary>
/// Shows the texts about the app (terms, privacy, rules, help) over whatever is open, in the app's own look. All other addresses go to the
/// system's browser.
/// </summary>
public sealed class WebBrowserView : ComponentSingleton<WebBrowserView>
{
    const int TimeoutSeconds = 15;

    readonly Stack<Uri> history = [];
    SceneObject window = null!, page = null!;
    Button backArrow = null!, openInBrowserButton = null!;
    ContentArea area = null!;

    /// <summary>The text that is open, or was last.</summary>
    Uri? current;
    string? read;

    public bool IsOpen => window.ActiveSelf;

    /// <summary>Opens an address, wherever it leads.</summary>
    public static void LaunchURL(string url)
    {
        if (Instance is { } browser && Uri.TryCreate(url, UriKind.Absolute, out var address) && IsOwnText(address)) browser.Open(address);
        else Addresses.Open(url);
    }

    static bool IsOwnText(Uri address) => address.Scheme == Uri.UriSchemeHttps && address.Host == "documents." + GameConfig.ROOT_DOMAIN;

    public static void BuildScene(SceneObject scene) => BrowserWindow.Build(scene, scene.Add<WebBrowserView>());

    internal void Connect(BrowserWindow parts)
    {
        (window, page, area) = (parts.Window, parts.Page, parts.Area);
        (backArrow, openInBrowserButton) = (parts.BackArrow, parts.OpenInBrowserButton);
        window.SetActive(false);
    }

    // a link in a text leads to a screen of the app
    protected override void OnEnable() => NavigationManager.BeginNavigatingEvent.Add(OnNavigating);
    protected override void OnDisable() => NavigationManager.BeginNavigatingEvent.Remove(OnNavigating);
    void OnNavigating(UrlBuilder _) => Close();

    void Open(Uri address)
    {
        if (!IsOpen) history.Clear();
        else if (current is not null && current != address) history.Push(current);
        Show(address);
        if (!IsOpen) BrowserWindow.Appear(window);
    }

    void Show(Uri address)
    {
        current = address;
        backArrow.Owner.SetActive(history.Count > 0);
        // other programs cannot reach a server that only the app knows
        openInBrowserButton.Owner.SetActive(WebClient.Current.StandIn?.Serves(address.Host) != true);
        BackButtonManager.Instance?.AddHandler(OnBack, Owner);
        area.Reload();
    }

    internal async Task<ServiceResult<string>> Fetch(CancellationToken token)
    {
        var request = WebRequest.Get(current!.AbsoluteUri);
        request.Timeout = TimeoutSeconds;
        request.Headers["Accept"] = "text/markdown";
        request.Headers["Accept-Language"] = CultureUtility.Current.TwoLetterISOLanguageName;
        using (token.Register(request.Abort)) await request.Send();
        token.ThrowIfCancellationRequested();
        if (request.Error != "") return new ServiceResult(GeneralResponseCode.NO_INTERNET, request.Error).With<string>(null);
        if (request.GetResponseHeader("Content-Type")?.StartsWith("text/markdown", StringComparison.OrdinalIgnoreCase) != true)
        {
            // a page made for browsers
            OpenInBrowser();
            Close();
            return ServiceResult.Success.With<string>(null);
        }
        return ServiceResult.Success.With(request.Text);
    }

    internal void Fill(string text)
    {
        // whoever comes back to it after a while reads on where they were
        if (text == read && page.Children.Count > 0) return;
        read = text;
        BrowserWindow.Fill(page, text, Follow);
    }

    void Follow(string link)
    {
        if (!ScreenLinks.Instance.Open(link)) LaunchURL(Uri.TryCreate(current, link, out var address) ? address.AbsoluteUri : link);
    }

    internal void GoBack()
    {
        if (history.TryPop(out var before)) Show(before);
    }

    internal void OpenInBrowser() => Addresses.Open(current?.AbsoluteUri);

    internal void Close()
    {
        if (!IsOpen) return;
        window.SetActive(false);
        page.Clear();
        BackButtonManager.Instance?.RemoveHandler(OnBack);
    }

    /// <summary>The back key leads to the text before, and from the first one out of here.</summary>
    bool OnBack()
    {
        if (history.Count > 0) GoBack();
        else Close();
        return true;
    }

    protected override void OnDestroy() => Close();
}
