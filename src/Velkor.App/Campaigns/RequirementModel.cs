namespace Velkor;

/// <summary>Something that has to be done a number of times, by the word of the backend for it.</summary>
public static class RequirementModel
{
    /// <summary>For each kind its sentence, where it can be done, and what leads there.</summary>
    static readonly IReadOnlyDictionary<string, (string Term, string Link, string Go)> kinds = new Dictionary<string, (string, string, string)>
    {
        ["collectible"] = ("COLLECTIBLE", "store", "Missions/GO_COLLECT"),
        ["arcade"] = ("ARCADE", "wheel", "Missions/GO_SPIN"),
        ["trade_sent"] = ("TRADE_SEND", "trade", "Missions/GO_TRADE"),
        ["trade_accepted"] = ("TRADE_ACCEPT", "trade", "Missions/GO_TRADE"),
        ["pack"] = ("PACK", "store", "Missions/GO_COLLECT"),
        ["mystery_box"] = ("MYSTERY_BOX", "home", "Missions/VIEW_HOME"),
        ["parallel"] = ("CRAFT", "fusion", "Missions/GO_FUSE"),
        ["product"] = ("STORE_ITEM_PURCHASE", "product", "Missions/GO_COLLECT"),
        ["trophy"] = ("TROPHY", "", "Common/GO"),
        ["contest"] = ("CONTESTS", "contests", "Missions/VIEW_CONTESTS"),
    };

    /// <summary>"Open 3 packs", for any campaign; empty for an action that the app does not know.</summary>
    public static string BuildGenericRequirementText(string? trackedType, int requiredCount)
    {
        if (!kinds.TryGetValue(trackedType ?? "", out var kind)) return "";
        var text = I2Loc.GetPlural($"Campaigns/GENERIC_REQUIREMENT_{kind.Term}_PLURAL", requiredCount);
        return string.Format(CultureUtility.Current, text, requiredCount);
    }

    /// <summary>Where it can be done, and what the button says that leads there. Empty where there is no such place.</summary>
    public static (string Link, string Text) WayTo(string? trackedType, IReadOnlyList<string>? trackedIds)
    {
        if (!kinds.TryGetValue(trackedType ?? "", out var kind)) return ("", "");
        return (trackedType == "product" && trackedIds is { Count: > 0 } ? $"{kind.Link}:{trackedIds[0]}" : kind.Link, I2Loc.Get(kind.Go));
    }
}
