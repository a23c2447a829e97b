using Velkor.UI;

namespace Velkor.Profile;

/// <summary>A list of people on a screen of its own.</summary>
static class PeopleScreen
{
    public static void Open(ListType type, ProfileViewModel? owner) => Open(new ProfileFollowInitializationData(owner, type));

    /// <summary>Opens a list in the frame.</summary>
    public static void Open(ProfileFollowInitializationData opened) =>
        Navigator.Open(LayoutDefinitions.GetFollowUsersScreen(opened, opened.Profile, titleKeyOverride: TitleOf(opened.DisplayListType)));

    public static void Build(SceneObject screen, ProfileFollowInitializationData opened)
    {
        var column = screen.AddPage();
        PeopleList.Make(column.New("Place").Fill(0, Space.One, 0, Space.One), opened);
    }

    static string TitleOf(ListType type) => type switch
    {
        ListType.Following => "Social/Following",
        ListType.Followers => "Social/FOLLOWERS",
        ListType.Ignored => "Common/BLOCKED_USERS",
        ListType.Likers => "Social/LIKERS",
        ListType.Traders or ListType.TradePartners => "Trades/SELECT_PARTNER",
        _ => "Social/SEARCH_FOR_USERS",
    };
}
