using Velkor.CollectibleDetail;
using Velkor.Collectibles;
using Velkor.DisplayableItems;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Contests;

/// <summary>What the person has in a contest, with the cards that stand on its field.</summary>
sealed record JoinedLineup(JoinedContestInfo Contest, IReadOnlyDictionary<string, CollectibleModel> Cards)
{
    /// <summary>Success without data when the person takes no part.</summary>
    public static async Task<ServiceResult<JoinedLineup>> Fetch(string contestId, CancellationToken token)
    {
        var found = await ContestsService.Instance.GetJoinedContestInfo(contestId, token);
        if (!found.HasData) return found.With<JoinedLineup>(null);
        var ids = found.Data.LineupSlots.Select(static slot => slot.AssignedCardId).OfType<string>().Distinct().ToList();
        if (ids.Count == 0) return found.With(new JoinedLineup(found.Data, new Dictionary<string, CollectibleModel>()));
        // without its cards the field would look as if nobody stood there
        return (await CollectibleManager.Existing.FetchCollectiblesById(ids, null, token)).Select(cards => new JoinedLineup(found.Data, cards));
    }
}

/// <summary>Cards on the field and beside it.</summary>
static class LineupCards
{
    /// <summary>A card with what it makes of its player's points in a slot, and how hot the player is.</summary>
    public static CardPlace AddPlayer(this SceneObject place, CollectibleModel card, ContestSlotInfo slot, float width = 0)
    {
        var made = place.AddCard(card, width);
        made.Owner.AddBoost($"×{BaseCollectibleModel.FormatBoost(slot.FactorOf(card))}", HeatTier.Find(card.HeatIndexId)?.Color ?? Theme.Current.QuietText);
        return made;
    }

    /// <summary>A card on which nothing stands: how many copies there are is of no interest here.</summary>
    public static CardPlace AddCard(this SceneObject place, CollectibleModel card, float width = 0)
    {
        var made = place.AddCardPlace(width);
        made.Show(card);
        made.ShowsTag = false;
        return made;
    }

    public static void Pressable(this CardPlace player, Action pressed)
    {
        player.Owner.Pressable(pressed).Label = player.Card!.FullName;
        player.Owner.Get<FocusRing>()!.Inset = CollectibleFactory.FocusInset;
    }

    /// <summary>Shows the cards of a lineup one by one, beginning with a pressed one.</summary>
    public static void Open(IEnumerable<CollectibleModel> lineup, CollectibleModel pressed)
    {
        var cards = lineup.ToList();
        new CollectibleDetailInitializationData(CollectibleDetailModeData.Contests) { CollectibleList = cards, StartIndex = Math.Max(0, cards.IndexOf(pressed)) }.Open();
    }
}
