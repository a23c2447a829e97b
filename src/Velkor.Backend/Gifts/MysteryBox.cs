using Velkor.Backend.Accounts;
using Velkor.Backend.Collection;
using Velkor.Backend.Economy;
using Velkor.Backend.Packs;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Gifts;

/// <summary>A box with some cards, for free. There is a new one every 20 hours, so that whoever comes every evening always finds one.</summary>
internal static class MysteryBox
{
    const string What = "mystery-box";

    static readonly TimeSpan lasts = TimeSpan.FromHours(20);
    static readonly Reward reward = new("1 mystery");

    /// <summary>The first moment at which somebody can take one: the present, if they can now.</summary>
    public static DateTimeOffset NextOf(Store store, string profile, DateTimeOffset now)
    {
        var (first, number) = At(store, profile, now);
        return Taken.Has(store, profile, What, number) ? first + ((number + 1) * lasts) : now;
    }

    /// <summary>The request has no name by which it could be known again: whoever has lost the answer gets it once more, as long as the box is shut.</summary>
    public static object Claim(Store store, string profile, DateTimeOffset now)
    {
        var (_, number) = At(store, profile, now);
        var reason = $"{What} {number}";
        var isShut = store.Any("SELECT 1 FROM packs_instances WHERE owner_id = ?1 AND opened_at IS NULL AND reason = ?2", profile, reason);
        // only so many answers are kept
        if (!Taken.Add(store, profile, What, number, now) && !(isShut && KeptAnswer.Has(store, profile, reason)))
            throw new Refusal(ErrorCode.MysteryBoxNotYet, "The next box isn't ready yet");
        return KeptAnswer.Of(store, profile, reason, now, () =>
        {
            Track.Note(store, new Deed(profile, DeedKind.OpenedMysteryBox, [What], now));
            return new
            {
                ContainerType = "box",
                NextClaimableTime = NextOf(store, profile, now),
                RedemptionResponse = Grant.Pay(store, profile, reward.In(WorldCatalogue.Of(Registry.AppOf(store, profile)), Week.Of(now).Number), reason, now),
            };
        });
    }

    /// <summary>The sets that the next one is filled from, first the one of which somebody's fullest list is.</summary>
    public static object Describe(Store store, string profile, string language, DateTimeOffset now)
    {
        var world = WorldCatalogue.Of(Registry.AppOf(store, profile));
        var pack = PackCatalogue.Of(world).Find(PackCatalogue.Named(world, "mystery", 0))!;
        var records = new SetRecords(store, world, profile);
        return new
        {
            pack.Id,
            Summaries = Market.Of(world).OfWeek(Week.Of(NextOf(store, profile, now)).Number).Take(pack.SetsOfWeek)
                .OrderByDescending(set => set.Variants.Max(variant => (double)records.Owned(variant) / variant.Cards.Count))
                .Select(set => new
                {
                    SetId = set.Id,
                    SetName = set.Name,
                    SetImage = set.Image,
                    SetDescription = SetRecords.DescriptionIn(set, language),
                    Waves = set.Waves.Select(wave => new
                    {
                        WaveId = wave.Id,
                        WaveName = wave.Name,
                        Variants = wave.Variants.Select(variant => new
                        {
                            VariantId = variant.Id, VariantName = variant.Name, MaxCardCount = variant.Cards.Count, OwnedCollectibles = records.Owned(variant),
                        }),
                    }),
                }),
        };
    }

    // each person's boxes are counted from the moment when they first came
    static (DateTimeOffset First, long Number) At(Store store, string profile, DateTimeOffset now)
    {
        var first = Profile.Find(store, profile)!.CreatedAt;
        return (first, (long)Math.Floor((now - first) / lasts));
    }
}
