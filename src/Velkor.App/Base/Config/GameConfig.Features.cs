namespace Velkor;

public static partial class GameConfig
{
    /// <summary>The editions with contests.</summary>
    public static IReadOnlyList<BundleName> ContestsGames { get; } = [BundleName.Pellan, BundleName.Mivoro, BundleName.Frostel];

    public static bool HasContestsFor(BundleName bundle) => ContestsGames.Contains(bundle);
    public static bool HasCuratedCollectionsFor(BundleName bundle) => bundle is not (BundleName.Quonel or BundleName.Brimet);
    public static bool HasCollectorTimelineFor(BundleName bundle) => bundle == BundleName.Zenquo;
    public static bool HasTradeImprovementsFor(BundleName bundle) => bundle is >= BundleName.Pellan and <= BundleName.Halvue and not BundleName.Quonel;
    public static bool HasArticlesInMailFor(BundleName bundle) => HasTradeImprovementsFor(bundle);

    /// <summary>Whether missions lie behind dividers, or all on one page that folds.</summary>
    public static bool HasMissionDividersFor(BundleName bundle) => bundle != BundleName.Zenquo;

    /// <summary>Whether a wheel draws the prizes of the arcade; elsewhere they hover like ships.</summary>
    public static bool HasPrizeWheelFor(BundleName bundle) => bundle != BundleName.Zenquo;
    public static bool HasUpdatedProfileBarFor(BundleName bundle) => bundle == BundleName.Pellan;
}
