using Material.Icons;
using Velkor.Collectibles;
using Velkor.Collection;
using Velkor.Trophies;
using Velkor.UI;

namespace Velkor.Profile;

/// <summary>The panels that a page has from the start.</summary>
static class ProfilePanels
{
    public static void Announce(FeatureBook book)
    {
        book.Profile(ProfilePlace.Showcase, Showcase.Build);
        book.Profile(ProfilePlace.Person, PersonHead.Build);
        book.Profile(ProfilePlace.Account, OwnActions.AddAccount);
        book.Profile(ProfilePlace.Cards, AddCards);
        book.Profile(ProfilePlace.TradeList, AddTradeList);
        book.Profile(ProfilePlace.Trophies, AddTrophies);
        book.Profile(ProfilePlace.People, KnownPeople.Build);
        book.Profile(ProfilePlace.Ways, OwnActions.AddWays);
        book.Profile(ProfilePlace.Follow, AddFollow);
    }

    static void AddCards(SceneObject cell, ProfilePage page)
    {
        var number = ProfileNumber.Make(cell, "Cards/Cards", "Common/COLLECTIBLE", "place-collection", () =>
        {
            Navigator.Open(LayoutDefinitions.GetUserCollectionScreen(new UserCollectionInitializationData(page.Person.Id), 0, page.IsOwn ? null : page.Person));
            AnalyticsManager.Instance?.TrackEvent(page.IsOwn ? "cards_owned" : "opp.cards_owned");
        });
        page.Watch(person => number.Show(person.TotalCollectibleCount));
    }

    static void AddTradeList(SceneObject cell, ProfilePage page)
    {
        var number = ProfileNumber.Make(cell, "Cards/Trade List", "Cards/Trade List", "place-trades",
            () => Navigator.Open(LayoutDefinitions.GetOtherUserCardListScreen(page.Person, null)));
        if (CollectibleManager.Instance is { } manager) page.Watch(person => number.Ask(async token =>
            (await manager.GetCollectiblesWithCount(new() { PageCount = 1, ProfileId = person.Id, Mode = CollectionMode.TRADELIST }, token)).Select(static found => found.TotalCount ?? 0)));
    }

    static void AddTrophies(SceneObject cell, ProfilePage page)
    {
        var number = ProfileNumber.Make(cell, "Awards/TROPHIES", "NavMenu/TROPHY_DETAIL", "cup", () =>
        {
            Navigator.Open(LayoutDefinitions.GetUserTrophyScreen(page.Person));
            if (page.IsOwn) AnalyticsManager.Instance?.TrackEvent("profile.trophy");
            else AnalyticsManager.Instance?.Track("opp.trophy", "other_user_profile_id", page.Person.Id);
        });
        if (TrophyManager.Instance is { } manager) page.Watch(person => number.Ask(token => manager.GetTrophyCountAsync(person.Id, token)));
    }

    static void AddFollow(SceneObject place, ProfilePage page)
    {
        var follow = place.AddAction("Social/FOLLOW_PERSON", () => page.Do(static person => PersonActions.ToggleFollow(person)), ButtonLook.Paper, MaterialIconKind.AccountPlusOutline);
        var unfollow = place.AddAction("Social/UNFOLLOW", () => page.Do(static person => PersonActions.ToggleFollow(person)), icon: MaterialIconKind.AccountMinusOutline);
        var unblock = place.AddAction("Common/UNBLOCK", () => page.Do(PersonActions.ToggleBlock), ButtonLook.Paper, MaterialIconKind.AccountCheckOutline);
        page.Watch(person =>
        {
            follow.Owner.SetActive(!person.Ignored && !person.Following);
            unfollow.Owner.SetActive(!person.Ignored && person.Following);
            unblock.Owner.SetActive(person.Ignored);
        });
    }
}
