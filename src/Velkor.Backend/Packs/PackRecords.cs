using Velkor.Backend.Collection;
using Velkor.Backend.Economy;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Packs;

/// <summary>Packs as they are sent.</summary>
internal static class PackRecords
{
    /// <param name="stock">For one of which there are only so many: how many in all, how many of them are gone, and when it ends.</param>
    /// <param name="withCards">Whether it tells which cards it may hold. That is much: lists of many packs do without.</param>
    public static object Of(
        Store store, World world, PackDefinition pack, string language, DateTimeOffset now, (int Copies, int Sold, DateTimeOffset Ends)? stock = null, bool withCards = true)
    {
        var kind = pack.Kind;
        var look = LookOf(world, pack, now);
        var waves = pack.SetsOfWeek > 0 ? SetsOfWeek(world, now).Take(pack.SetsOfWeek).SelectMany(static set => set.Waves).ToList() : pack.Waves;
        var odds = kind.Odds.Index().Where(static odds => odds.Item > 0);
        return new
        {
            pack.Id,
            Status = "published",
            EnglishName = pack.NameIn(language),
            EnglishTitle = pack.NameIn(language),
            Img = look,
            PackOpeningImg = look,
            pack.Waves.FirstOrDefault()?.Set.Year,
            CardCountType = kind.Counts.Length == 1 ? "fixed" : "variable",
            CardCount = kind.KnownCards,
            CardCountOdds = kind.Counts.Select(static count => new { Odds = count.Chance, Count = count.Cards }),
            OddsBuckets = waves.Count == 0 || !withCards ? null : odds.SelectMany(odds => BucketsOf(store, world, pack.Kind, waves, odds.Index, odds.Item, now)),
            ParallelBuckets = odds.Select(odds => new
            {
                world.Parallels[odds.Index].Name,
                ParallelId = world.Parallels[odds.Index].Id,
                BucketEntryOdds = odds.Item,
                CardsToChooseCount = odds.Item == 1 ? kind.LeastCards : 1,
            }),
            App = world.Edition,
            // What it is opened from, and what its wrapper is made of.
            Container = kind == PackKind.Mystery ? "box" : "pack",
            Material = kind == PackKind.Grand ? "gold" : kind == PackKind.Premium ? "silver" : "paper",
            ShowCount = stock is not null,
            MaxPurchaseCount = stock?.Copies,
            SoldCount = stock?.Sold,
            ExpiresAt = stock?.Ends,
        };
    }

    public static object Of(PackInstance instance) => new
    {
        instance.Id,
        PackId = instance.Pack.Id,
        OwnerId = instance.Owner,
        OwnerType = "profile",
        Reserved = false,
        CardInstanceIds = instance.Cards?.Index().Select(card => $"{instance.Id}-{card.Index + 1}") ?? [],
        History = new[] { (Action: "granted", At: (DateTimeOffset?)instance.GrantedAt), (Action: "opened", At: instance.OpenedAt) }
            .Where(static entry => entry.At is not null)
            .Select(entry => new { instance.Owner, entry.Action, Timestamp = entry.At }),
    };

    // How likely a pack is to hold one of these cards. What it borrows from other sets is left out.
    static IEnumerable<object> BucketsOf(Store store, World world, PackKind kind, IReadOnlyList<Wave> waves, int printing, double odds, DateTimeOffset now)
    {
        var (market, age) = (Market.Of(world), GameTime.AgeOf(store, world.Edition, now));
        var cards = market.In(waves, world.Parallels[printing]).SelectMany(static variant => variant.Cards).ToArray();
        if (cards.Length == 0) yield break;
        yield return new
        {
            world.Parallels[printing].Name,
            Cards = cards.Select(card => new { CardId = card.Id, SoldOut = Ownership.IsSoldOut(store, market, card, age) }),
            BucketEntryOdds = 1 - kind.Counts.Sum(count => count.Chance * Math.Pow(1 - odds, count.Cards)),
            CardsToChooseCount = odds == 1 ? kind.LeastCards : 1,
        };
    }

    static IReadOnlyList<CardSet> SetsOfWeek(World world, DateTimeOffset now) => Market.Of(world).OfWeek(GameTime.WeekOf(GameTime.DayOf(now)));

    // Packs that are only given wear the wrapper of a set that they are filled from, with their own number of cards on it.
    static string LookOf(World world, PackDefinition pack, DateTimeOffset now)
    {
        if (world.Packs.Any(drawn => drawn.Id == pack.Id)) return pack.Id;
        // a pack that may hold cards of any of several sets promises none of them
        if (pack.Waves.Count == 0 && pack.SetsOfWeek != 1) return $"{world.MixedPackImage}-{pack.Kind.KnownCards}";
        var set = pack.Waves.FirstOrDefault()?.Set ?? SetsOfWeek(world, now)[0];
        // the wrappers of its own wave first
        var ofSet = world.Packs.Where(drawn => drawn.Wave.Set.Id == set.Id).OrderBy(drawn => pack.Waves.Count > 0 && drawn.Wave.Id != pack.Waves[0].Id).ToList();
        return ofSet.Find(drawn => drawn.CardCount == pack.Kind.KnownCards)?.Image ?? $"{ofSet[0].Image}-{pack.Kind.KnownCards}";
    }
}
