namespace Velkor;

/// <summary>Who has something to ask somebody who comes home, in this order.</summary>
public enum HomeQuestion { Gift, Consent, Guide, Account }

public sealed partial class FeatureBook
{
    readonly List<(HomePlace Place, Action<SceneObject> Build)> homeShelves = [];
    readonly List<Func<SceneObject, CancellationToken, Task>> rehearsals = [];
    readonly SortedDictionary<HomeQuestion, Func<Task<bool>>> homeQuestions = [];

    /// <summary>
    /// Puts something of a feature on home. Its builder gets a column of its own, which it may switch off while there is nothing to show; a shelf
    /// that is switched off altogether is not built.
    /// </summary>
    public void Home(HomePlace place, Action<SceneObject> build) => homeShelves.Add((place, build));

    /// <summary>Asks whoever comes home, when those before have had their answer. It ends when it has been answered, or has nothing to ask, and says which.</summary>
    public void AskAtHome(HomeQuestion question, Func<Task<bool>> ask) => homeQuestions.Add(question, ask);

    /// <summary>
    /// Draws something ahead while home is at rest, in the order of the features: it is built below an object that nobody sees, and
    /// <see cref="Wait.DrawnAhead"/> is awaited after each thing that is drawn in a way of its own.
    /// </summary>
    public void DrawAhead(Func<SceneObject, CancellationToken, Task> rehearse) => rehearsals.Add(rehearse);

    internal IEnumerable<Func<SceneObject, CancellationToken, Task>> Rehearsals => rehearsals;
    internal IEnumerable<(HomePlace Place, Action<SceneObject> Build)> HomeShelves => homeShelves.OrderBy(static shelf => shelf.Place);
    internal IEnumerable<Func<Task<bool>>> HomeQuestions => homeQuestions.Values;
}
