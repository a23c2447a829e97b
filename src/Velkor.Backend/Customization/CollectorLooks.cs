using Velkor.Backend.Collectors;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Customization;

/// <summary>The faces and titles of the collectors. Whoever comes often has won some.</summary>
internal static class CollectorLooks
{
    public static Looks Of(Collector collector, Looks looks)
    {
        var dice = new Dice($"looks of collector {collector.Number} in {collector.App}");
        var (first, second) = WordsOf(collector.Habit);
        var catalogue = LookCatalogue.Of(WorldCatalogue.Of(collector.App));
        var faces = collector.Habit == Habit.Weekly ? catalogue.FreePortraits : catalogue.Faces;
        return looks with { Avatar = dice.Pick(faces).Id, Title1 = LookCatalogue.IdOf(dice.Pick(first)), Title2 = LookCatalogue.IdOf(dice.Pick(second)) };
    }

    static (string[] First, string[] Second) WordsOf(Habit habit) => habit switch
    {
        Habit.Weekly => (["early", "patient", "lucky"], ["rookie", "collector"]),
        Habit.Daily => (["patient", "lucky", "nightly", "quiet"], ["collector", "curator", "archivist"]),
        Habit.Hourly => (["fearless", "seasoned", "golden"], ["captain", "lamplighter", "legend"]),
        _ => (["patient", "lucky", "seasoned"], ["trader"]),
    };
}
