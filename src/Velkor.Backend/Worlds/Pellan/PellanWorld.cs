namespace Velkor.Backend.Worlds.Pellan;

internal static class PellanWorld
{
    public static World Create()
    {
        Person[] people = PellanPeople.Create();
        var builder = new SetBuilder("pe", people, StandardParallels.All);
        CardSet[] sets = [.. PellanSets.All.Select(builder.Build)];
        return new World("pellan", "Pellan League", PellanClubs.Leagues, PellanClubs.All, PellanPositions.All, StandardParallels.All, people, sets, [], []);
    }
}
