using Velkor.Backend.Requests;

namespace Velkor.Backend.Feeds;

/// <summary>Which posts somebody wants to see, in which order, and which page of them.</summary>
internal sealed record FeedView(int Start, int Size, string Order, bool OnlyOwn, bool OnlyFollowed, bool OnlyTeam)
{
    const int UsualPage = 150, LargestPage = 500;

    public static FeedView Of(Body body)
    {
        var (page, size, filters) = (body.NumberOrNone("page") ?? 1, body.NumberOrNone("page_count") ?? UsualPage, body.Part("filter_fields"));
        if (page < 1) throw Refusal.WrongField("page");
        if (size is < 1 or > LargestPage) throw Refusal.WrongField("page_count");
        return new((int)Math.Min((page - 1L) * size, int.MaxValue), size, OrderIn(body), filters.FlagOrNone("my_posts_only") == true, filters.FlagOrNone("following") == true, filters.FlagOrNone("admins") == true);
    }

    // Only texts from here become part of a statement.
    static string OrderIn(Body body)
    {
        if (body.Member("sorts") is not { ValueKind: System.Text.Json.JsonValueKind.Array } sorts || sorts.GetArrayLength() == 0) return "p.at DESC, p.id DESC";
        var first = sorts[0];
        if (first.ValueKind != System.Text.Json.JsonValueKind.Object) throw Refusal.WrongField("sorts");
        if (first.TryGetProperty("likers_count", out _)) return "p.likes DESC, p.at DESC, p.id DESC";
        return first.TryGetProperty("created_at", out var ascends) && ascends.ValueKind == System.Text.Json.JsonValueKind.True ? "p.at, p.id" : "p.at DESC, p.id DESC";
    }
}
