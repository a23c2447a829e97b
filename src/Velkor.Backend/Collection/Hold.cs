namespace Velkor.Backend.Collection;

/// <summary>What keeps copies of a card with their owner.</summary>
internal enum Hold
{
    None,

    /// <summary>The owner has locked the card.</summary>
    Lock,

    /// <summary>One copy stays in the list that has earned its owner an award.</summary>
    List,

    /// <summary>What was won stays with whoever has won it.</summary>
    Award,

    /// <summary>One copy plays in a contest that isn't over.</summary>
    Lineup,
}
