namespace Velkor;

/// <summary>Links to the collectors' timeline: "timeline:public:POST" and "timeline:personal:POST", both with or without a post.</summary>
static class TimelineLinks
{
    public static Task<bool> Follow(DeepLink link) => Task.FromResult(Open(link));

    static bool Open(DeepLink link)
    {
        var isPersonal = link.Says(0, "personal");
        if (!isPersonal && link[0] != "" && !link.Says(0, "public")) return LinkLookups.RefuseArguments(link, "timeline");
        var post = link[0] != "" && link[1] != "" ? link[1] : null;
        return link.Open(LayoutDefinitions.GetCollectorTimelinePostsScreen(isPersonal ? ProfileManager.Existing.ProfileId : null, post));
    }
}
