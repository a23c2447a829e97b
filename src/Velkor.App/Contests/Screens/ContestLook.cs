using Material.Icons;
using Velkor.Collectibles;
using Velkor.UI;

namespace Velkor.Contests;

/// <summary>Contests are told apart by how freely cards can be changed in them: each such rule has its colour and its sign.</summary>
static class ContestLook
{
    const int MostStars = 24;
    static readonly Color dusk = Color.Parse("#C8502E"), green = Color.Parse("#1F7A4A"), harbour = Color.Parse("#2C6B94");

    public static readonly Color Gold = Color.Parse("#FFC94D");

    public static Color ColorOf(ContestCardsSwappingType rule) => rule switch
    {
        ContestCardsSwappingType.QUICKPLAY => dusk,
        ContestCardsSwappingType.LIMITED => green,
        _ => harbour,
    };

    public static MaterialIconKind IconOf(ContestCardsSwappingType rule) => rule switch
    {
        ContestCardsSwappingType.QUICKPLAY => MaterialIconKind.LockOutline,
        ContestCardsSwappingType.LIMITED => MaterialIconKind.SwapHorizontal,
        _ => MaterialIconKind.Infinity,
    };

    /// <summary>The person's best players, each once. They stand on the tiles of contests that wait for a team.</summary>
    public static async Task<IReadOnlyList<CollectibleModel>> FetchStars(CancellationToken token)
    {
        var filter = new Dictionary<string, object?> { ["is_scoring"] = true };
        var found = await CollectibleManager.Existing.GetCollectiblesWithCount(
            new CollectibleFindRequest { PageCount = MostStars, ProfileId = ProfileManager.Existing.ProfileId, Mode = "mine" }.Where(filter).OrderedBy([new() { ["rarity"] = false }]), token);
        return [.. (found.Data?.Things ?? []).DistinctBy(static card => card.FullName)];
    }

    /// <summary>A player without the card, who stands out of a tile above but not below.</summary>
    public static void AddFigure(this SceneObject tile, CollectibleModel? star, float width, float x)
    {
        const float above = 110;
        var room = tile.New("Figure").Fill(top: -above);
        room.Add(new Mask { Radius = Kit.TileCorner });
        room.AddThing(star?.FigureImage ?? URLs.GetPropImageUrl("pennant"), width, width * 1.39f, Point.BottomRight, x, -Space.Half, above: 0);
    }

    /// <summary>What it costs to enter, on a label.</summary>
    public static void AddFee(this SceneObject place, IReadOnlyDictionary<CurrencyType, int>? cost, float size = TypeSize.Body)
    {
        if (FeeOf(cost) is { Count: > 0 } fee)
            foreach (var (currency, amount) in fee) place.AddCost(currency == CurrencyType.Gems ? "gem" : "coin", UIUtility.FormatAmount(amount), size);
        else place.AddCost("", I2Loc.Get("Common/Free"), size);
    }

    /// <summary>What has to be paid, gems first; empty when it is free.</summary>
    public static IReadOnlyList<(CurrencyType Currency, int Amount)> FeeOf(IReadOnlyDictionary<CurrencyType, int>? cost) =>
        [.. (cost ?? new Dictionary<CurrencyType, int>()).Where(static part => part.Key != CurrencyType.None && part.Value > 0).OrderByDescending(static part => part.Key).Select(static part => (part.Key, part.Value))];
}
