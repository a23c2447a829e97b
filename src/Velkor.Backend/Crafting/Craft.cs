using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Crafting;

/// <summary>Which cards a craft takes. What several lists name holds together, and an empty one asks for nothing.</summary>
internal sealed record Recipe(int Count)
{
    /// <summary>The ids of printings.</summary>
    public IReadOnlyList<string> Parallels { get; init; } = [];

    /// <summary>The ids of sets.</summary>
    public IReadOnlyList<string> Tags { get; init; } = [];

    public IReadOnlyList<int> Years { get; init; } = [];

    /// <summary>These very cards, with the copies of each.</summary>
    public IReadOnlyDictionary<string, int> Cards { get; init; } = new Dictionary<string, int>();

    public bool Takes(Card card) => !card.IsAward
        && (Parallels.Count == 0 || Parallels.Contains(card.Parallel.Id)) && (Tags.Count == 0 || Tags.Contains(card.Set.Id)) && (Years.Count == 0 || Years.Contains(card.Set.Year))
        && (Cards.Count == 0 || Cards.ContainsKey(card.Id));

    /// <summary>Whether these are as many as it takes, and of the right cards.</summary>
    public bool IsMetBy(World world, IReadOnlyDictionary<string, int> given) => given.Values.Sum(static count => (long)count) == Count
        && given.All(entry => world.FindCard(entry.Key) is { } card && Takes(card) && (Cards.Count == 0 || Cards[card.Id] == entry.Value));
}

/// <summary>Cards go in, it takes its time, and something else comes out.</summary>
/// <param name="Title">Its name, where it has none in the texts.</param>
/// <param name="Gems">What it costs to finish it at once; nothing where that can't be done.</param>
internal sealed record Craft(string Id, string Title, Recipe Recipe, Bundle Reward, TimeSpan Time, int Gems)
{
    /// <summary>Crafts that must have been done before, with how often.</summary>
    public IReadOnlyDictionary<string, int> Parents { get; init; } = new Dictionary<string, int>();

    /// <summary>How often it can be done; without one as often as people like.</summary>
    public int? Most { get; init; }

    /// <summary>Whether people see what they will get.</summary>
    public bool ShowsReward { get; init; } = true;

    public object ToRecord(string language) => new
    {
        Id,
        Name = Texts.Of("Crafting", language).GetValueOrDefault(Id, Title),
        CanPayOff = Gems > 0,
        PayOffCost = new { Gems },
        PayOffMapping = "constant",
        ParentCrafts = Parents,
        ShowReward = ShowsReward,
        NumTimesAllowed = Most,
        DurationSeconds = (int)Time.TotalSeconds,
        Recipe = new
        {
            Name = Id,
            Redeemable = Reward,
            Requirements = new
            {
                Recipe.Parallels,
                Recipe.Tags,
                Years = Recipe.Years.Select(static year => $"{year}"),
                Definitions = Recipe.Cards.Select(static card => new Dictionary<string, int> { [card.Key] = card.Value }),
                NumRequired = Recipe.Count,
            },
        },
    };
}

/// <summary>Crafts that lie side by side.</summary>
/// <param name="Ends">From then on nothing of it is begun.</param>
internal sealed record CraftSet(string Id, IReadOnlyList<Craft> Crafts, DateTimeOffset? Ends = null)
{
    /// <param name="order">Its place among the others.</param>
    public object ToRecord(string language, int order) => new
    {
        Id,
        Title = Texts.Of("Crafting", language)[$"set/{Id}"],
        CraftingSetOrder = order,
        ExpiresAt = Ends,
        Crafts = Crafts.Select(craft => craft.ToRecord(language)),
        DefinitionOrder = Crafts.Index().ToDictionary(static entry => entry.Item.Id, static entry => entry.Index),
    };
}
