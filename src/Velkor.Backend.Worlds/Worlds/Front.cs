namespace Velkor.Backend.Worlds;

/// <summary>A way in which the front of a card is built. Cards without one are a picture.</summary>
/// <param name="Key">The number by which the app knows it.</param>
public sealed record Front(int Key, string Name, string Description)
{
    static readonly Front depth = new(5, "Depth", "Ground, figure and frame lie apart and move against each other.");
    static readonly Front crest = new(18, "Crest", "Wears its realm's own ornaments.");
    static readonly Front[] tilting = [new(35, "Tilt", "Shows other pictures from the left and from the right."), new(54, "Slant", "The same, with a soft middle.")];
    static readonly Front award = new(53, "Award", "Comes to life.");
    static readonly Front[] golden = [new(56, "Enamel", "Lives in a coloured border."), new(57, "Numbered", "Lives in a numbered border."), new(2022, "Jubilee", "Lives in a border of its year."), new(36, "Leaf", "Gold that moves.")];
    static readonly Front[] films = [new(202, "Film", "A film from edge to edge."), new(203, "Framed film", "A film in a frame."), new(204, "Player", "A film to be played and held."), new(205, "Framed player", "The same in a frame.")];

    public static readonly IReadOnlyList<Front> All = [depth, crest, award, .. tilting, .. golden, .. films];

    /// <summary>How a printing lives is the same in all sets; each issue of a design does it a little differently.</summary>
    public static Front? Of(Card card) => (card.IsAward, card.Parallel.Order) switch
    {
        (true, _) => award,
        (_, 5) => Pick(tilting, card),
        (_, 6) => depth,
        (_, 7) => Pick(golden, card),
        (_, 8) => Pick(films, card),
        (_, 1) when card.Id.StartsWith("mi", StringComparison.Ordinal) => crest,
        _ => null,
    };

    /// <summary>The border that belongs to a golden front; there is more than one of each.</summary>
    public static string? BorderOf(Card card) => Of(card)?.Key switch
    {
        56 => "orange",
        57 => "007",
        2022 => "14",
        _ => null,
    };

    static Front Pick(Front[] fronts, Card card) => fronts[(card.Set.Issue - 1) % fronts.Length];
}
