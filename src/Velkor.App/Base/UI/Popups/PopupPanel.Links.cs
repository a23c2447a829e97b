using Velkor.UI;

namespace Velkor;

public partial class PopupPanel
{
    /// <summary>Shows a button for each link that has a title, unless its feature is off. Pressing one leaves the popup to whoever opens the screen.</summary>
    /// <param name="followed">Told which link was pressed.</param>
    public void PopulateDeepLinks(IEnumerable<DeeplinkModel>? links, Action<string>? followed = null)
    {
        if (links is null) return;
        var buttons = DeepLinkButtonPanel.Make(Content);
        buttons.DeeplinkClicked.Add(link =>
        {
            NavigationManager.Instance?.SetDeepLink(link.Link, DeepLinkSource.NOTIFICATION);
            followed?.Invoke(link.Url);
        });
        if (buttons.Show(links) > 0) Content.SetActive(true);
        else buttons.Owner.Destroy();
    }
}
