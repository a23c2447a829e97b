using Velkor.Backend.Worlds;

namespace Velkor.Backend.Collection;

/// <summary>What each screen with cards shows, and how people can sort and filter there. The names are those of the wire, in capitals.</summary>
internal static class BinderSettings
{
    const string AsGiven = "AS_GIVEN";
    const string Owned = "OWNED";
    const string Curated = "CURATED_COLLECTION";

    static readonly (string Name, string Label, (string Field, bool Ascending)[] Fields)[] sorts =
    [
        ("NEWEST", "Sorting/NEWEST", [("newness", false), ("rarity", true), ("checklist_num", true)]),
        ("RAREST", "Sorting/RAREST", [("rarity", false), ("newness", false), ("checklist_num", true)]),
        ("NAME", "Sorting/NAME", [("name", true), ("newness", false)]),
        ("DUPLICATES", "Common/Duplicates", [("duplicates", false), ("name", true)]),
        ("BOOST", "Common/BOOST", [("boost", false), ("name", true)]),
        (AsGiven, "Common/Default", [("ordered_ids", true)]),
    ];

    /// <summary>Each screen, with the list that it shows.</summary>
    static readonly Dictionary<string, string> screens = new()
    {
        ["ALL_COLLECTION"] = "all",
        ["MY_COLLECTION"] = "mine",
        ["MY_LOCKED"] = "locked",
        ["MY_FAVORITED"] = "favorites",
        ["MY_WISHLIST"] = "wishlist",
        ["MY_TRADELIST"] = "tradelist",
        ["MY_FLAGGED"] = "flagged",
        ["OTHER_COLLECTION"] = "mine",
        ["OTHER_LOCKED"] = "locked",
        ["OTHER_FAVORITED"] = "favorites",
        ["OTHER_WISHLIST"] = "wishlist",
        ["OTHER_TRADELIST"] = "tradelist",
        ["TRADE_GET_TARGETED"] = "unlocked",
        ["TRADE_GET_BLIND"] = "all",
        ["TRADE_GIVE_TARGETED"] = "unlocked",
        ["TRADE_GIVE_BLIND"] = "unlocked",
        ["FUSION"] = "unlocked",
        ["CONTEST_LINEUP"] = "mine",
        [Curated] = "all",
    };

    public static object Of(World world)
    {
        var categories = BinderCategory.Of(world);
        string[] usual = [.. sorts.Select(static sort => sort.Name).Where(static name => name != AsGiven)];
        return new
        {
            BinderCategories = categories.ToDictionary(static category => category.Name, static category => new Dictionary<string, object>
            {
                ["LABEL"] = category.Label, ["FILTER_KEY"] = category.Field, ["SORT_KEY"] = category.Order,
            }),
            BinderFilters = categories.ToDictionary(static category => category.Name, static category => Filter(category.Field, category.Pages))
                .Append(KeyValuePair.Create(Owned, Filter("is_owned", [(true, "Owned"), (false, "Missing")]))).ToDictionary(),
            BinderSorts = sorts.ToDictionary(static sort => sort.Name, static sort => new Dictionary<string, object>
            {
                ["SORT_LABEL"] = Label(sort.Label),
                ["SORT_OPTIONS"] = sort.Fields.Select(static field => new Dictionary<string, object> { ["SORT_KEY"] = field.Field, ["OPTION"] = field.Ascending }),
            }),
            Screens = screens.Select(screen => KeyValuePair.Create(screen.Key, Screen(
                screen.Value,
                categories.Select(category => (category.Name, screen.Key == Curated ? [AsGiven, .. usual] : usual, categories.Where(other => other != category).Select(static other => other.Name).ToArray())))))
                // The cards of one list have no pages.
                .Append(KeyValuePair.Create("SET_VARIANTS", Screen("all", [("", [AsGiven, "NAME"], [Owned, "TEAM", "POSITION"])])))
                .ToDictionary(),
        };
    }

    static Dictionary<string, object> Screen(string mode, IEnumerable<(string Category, string[] Sorts, string[] Filters)> categories) => new()
    {
        ["MODE"] = mode,
        ["CATEGORIES"] = categories.Select(static category => new Dictionary<string, object>
        {
            ["CATEGORY"] = category.Category, ["SORTS"] = category.Sorts, ["FILTERS"] = category.Filters,
        }),
    };

    static Dictionary<string, object> Filter(string field, IEnumerable<(object Value, string Label)> options) => new()
    {
        ["FILTER_KEY"] = field,
        ["FILTER_OPTIONS"] = options.Select(static option => new Dictionary<string, object> { ["OPTION"] = option.Value, ["OPTION_LABEL"] = Label(option.Label) }),
    };

    // Names are the same in all languages.
    static Dictionary<string, string> Label(string text) => new() { ["EN"] = text, ["DE"] = text, ["ES"] = text };
}
