namespace Velkor.Browser;

/// <summary>
/// Makes the links of the label on its object work. They lead to the web, to mail and to the app's own screens; whatever else a text names never
/// reaches the system.
/// </summary>
public sealed class LinkOpener : Component
{
    readonly List<Func<string, bool>> sendEmailHandlers = [];

    /// <summary>Offers the e-mail addresses that are pressed. The first handler that returns true keeps the mail program closed.</summary>
    public void AddSendEmailHandler(Func<string, bool> handler) => sendEmailHandlers.Add(handler);

    public void RemoveSendEmailHandler(Func<string, bool> handler) => sendEmailHandlers.Remove(handler);

    protected override void OnCreate() => Owner.GetOrAdd<TextLinks>().Clicked.Add(Open);

    void Open(string link)
    {
        if (link == "") return;
        if (EmailUtility.IsEmailAddress(link) && !link.Contains("://", StringComparison.Ordinal)) OpenMail(link);
        else if (!ScreenLinks.Instance.Open(link)) WebBrowserView.LaunchURL(link);
    }

    void OpenMail(string link)
    {
        var address = link.StartsWith("mailto:", StringComparison.OrdinalIgnoreCase) ? link["mailto:".Length..] : link;
        if (!sendEmailHandlers.Exists(takes => takes(address))) EmailUtility.SendEmail(address, "", "");
    }
}

/// <summary>The way from links in texts to the app's own screens.</summary>
public sealed class ScreenLinks : Singleton<ScreenLinks>
{
    /// <summary>Opens the screen that a link of the edition's own scheme names, and says whether it took the link. Set by the navigation.</summary>
    public Func<string, bool> Open { get; set; } = static _ => false;
}
