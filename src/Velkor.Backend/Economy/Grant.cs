using Velkor.Backend.Accounts;
using Velkor.Backend.Arcade;
using Velkor.Backend.Collection;
using Velkor.Backend.Customization;
using Velkor.Backend.Packs;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Trophies;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Economy;

/// <summary>
/// Pays out what was earned, bought or given: the one way by which anybody gets anything. It belongs into the transaction that decides that
/// it is due, so that nothing is paid twice.
/// </summary>
internal static class Grant
{
    /// <param name="reason">What it is for, as the books keep it.</param>
    /// <returns>What was granted, for the answer's "redemption_response" or "redemption_result".</returns>
    public static Payload Pay(Store store, string profile, Bundle bundle, string reason, DateTimeOffset now)
    {
        var world = WorldCatalogue.Of(Registry.AppOf(store, profile));
        bundle = Prizes.Unlock(store, profile, bundle);
        Wallet.Change(store, profile, Wallet.Coins, bundle.Coins, reason, now);
        Wallet.Change(store, profile, Wallet.Gems, bundle.Gems, reason, now);
        Wallet.Change(store, profile, Wallet.Experience, bundle.Xp, reason, now);
        // what time has brought by now is not pushed out by a gift
        if (bundle.Tickets > 0 && TicketPurse.Of(store, profile).Since is not null) TicketPurse.Fill(store, profile, now);
        Wallet.Change(store, profile, Wallet.Tickets, bundle.Tickets, reason, now);
        ProfileTags.Change(store, profile, bundle.ProfileTagsAdded ?? [], bundle.ProfileTagsRemoved ?? []);
        var packs = Each(bundle.Packs, PackCatalogue.Of(world).Find).Select(pack => PackInstance.Add(store, profile, pack, reason, now)).ToArray();
        var before = TrophyInstance.Of(store, world, profile).Count();
        foreach (var id in bundle.Trophies ?? []) TrophyInstance.Add(store, world, profile, id, reason, now);
        Card[] cards = [.. Each(bundle.Collectibles, world.FindCard)];
        foreach (var card in cards) Ownership.Move(store, card, null, profile, reason, now);
        Track.Note(store, new Deed(profile, DeedKind.GotCard, [.. cards.Select(static card => card.Id)], now));
        // The cards may have earned some, too.
        var trophies = TrophyInstance.Of(store, world, profile).Skip(before).ToArray();
        cards = [.. cards, .. trophies.Select(trophy => trophy.KeepsakeOf(world)).OfType<Card>()];

        var binder = cards.Length == 0 ? null : Binder.Of(store, profile, profile, now);
        var (owner, language) = (Profile.Find(store, profile)!, Registry.LanguageOf(store, profile));
        return new Payload
        {
            Coins = bundle.Coins,
            Gems = bundle.Gems,
            Xp = bundle.Xp,
            Tickets = bundle.Tickets,
            ProfileTagsAdded = bundle.ProfileTagsAdded,
            ProfileTagsRemoved = bundle.ProfileTagsRemoved,
            PackInstanceIds = new OrderedDictionary<string, string>(packs.Select(static pack => KeyValuePair.Create(pack.Id, pack.Pack.Id))),
            PackDefinitions = packs.Select(static pack => pack.Pack).Distinct()
                .ToDictionary(static pack => pack.Id, pack => PackRecords.Of(store, world, pack, language, now)),
            CollectibleInstances = [.. cards.Select(card => binder!.Show(card).ToInstance())],
            CustomizationUnlocks = bundle.CustomizationUnlocks,
            TrophyInstances = [.. trophies.Select(trophy => trophy.ToRecord(language))],
            CustomizationInstance = owner.Looks.SeenBy(profile),
            UserProfile = owner.SeenBy(profile),
        };
    }

    static IEnumerable<T> Each<T>(IReadOnlyDictionary<string, int>? counts, Func<string, T?> find) where T : class =>
        (counts ?? new Dictionary<string, int>()).SelectMany(entry => Enumerable.Repeat(
            find(entry.Key) ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "What should be given doesn't exist", entry.Key), entry.Value));
}
