using Velkor.Missions;
using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>Missions in all that they can ask for. Those that name certain things show them when they are unfolded.</summary>
public static class MissionsScene
{
    public static void Build(SceneObject root)
    {
        root.AddWood();
        var page = root.AddScrollingPage(Space.OneAndHalf);
        Add(page, "Collect from two clubs", 1, new(2, "collectible", ["pe2611002", "pe2011003"]), "Two clubs play for the cup this week. Cards of either count.");
        Add(page, "Open packs of the week", 2, new(3, "pack_open", ["week-set-pe32"]));
        Add(page, "Win a cup", 0, new(1, "trophy_earned", ["trophy-pe01"]));
        Add(page, "Make something new", 1, new(4, "card_fusion", ["kiln"]));
        Add(page, "Say what you think", 0, new(1, "feed_comment", ["first-list"]));
        Add(page, "Wear a new face", 0, new(1, "customization", ["avatar-pe214"]));
        Add(page, "Collect 60 cards", 38, new(60, "collectible", null), deadline: true);
        Add(page, "Spin the wheel", 3, new(3, "wheel_spin", null));
    }

    static void Add(SceneObject page, string title, int done, QuestTaskDefinitionData task, string? more = null, bool deadline = false)
    {
        var isDone = done == task.RequiredCount;
        var end = deadline ? AppRun.Current.Clock.GetUtcNow().UtcDateTime.AddHours(2) : (DateTime?)null;
        var definition = new QuestDefinitionData(title, "A line about it.", more, "daily", false, "store", end, new RedeemableData { Coins = 100, Gems = 5, Xp = 40 });
        MissionCard.Make(page, new Mission(new QuestInstanceData(title, title, isDone ? "claimable" : "in_progress", null, null, [new(done, task)], definition)), Math.Max(0, done - 1), static () => { }, isFirst: true);
    }
}
