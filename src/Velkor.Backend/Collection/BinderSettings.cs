using Velkor.Backend.Games;
using Velkor.Backend.Worlds;
using Record = System.Collections.Generic.Dictionary<string, object>;

namespace Velkor.Backend.Collection;

/// <summary>What each screen with cards shows, and how people can sort and filter there. The names are those of the wire, in capitals.</summary>
/// <remarks>Every start waits for this. It is made of few kinds of objects, since the first one of each costs a millisecond.</remarks>
internal static class BinderSettings
{
    const string AsGiven = "AS_GIVEN";
    const string Owned = "OWNED";
    const string Needed = "THEY_NEED";
    const string Doubles = "DOUBLES";
    const string Giving = "TRADE_GIVE_TARGETED";

    public static object Of(World world)
    {
        var categories = BinderCategory.Of(world);
        // a boost is worth something only where cards play
        string[] sorts = ["NEWEST", "RAREST", "NAME", "DUPLICATES", .. Sport.Of(world.Edition) is null ? (string[])[] : ["BOOST"]];
        var (named, filters, screens) = (new Record(), new Record(), new Record());
        foreach (var category in categories)
        {
            named[category.Name] = new Record { ["LABEL"] = category.Label, ["FILTER_KEY"] = category.Field, ["SORT_KEY"] = category.Order };
            filters[category.Name] = Filter(category.Field, [.. category.Pages.Select(Option)]);
        }
        filters[Owned] = Filter("is_owned", [Option(new BinderPage(true, "Sorting/OWNED")), Option(new BinderPage(false, "Sorting/MISSING"))]);
        filters[Doubles] = Filter("has_doubles", [Option(new BinderPage(true, "Sorting/DOUBLES"))]);
        filters[Needed] = Filter("they_need", [Option(new BinderPage(true, "Sorting/THEY_NEED"))]);
        foreach (var (screen, mode) in Screens)
        {
            screens[screen] = Screen(mode, [.. categories.Select(category => Category(
                category.Name, sorts, [Doubles, .. categories.Where(other => other != category).Select(static other => other.Name), .. screen == Giving ? (string[])[Needed] : []]))]);
        }
        // The cards of one list: there are no pages to choose from.
        screens["SET_VARIANTS"] = Screen("all", [Category("VERSION", [AsGiven, "NAME"], [Owned, "TEAM", "DESIGNATION"])]);
        screens["CURATED_COLLECTION"] = Screen("all", [Category("VERSION", [AsGiven, .. sorts], [Doubles, .. categories.Select(static category => category.Name)])]);
        return new Record { ["binder_categories"] = named, ["binder_filters"] = filters, ["binder_sorts"] = Sorts, ["screens"] = screens };
    }

    static Record Sorts => new()
    {
        ["NEWEST"] = Sort("Sorting/NEWEST", By("newness", false), By("rarity", true), By("checklist_num", true)),
        ["RAREST"] = Sort("Sorting/RAREST", By("rarity", false), By("newness", false), By("checklist_num", true)),
        ["NAME"] = Sort("Sorting/NAME", By("name", true), By("newness", false)),
        ["DUPLICATES"] = Sort("Common/Duplicates", By("duplicates", false), By("name", true)),
        ["BOOST"] = Sort("Common/BOOST", By("boost", false), By("name", true)),
        [AsGiven] = Sort("Common/Default", By("ordered_ids", true)),
    };

    /// <summary>Each screen, with the list that it shows.</summary>
    static Dictionary<string, string> Screens => new()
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
        [Giving] = "unlocked",
        ["TRADE_GIVE_BLIND"] = "unlocked",
        ["FUSION"] = "unlocked",
        ["CONTEST_LINEUP"] = "mine",
    };

    static Record Screen(string mode, object[] categories) => new() { ["MODE"] = mode, ["CATEGORIES"] = categories };

    static Record Category(string name, string[] sorts, string[] filters) => new() { ["CATEGORY"] = name, ["SORTS"] = sorts, ["FILTERS"] = filters };

    static Record Sort(string term, params object[] fields) => new() { ["SORT_LABEL"] = Label(term), ["SORT_OPTIONS"] = fields };

    static Record By(string field, bool ascending) => new() { ["SORT_KEY"] = field, ["OPTION"] = ascending };

    static Record Filter(string field, object[] options) => new() { ["FILTER_KEY"] = field, ["FILTER_OPTIONS"] = options };

    static Record Option(BinderPage page) => new() { ["OPTION"] = page.Value, ["OPTION_LABEL"] = Label(page.Label) };

    // Names are the same in all languages; the app has the words for terms.
    static Record Label(string text) => new() { ["EN"] = text, ["DE"] = text, ["ES"] = text };
}
