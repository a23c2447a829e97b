using Velkor.Collectibles;

namespace Velkor.Crafting;

/// <summary>What a craft takes and how long, in a few words.</summary>
static class CraftWords
{
    /// <summary>"3 Tide, 2h", and how often it can still be done where that is limited.</summary>
    public static string Remark(Craft craft)
    {
        var cards = craft.Parallels.Count > 0 ? $"{craft.Required} {Printings(craft)}" : I2Loc.GetPlural("Crafting/CARDS_PLURAL", craft.Required);
        var remark = craft.Duration > TimeSpan.Zero ? $"{cards}, {Time(craft.Duration)}" : cards;
        return craft.Left is { } left ? $"{remark}. {I2Loc.Get("Crafting/REMAINING_USES")}{left}" : remark;
    }

    public static string Printings(Craft craft) => string.Join(", ", craft.Parallels.Select(static id => CollectibleManager.Instance?.GetParallel(id)?.Name ?? id));

    public static string Time(TimeSpan time) => time switch
    {
        { TotalHours: >= 1 } => (int)time.TotalHours + I2Loc.Get("Common/ABBR_HOUR"),
        { TotalMinutes: >= 1 } => time.Minutes + I2Loc.Get("Common/ABBR_MINUTE"),
        _ => time.Seconds + I2Loc.Get("Common/ABBR_SECOND"),
    };
}
