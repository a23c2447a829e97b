using Material.Icons;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor;

public partial class PopupPanel
{
    /// <summary>Shows a button for each link that has a title, unless its feature is off. Pressing one leaves the popup to whoever opens the screen.</summary>
    /// <param name="followed">Told which link was pressed.</param>
    public void PopulateDeepLinks(IEnumerable<DeeplinkModel>? links, Action<string>? followed = null)
    {
        foreach (var link in links ?? [])
        {
            var state = DeepLinkManager.GetDeepLinkFeatureState(DeepLink.Parse(link.Url).Host);
            if (link.Title == "" || state == FeatureState.Off) continue;
            var button = Content.AddButton(RichText.Escape(link.Title), () =>
            {
                NavigationManager.Instance?.SetDeepLink(link.Link, DeepLinkSource.NOTIFICATION);
                followed?.Invoke(link.Url);
            }, icon: MaterialIconKind.ArrowRight);
            button.Interactable = state == FeatureState.On;
            Content.SetActive(true);
        }
    }
}
