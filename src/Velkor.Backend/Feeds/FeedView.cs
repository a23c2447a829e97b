using Velkor.Backend.Requests;

namespace Velkor.Backend.Feeds;

/// <summary>Which posts somebody wants to see, in which order, and which page of them.</summary>
internal sealed record FeedView(int Start, int Size, string Order, bool OnlyOwn, bool OnlyFollowed, bool OnlyTeam)
{
    const int UsualPage = 150, LargestPage = 500;

    public static FeedView Of(Body body)
    {
        var ((start, size), filters) = (body.Page(UsualPage, LargestPage), body.Part("filter_fields"));
        return new(start, size, OrderIn(body), filters.FlagOrNone("my_posts_only") == true, filters.FlagOrNone("following") == true, filters.FlagOrNone("admins") == true);
    }

    // Only texts from here become part of a statement.
    static string OrderIn(Body body) => body.SortOrNone() switch
    {
        ("likers_count", _) => "p.likes DESC, p.at DESC, p.id DESC",
        ("created_at", true) => "p.at, p.id",
        _ => "p.at DESC, p.id DESC",
    };
}
