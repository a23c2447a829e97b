using Material.Icons;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor;

public partial class PopupPanel
{
    /// <summary>Shows a button for each link that has a title. Pressing one leaves the popup open.</summary>
    /// <param name="followed">Told which link was pressed.</param>
    public void PopulateDeepLinks(IEnumerable<DeeplinkModel>? links, Action<string>? followed = null)
    {
        foreach (var link in links ?? [])
        {
            if (link.Title == "") continue;
            Content.AddButton(RichText.Escape(link.Title), () =>
            {
                NavigationManager.Instance?.SetDeepLink(link.Link, DeepLinkSource.NOTIFICATION);
                followed?.Invoke(link.Url);
            }, icon: MaterialIconKind.ArrowRight);
            Content.SetActive(true);
        }
    }
}
