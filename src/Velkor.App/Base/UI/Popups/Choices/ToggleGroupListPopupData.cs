namespace Velkor;

/// <summary>Groups of choices, each with a title.</summary>
/// <param name="ActiveStates">For each group, which of its elements are on.</param>
/// <param name="MasterAllToggle">Offers to switch all of them at once.</param>
/// <param name="OnlyOneActive">At most one element of a group is on.</param>
public sealed record ToggleGroupListPopupData(IReadOnlyList<string> ToggleGroupTitles, IReadOnlyList<List<bool>> ActiveStates, bool MasterAllToggle, bool OnlyOneActive,
    IReadOnlyList<IReadOnlyList<string>> ToggleGroupElements)
{
    public int TotalElementCount => ActiveStates.Sum(static group => group.Count);

    /// <summary>A copy whose choices can be changed without changing these.</summary>
    public ToggleGroupListPopupData Copy() => this with { ActiveStates = [.. ActiveStates.Select(static group => group.ToList())] };

    public bool EqualActiveStates(ToggleGroupListPopupData other) =>
        ActiveStates.Count == other.ActiveStates.Count && ActiveStates.Zip(other.ActiveStates).All(static pair => pair.First.SequenceEqual(pair.Second));
}
