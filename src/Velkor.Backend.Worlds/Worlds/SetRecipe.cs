namespace Velkor.Backend.Worlds;

/// <summary>The few words that a set is made from.</summary>
/// <param name="Code">Two characters that begin the ids of its cards; never used twice in a world.</param>
/// <param name="Waves">The names of its waves, separated by "|".</param>
/// <param name="Length">The number of people on the checklist of a wave.</param>
/// <param name="Roster">How many people there were when the set came out, if more than at first: those who come later don't change it.</param>
/// <param name="Parallels">How many further printings there are beside the plain one.</param>
internal sealed record SetRecipe(
    string Code, string Name, int Year, string Design, string Waves, int Length, int Parallels, string Description, string GermanDescription, Availability Availability = Availability.ForSale, int? Roster = null);
