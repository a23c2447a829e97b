namespace Velkor.Backend.Worlds;

/// <summary>
/// Makes the waves, variants and cards of a set. Ids have one fixed length: two letters for the edition, two for the
/// set, then wave, printing and place in the checklist.
/// </summary>
internal sealed class SetBuilder(string edition, IReadOnlyList<Person> people, IReadOnlyList<CardParallel> parallels)
{
    public CardSet Build(SetRecipe recipe)
    {
        var set = new CardSet($"set-{edition}-{recipe.Code}", recipe.Name, recipe.Year, recipe.Design, recipe.Description, recipe.Availability);
        set.Waves = [.. recipe.Waves.Split('|').Select((name, index) => BuildWave(set, recipe, name, index + 1))];
        return set;
    }

    private Wave BuildWave(CardSet set, SetRecipe recipe, string name, int number)
    {
        var wave = new Wave($"wave-{edition}-{recipe.Code}{number}", name, set);
        var dice = new Dice(wave.Id);
        Person[] checklist = ChooseChecklist(ref dice, recipe.Length);
        // Every wave has the plain printing; which others it has differs, and the rarest comes with a few cards only.
        var chosen = new SortedSet<int> { 0 };
        while (chosen.Count <= recipe.Parallels)
            chosen.Add(1 + dice.Next(parallels.Count - 1));
        wave.Variants = [.. chosen.Select(index => BuildVariant(wave, recipe.Code, number, parallels[index], checklist))];
        return wave;
    }

    private Person[] ChooseChecklist(ref Dice dice, int length)
    {
        var chosen = new HashSet<Person>(length);
        while (chosen.Count < length)
            chosen.Add(dice.Pick(people));
        return [.. chosen.OrderBy(person => person.Club.Name, StringComparer.Ordinal).ThenBy(person => person.Number)];
    }

    private Variant BuildVariant(Wave wave, string code, int waveNumber, CardParallel parallel, Person[] checklist)
    {
        var variant = new Variant($"variant-{edition}-{code}{waveNumber}{parallel.Order}", parallel.Name, wave, parallel);
        int length = parallel.PrintRun is > 0 and <= 25 ? checklist.Length / 3 : checklist.Length;
        var cards = new Card[length];
        for (int i = 0; i < length; i++)
            cards[i] = new Card($"{edition}{code}{waveNumber}{parallel.Order}{i + 1:000}", i + 1, checklist[i], variant, false);
        variant.Cards = cards;
        return variant;
    }
}
