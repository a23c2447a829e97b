using Velkor.Backend.Accounts;
using Velkor.Backend.Collection;
using Velkor.Backend.Collectors;
using Velkor.Backend.Queries;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Trade;

/// <summary>Somebody who can give a card.</summary>
/// <param name="Copies">How many of it they could part with.</param>
internal sealed record Partner(Profile Profile, int Copies, string Status, bool IsFollowed)
{
    /// <summary>Of a common card thousands may have one.</summary>
    const int MostPeople = 300;

    /// <summary>Those with spare copies come first, and among them those who are there.</summary>
    public static List<Partner> Find(Store store, string reader, Card card, bool onlyFollowed, string name, DateTimeOffset now)
    {
        var search = new SearchWords(name);
        var collectors = Collector.AllIn(WorldCatalogue.Of(Registry.AppOf(store, reader)).Edition)
            .Select(collector => (Id: collector.Profile, Copies: Shelf.Read(store, collector) is { } shelf && Dealer.PriceOf(shelf, card, 1) is not null ? shelf[card] : 0));
        var people = store.All(
            """
            SELECT cards.profile_id FROM collection_cards AS cards
            JOIN accounts_profiles AS profiles ON profiles.id = cards.profile_id JOIN accounts_users AS users ON users.id = profiles.user_id
            WHERE cards.card_id = ?1 AND cards.profile_id <> ?2 AND users.verified AND users.auth_type <> 'anonymous' AND finds(?3, users.name_key)
            ORDER BY cards.count DESC, profiles.active_at DESC LIMIT ?4
            """, static row => row.Text(0), card.Id, reader, name, MostPeople).Select(id => (Id: id, Ownership.Free(store, id, card).Copies));
        return
        [
            .. collectors.Concat(people).Where(static owner => owner.Copies > 0)
                .Select(owner => (owner, IsFollowed: Relations.Exists(store, reader, Relations.Following, owner.Id)))
                .Where(entry => (entry.IsFollowed || !onlyFollowed) && !Relations.Exists(store, reader, Relations.Ignored, entry.owner.Id) && !Relations.Exists(store, entry.owner.Id, Relations.Ignored, reader))
                .Select(entry => (entry, Profile: Profile.Find(store, entry.owner.Id)!))
                .Where(entry => entry.Profile.UserName is { } userName && search.AreIn(userName))
                .Select(entry => new Partner(entry.Profile, entry.entry.owner.Copies, OnlineStatus.Of(store, entry.Profile, reader, now), entry.entry.IsFollowed))
                .OrderByDescending(static partner => partner.Copies > 1).ThenByDescending(static partner => partner.Status == OnlineStatus.Online)
                .ThenByDescending(static partner => partner.Profile.ActiveAt).ThenBy(static partner => partner.Profile.UserName, StringComparer.Ordinal),
        ];
    }

    public object ToRecord(string reader, Card card) =>
        new { Profile = Profile.SeenBy(reader, Status), Friend = IsFollowed, OwnershipInfo = new Dictionary<string, int> { [card.Id] = Copies } };
}
