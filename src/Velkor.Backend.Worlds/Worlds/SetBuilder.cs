namespace Velkor.Backend.Worlds;

/// <summary>
/// Makes sets from their recipes, and the packs that hold them. The ids of cards have one fixed length: two letters for
/// the edition, two characters for the set, then wave, printing and place in the checklist.
/// </summary>
/// <param name="firstRoster">The number of people that the first sets choose from.</param>
internal sealed class SetBuilder(string edition, IReadOnlyList<Person> people, int firstRoster)
{
    /// <summary>The printings that waves choose from. It stays at these eight, or existing cards would change.</summary>
    static readonly CardParallel[] parallels = StandardParallels.All[..8];

    readonly Dictionary<string, int> issues = [];

    public CardSet Build(SetRecipe recipe)
    {
        int issue = issues[recipe.Design] = issues.GetValueOrDefault(recipe.Design) + 1;
        var set = new CardSet($"set-{edition}{recipe.Code}", recipe.Name, recipe.Year, recipe.Design, issue, recipe.Description, recipe.GermanDescription, recipe.Availability);
        set.Waves = [.. recipe.Waves.Split('|').Select((name, index) => BuildWave(set, recipe, name, index + 1))];
        return set;
    }

    Wave BuildWave(CardSet set, SetRecipe recipe, string name, int number)
    {
        var wave = new Wave($"wave-{edition}{recipe.Code}{number}", name, set);
        var dice = new Dice(wave.Id);
        Person[] checklist = ChooseChecklist(ref dice, recipe);
        // Every wave has the plain printing; which others it has differs.
        var chosen = new SortedSet<int> { 0 };
        while (chosen.Count <= recipe.Parallels)
            chosen.Add(1 + dice.Next(parallels.Length - 1));
        wave.Variants = [.. chosen.Select(index => BuildVariant(wave, recipe.Code, number, parallels[index], checklist))];
        return wave;
    }

    Person[] ChooseChecklist(ref Dice dice, SetRecipe recipe)
    {
        var chosen = new OrderedDictionary<string, Person>(recipe.Length);
        while (chosen.Count < recipe.Length)
        {
            Person person = people[dice.Next(recipe.Roster ?? firstRoster)];
            if (person.DebutYear <= recipe.Year)
                chosen.TryAdd(person.Id, person);
        }
        return [.. chosen.Values];
    }

    Variant BuildVariant(Wave wave, string code, int waveNumber, CardParallel parallel, Person[] checklist)
    {
        string prefix = $"{edition}{code}{waveNumber}{parallel.Order}";
        var variant = new Variant($"variant-{prefix}", parallel.Name, wave, parallel);
        // The rarest printings are for a few only.
        int length = parallel.PrintRun is > 0 and <= 25 ? checklist.Length / 3 : checklist.Length;
        var cards = new Card[length];
        for (int i = 0; i < length; i++)
            cards[i] = new Card($"{prefix}{i + 1:000}", i + 1, checklist[i], variant, false);
        variant.Cards = cards;
        if (parallel.PrintRun == 0)
            variant.Award = new Card($"{prefix}000", 0, new Dice(variant.Id).Pick(checklist), variant, true);
        return variant;
    }

    /// <summary>Each wave on sale has a plain pack; the last wave of a set has better ones, too.</summary>
    public IEnumerable<Pack> BuildPacks(CardSet set)
    {
        foreach (Wave wave in set.Waves)
        {
            string id = wave.Id.Replace("wave-", "pack-", StringComparison.Ordinal);
            yield return new Pack($"{id}s", $"{set.Name}: {wave.Name}", wave, 5, Tier.Standard);
            if (wave != set.Waves[^1])
                continue;
            yield return new Pack($"{id}p", $"{set.Name}: {wave.Name}, Premium", wave, 8, Tier.Premium);
            yield return new Pack($"{id}g", $"{set.Name}: {wave.Name}, Grand", wave, 12, Tier.Grand);
        }
    }
}
