using Velkor.Backend.Requests;

namespace Velkor.Backend.CollectorTimeline;

/// <summary>Which posts somebody wants to see, in which order, and which page of them.</summary>
/// <param name="Author">Whose; none for everybody's.</param>
internal sealed record TimelineView(string? Author, string Search, string Order, int Start, int Size)
{
    const int UsualPage = 30, LargestPage = 200;

    public static TimelineView Of(Call call)
    {
        var ((start, size), filters) = (call.Body.Page(UsualPage, LargestPage, smallest: 0), call.Body.Part("filter_fields"));
        var author = filters.FlagOrNone("personal") == true ? call.Profile : filters.TextOrNone("profile_id");
        return new(author, call.Body.TextOrNone("search")?.Trim() ?? "", OrderIn(call.Body), start, size);
    }

    // Only texts from here become part of a statement.
    static string OrderIn(Body body) => body.SortOrNone() switch
    {
        null or ("created_at", true) => "p.at, p.id",
        ("created_at", false) => "p.at DESC, p.id DESC",
        ("num_likers", true) => "p.likes, p.at DESC, p.id DESC",
        ("num_likers", false) => "p.likes DESC, p.at DESC, p.id DESC",
        _ => throw Refusal.WrongField("sorts"),
    };
}
