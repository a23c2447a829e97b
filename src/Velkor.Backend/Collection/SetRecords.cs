using Velkor.Backend.Awards;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Collection;

/// <summary>The sets of an edition as one person sees them: with what they have of each.</summary>
internal sealed class SetRecords(Store store, World world, string profile)
{
    readonly Dictionary<string, int> owned = Ownership.Of(store, profile);
    readonly ILookup<string, SetAward> awards = SetAward.Of(store, world, profile).ToLookup(static award => award.Variant.Id);

    public World World => world;

    /// <summary>How many of its different cards the person has.</summary>
    public int Owned(Variant variant) => variant.Cards.Count(card => owned.ContainsKey(card.Id));

    public int Owned(CardSet set) => set.Variants.Sum(Owned);

    public static int Total(CardSet set) => set.Variants.Sum(static variant => variant.Cards.Count);

    /// <summary>Sets come out one after the other, at noon: then the date is the same nearly everywhere.</summary>
    public static DateTimeOffset ReleasedAt(World world, CardSet set) => new DateTimeOffset(set.Year, 3, 1, 12, 0, 0, TimeSpan.Zero)
        .AddDays(21 * world.Sets.TakeWhile(other => other != set).Count(other => other.Year == set.Year));

    public static string DescriptionIn(CardSet set, string language) => language == Languages.German ? set.GermanDescription : set.Description;

    public object Of(CardSet set, string language)
    {
        var released = ReleasedAt(world, set);
        return new
        {
            set.Id,
            PublishStatus = StatusOf(set),
            set.Name,
            set.Image,
            Year = $"{set.Year}",
            ModifiedAt = released,
            CreatedAt = released,
            App = world.Edition,
            Description = DescriptionIn(set, language),
            TotalCollectibles = Total(set),
            OwnedCollectibles = Owned(set),
            Waves = set.Waves.Select(wave => new { wave.Id, PublishStatus = StatusOf(set), wave.Name, SetId = set.Id, ModifiedAt = released, CreatedAt = released }),
        };
    }

    public object Of(Variant variant)
    {
        var released = ReleasedAt(world, variant.Wave.Set);
        return new
        {
            variant.Id,
            PublishStatus = StatusOf(variant.Wave.Set),
            variant.Name,
            WaveId = variant.Wave.Id,
            CardIds = variant.Cards.Select(static card => card.Id),
            ModifiedAt = released,
            CreatedAt = released,
            TotalCollectibles = variant.Cards.Count,
            OwnedCollectibles = Owned(variant),
            SetAwardDefinition = variant.Award is null ? null : new[] { SetAward.Describe(variant, awards[variant.Id].FirstOrDefault()) },
        };
    }

    public object Summarize(Variant variant) => new
    {
        SetId = variant.Wave.Set.Id,
        SetName = variant.Wave.Set.Name,
        SetImage = variant.Wave.Set.Image,
        WaveId = variant.Wave.Id,
        WaveName = variant.Wave.Name,
        VariantId = variant.Id,
        VariantName = variant.Name,
        MaxCardCount = variant.Cards.Count,
        OwnedCollectibles = Owned(variant),
    };

    static string StatusOf(CardSet set) => set.Availability == Availability.ComingSoon ? "coming_soon" : "published";
}
