namespace Velkor.Articles;

/// <summary>The kinds of articles, as the server names them and as people read them.</summary>
static class ArticleTypes
{
    static readonly (string Name, string Term)[] all =
    [
        ("Collectibles", "News/CONTENT"), ("Community Announcements", "News/COMMUNITY_ANNOUNCEMENTS"), ("Dev Announcements", "News/DEV_ANNOUNCEMENTS"),
        ("VIP Info", "News/VIP_INFO"), ("Misc", "News/MISCELLANEOUS"), ("How to Play", "News/HOW_TO_PLAY"),
    ];

    public static string NameOf(ArticleFilterType type) => all[(int)type].Name;
    public static string TermOf(ArticleFilterType type) => all[(int)type].Term;

    /// <summary>What people read for a name of the server's; the name itself when it is unknown.</summary>
    public static string TitleOf(string? name) => all.FirstOrDefault(type => type.Name == name).Term is { } term ? I2Loc.Get(term) : name ?? "";
}
