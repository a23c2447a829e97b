using Velkor.Articles;
using Velkor.Redemption;
using Velkor.UI;
using Velkor.UI.CountCollection;

namespace Velkor.Missions;

/// <summary>What a mission counts, line by line, where it names certain things.</summary>
static class MissionCounts
{
    /// <summary>Stand for everything of a kind.</summary>
    static readonly string[] kinds = ["", "ANY", "trading", "avatar"];

    public static List<CountPanelData> Of(Mission mission) =>
    [
        .. mission.Requirements.SelectMany(task => (task.TaskDefinition?.TrackedIds ?? []).Where(static id => !kinds.Contains(id)).Select(id =>
        {
            var made = Make(task.TaskDefinition!, id, mission);
            made.CurrentCount = Math.Min(task.CompletedCount, made.TotalCount);
            return made;
        })),
    ];

    static CountPanelData Make(QuestTaskDefinitionData task, string id, Mission mission) => task.TrackedType switch
    {
        "item_purchased" or "pack_open" or "pack_purchase" or "mystery_box" => new ProductCountPanelData(id, task.RequiredCount),
        "card_fusion" => new CraftCountPanelData(id, task.RequiredCount, mission.Title),
        "feed_comment" => new ArticleCountPanelData(id, task.RequiredCount),
        "customization" => new LookCountPanelData(id, task.RequiredCount),
        "trophy_earned" => new TrophyCountPanelData(id, task.RequiredCount),
        _ => new CollectibleCountPanelData(id, task.RequiredCount),
    };
}

/// <summary>A face that is to be worn.</summary>
sealed class LookCountPanelData(string itemId, int totalCount) : CountPanelData(itemId, totalCount)
{
    UnlockedItem? look;

    protected internal override async Task Fetch(IReadOnlyList<CountPanelData> ofKind, string? cacheTag, CancellationToken token)
    {
        foreach (var one in ofKind.Cast<LookCountPanelData>())
            one.look = (await Unlocks.Current.Find(new Dictionary<string, List<string>?> { ["avatar"] = [one.ItemId] }, token)).FirstOrDefault();
    }

    protected internal override void InitPanelItem(CollectibleCountItem row, CollectibleCountPanel panel)
    {
        if (look?.Picture is { } picture) row.AddPicture(picture, PictureCategory.Default);
        if (look?.Name is { Length: > 0 } name) row.SetOptionalTitle(name);
    }
}
