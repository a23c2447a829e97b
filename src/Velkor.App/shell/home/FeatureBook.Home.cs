namespace Velkor;

/// <summary>What lies on the table at home, from above to below.</summary>
public enum HomePlace
{
    /// <summary>Packs that wait to be opened.</summary>
    Packs,
    /// <summary>What is given away.</summary>
    Rewards,
    Activities,
    NewestCards,
    /// <summary>What completing a list brings.</summary>
    Awards,
    /// <summary>What the store sells today.</summary>
    Offers,
}

public sealed partial class FeatureBook
{
    readonly List<(HomePlace Place, Action<SceneObject> Build)> homeShelves = [];

    /// <summary>Puts something of a feature on home. Its builder gets a column of its own, which it may switch off while there is nothing to show.</summary>
    public void Home(HomePlace place, Action<SceneObject> build) => homeShelves.Add((place, build));

    internal IEnumerable<(HomePlace Place, Action<SceneObject> Build)> HomeShelves => homeShelves.OrderBy(static shelf => shelf.Place);
}
