namespace Velkor;

/// <summary>Something that has to be done a number of times.</summary>
public static class RequirementModel
{
    /// <summary>"Open 3 packs", for any campaign; empty for an action that the app does not know.</summary>
    public static string BuildGenericRequirementText(string trackedType, int requiredCount)
    {
        var action = trackedType switch
        {
            "collectible" => "COLLECTIBLE",
            "arcade" => "ARCADE",
            "trade_sent" => "TRADE_SEND",
            "trade_accepted" => "TRADE_ACCEPT",
            "pack" => "PACK",
            "mystery_box" => "MYSTERY_BOX",
            "parallel" => "CRAFT",
            "product" => "STORE_ITEM_PURCHASE",
            "trophy" => "TROPHY",
            "contest" => "CONTESTS",
            _ => null,
        };
        if (action is null) return "";
        var text = I2Loc.GetPlural($"Campaigns/GENERIC_REQUIREMENT_{action}_PLURAL", requiredCount);
        return string.Format(CultureUtility.Current, text, requiredCount);
    }
}
