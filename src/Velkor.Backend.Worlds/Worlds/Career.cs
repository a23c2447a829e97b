namespace Velkor.Backend.Worlds;

/// <summary>A few numbers for each year, as card backs list them.</summary>
public sealed record Career(IReadOnlyList<string> Headings, IReadOnlyList<Season> Seasons);

/// <param name="Values">One for each heading of the career, as printed.</param>
public sealed record Season(int Year, IReadOnlyList<string> Values);
