using System.Globalization;
using Velkor.Backend.Economy;
using Velkor.Backend.Packs;
using Velkor.Backend.Requests;
using Velkor.Backend.Stores;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Campaigns;

/// <summary>A journey of two weeks, known by its number. It is announced before it begins, and what it has brought can be fetched for a week afterwards.</summary>
internal sealed record Campaign(int Number)
{
    const int Weeks = 2;
    const string Prefix = "campaign-";

    static readonly TimeSpan announced = TimeSpan.FromDays(3), afterwards = TimeSpan.FromDays(7);
    static readonly string[] names = ["harbour-regatta", "lantern-fortnight", "hill-climb", "long-innings", "foil-and-feathers", "open-doors"];

    public string Id => $"{Prefix}{Number}";
    public Week FirstWeek => new(Number * Weeks);
    public DateTimeOffset Begins => FirstWeek.Begins;
    public DateTimeOffset Ends => Begins.AddDays(7 * Weeks);
    public DateTimeOffset ClaimBy => Ends + afterwards;

    string Key => names[Number % names.Length];

    public static Campaign At(DateTimeOffset now) => new(Week.Of(now).Number / Weeks);

    /// <summary>The running one first, then what comes and what was.</summary>
    public static IEnumerable<Campaign> SeenAt(DateTimeOffset now)
    {
        var running = At(now);
        yield return running;
        if (now >= running.Ends - announced) yield return new Campaign(running.Number + 1);
        if (now < new Campaign(running.Number - 1).ClaimBy) yield return new Campaign(running.Number - 1);
    }

    public static Campaign Find(string id, DateTimeOffset now) => SeenAt(now).FirstOrDefault(campaign => campaign.Id == id) ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such campaign", id);

    /// <param name="edition">Some are called otherwise where they belong to the game that is played there.</param>
    public string Title(string edition, string language) =>
        Texts.Of("Campaigns", language) is var texts && texts.TryGetValue($"{Key}/title/{edition}", out var own) ? own : texts[$"{Key}/title"];

    public string Text(string language) => Texts.Of("Campaigns", language)[$"{Key}/text"];
    public string TitleOf(int tier, string language) => Texts.Of("Campaigns", language)[$"{Key}/{tier + 1}"];
    public string TextOf(int tier, string language) => Texts.Of("Campaigns", language)[$"{Key}/{tier + 1}/text"];

    /// <summary>What the card is that ends a run.</summary>
    public string Beware(World world, string language) => Texts.Of("Campaigns", language)[$"{Key}/3/beware"].Replace("{card}", CardIn(world).Person.Name, StringComparison.Ordinal);

    public static string Words(string key, string language) => Texts.Of("Campaigns", language)[$"about/{key}"];

    public string Picture(World world, int? tier = null) => string.Create(CultureInfo.InvariantCulture, $"header-{world.Edition}-{Key}{(tier is null ? "" : $"-{tier + 1}")}.jpg");

    /// <summary>A common card of a set that is on sale.</summary>
    public Card CardIn(World world)
    {
        var dice = new Dice($"{Id} in {world.Edition}");
        return dice.Pick(dice.Pick(Market.Of(world).Sets).Waves[0].Set.Variants.First().Cards);
    }

    /// <summary>The products of the store that help with a task while it runs.</summary>
    public static IReadOnlyList<string> ProductsFor(CampaignTask task, World world, DateTimeOffset now) =>
        task.OffersPacks ? [.. Assortment.Of(world, now).Shelves[0].Products.Where(static product => product.IsOnHome).Select(static product => product.Id)] : [];
}
