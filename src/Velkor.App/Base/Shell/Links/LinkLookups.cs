using Velkor.Login;
using Velkor.Services;

namespace Velkor;

/// <summary>How a look-up for a link ended. The features' own codes have the same names.</summary>
public enum LinkAnswer { SUCCESS, CANCELLED, UNDER_MAINTENANCE, NO_INTERNET, CLOCK_ERROR, NOT_EXISTS, UNREGISTERED, FORBIDDEN, COMING_SOON, UNKNOWN_ERROR }

/// <summary>What a link has to know of a campaign.</summary>
/// <param name="JourneyId">The journey that the person is on; none when they have not joined.</param>
public sealed record LinkedCampaign(string Id, string? JourneyId, bool HasFeed);

/// <summary>
/// What must be asked before some links can open a screen. The features that own the answers set them; until then screens open with the bare id,
/// and nobody has joined anything.
/// </summary>
public sealed class LinkLookups : Singleton<LinkLookups>
{
    /// <summary>What an article's screen opens with, by the article's id; none when there is no such article.</summary>
    public Func<string, Task<Articles.ArticleInitializationData?>> Article { get; set; } =
        static async id => await Articles.ArticleService.Instance.Find(id, default) is { IsSuccess: true, Data: null } ? null : new(id);

    /// <summary>What a product's screen opens with, by the product's id; none when it is not to be had.</summary>
    public Func<string, Task<ServiceResult<Stores.ProductDetailInitializationData>>> Product { get; set; } =
        static _ => Task.FromResult(ServiceResult.Success.With<Stores.ProductDetailInitializationData>(null));

    /// <summary>All campaigns; none when they could not be fetched.</summary>
    public Func<Task<IReadOnlyList<LinkedCampaign>?>> Campaigns { get; set; } = static () => Task.FromResult<IReadOnlyList<LinkedCampaign>?>([]);

    public Func<string, Task<(LinkAnswer Answer, bool IsJoined)>> Contest { get; set; } = static _ => Task.FromResult((LinkAnswer.SUCCESS, false));

    /// <summary>Whether there is a curated collection with an id.</summary>
    public Func<string, Task<LinkAnswer>> CuratedCollection { get; set; } = static _ => Task.FromResult(LinkAnswer.SUCCESS);

    /// <summary>Tells the person why a link leads nowhere, as far as it helps them.</summary>
    /// <param name="goOn">Follows the link again, once they have what it takes.</param>
    internal static void Explain(LinkAnswer answer, string missing, string? guestGate = null, Action? goOn = null)
    {
        switch (answer)
        {
            case LinkAnswer.UNDER_MAINTENANCE: Show("Common/MAINTENANCE_BODY", "Common/MAINTENANCE_TITLE"); break;
            case LinkAnswer.NO_INTERNET: Show("Common/Cannot Connect", "Common/No Connection"); break;
            case LinkAnswer.NOT_EXISTS: Show(missing); break;
            case LinkAnswer.COMING_SOON: Show("Common/Coming Soon"); break;
            case LinkAnswer.UNKNOWN_ERROR: PopupManager.Instance?.DisplayServerErrorPopup(); break;
            case LinkAnswer.UNREGISTERED when guestGate is not null: LoginNavigationHandler.ShowGuestPopup(guestGate, goOn ?? (static () => { })); break;
        }
    }

    internal static void ShowStayTuned() => Show("Error/GENERIC_STAY_TUNED", "Error/CONTESTS_COMING_SOON_TITLE");

    internal static void Show(string message, string? title = null) => PopupManager.Instance?.Instantiate(I2Loc.Get(message), title is null ? null : I2Loc.Get(title));

    /// <summary>The line about arguments that name nothing. A link without any has nothing to complain about.</summary>
    internal static bool RefuseArguments(DeepLink link, string what)
    {
        if (link.Arguments.Count > 0) GELog.LogError($"Bad {what} deeplink arguments received: '{string.Join("', '", link.Arguments)}'");
        return false;
    }
}
