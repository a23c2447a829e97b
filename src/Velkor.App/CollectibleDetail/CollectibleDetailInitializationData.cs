using Velkor.Collectibles;
using Velkor.UI;

namespace Velkor.CollectibleDetail;

/// <summary>
/// Cards to be looked at one by one. They are a list, a request, or the pages of a list that is seen already. <see cref="Open"/> shows them.
/// </summary>
public sealed record CollectibleDetailInitializationData(CollectibleDetailModeData? Mode = null)
{
    public IReadOnlyList<CollectibleModel>? CollectibleList { get; init; }
    public CollectibleFindRequest? Filter { get; init; }
    public PagedListData<CollectibleModel>? Pages { get; init; }

    /// <summary>The card that is shown first.</summary>
    public int StartIndex { get; init; }

    /// <summary>Whose cards they are; one's own without an id.</summary>
    public string? OwnerProfileId { get; init; }

    /// <summary>Told once, when the screen is left: the card that was shown first, and the last one.</summary>
    public Action<int, int>? OnClose { get; init; }

    /// <summary>Where a card lies on the screen below, as long as it is seen there: it rises from that place and goes back to it.</summary>
    public Func<int, SceneObject?>? PlaceOf { get; init; }

    /// <summary>The cards of a list that is seen, beginning with one that was pressed there.</summary>
    public static CollectibleDetailInitializationData Of(LongList<CollectibleModel> list, CollectibleModel pressed, CollectibleDetailModeData? mode = null)
    {
        var cells = list.Cells;
        var index = Enumerable.Range(cells.Shown.First, cells.Shown.End - cells.Shown.First).FirstOrDefault(at => list.Data.TryGetCachedData(at, out var card) && card.Equals(pressed));
        return new(mode)
        {
            Pages = list.Data, StartIndex = index, PlaceOf = cells.CellOf,
            OnClose = (first, last) =>
            {
                // the person finds the card that they have seen last
                if (first != last && !cells.IsDestroyed && !cells.IsInView(last)) cells.ScrollTo(last);
            },
        };
    }

    /// <summary>Shows the cards inside the frame.</summary>
    /// <param name="owner">Somebody else, for the bar above.</param>
    public void Open(ProfileViewModel? owner = null) => Navigator.Open(LayoutDefinitions.GetUserCollectibleDetailScreen(this, owner),
        transitionIn: LayoutContainer.TRANSITION_IN_LIFT, transitionOut: LayoutContainer.TRANSITION_OUT_LIFT);
}
