using System.Text.Json;
using Velkor.Backend.Requests;

namespace Velkor.Backend.CuratedCollections;

/// <summary>Which collections somebody wants to see, in which order, and which page of them.</summary>
/// <param name="Owners">Whose, as JSON; none for everybody's.</param>
/// <param name="Except">Whose not.</param>
internal sealed record CuratedCollectionView(string? Owners, string? Except, bool OnlyFeatured, bool OnlyLiked, string Search, string Order, int Start, int Size)
{
    const int UsualPage = 60, LargestPage = 200;

    // Only texts from here become part of a statement.
    static readonly IReadOnlyDictionary<string, string> orders = new Dictionary<string, string>
    {
        ["created_at"] = "s.created_at", ["modified_at"] = "s.modified_at", ["name"] = "title COLLATE alphabet", ["num_likers"] = "s.likes",
    };

    public static CuratedCollectionView Of(Body body)
    {
        var ((start, size), filters) = (body.Page(UsualPage, LargestPage), body.Part("filter_fields"));
        var (owners, except) = OwnersIn(filters);
        return new(owners, except, filters.Member("featured") is not null, filters.Member("num_likers") is not null, body.TextOrNone("search") ?? "", OrderIn(body),
            start, size);
    }

    static (string? Owners, string? Except) OwnersIn(Body filters) => filters.Member("owner_profile_id")?.ValueKind switch
    {
        null => default,
        JsonValueKind.Array => (JsonSerializer.Serialize(filters.TextsOrNone("owner_profile_id")), null),
        JsonValueKind.Object => (null, filters.Part("owner_profile_id").Text("ne")),
        _ => (JsonSerializer.Serialize(new[] { filters.Text("owner_profile_id") }), null),
    };

    static string OrderIn(Body body)
    {
        if (body.SortOrNone() is not { } sort) return orders["created_at"];
        return orders.GetValueOrDefault(sort.Field) is { } order ? order + (sort.Ascends ? "" : " DESC") : throw Refusal.WrongField("sorts");
    }
}
