using Velkor.Backend.Economy;

namespace Velkor.Backend.Articles;

/// <summary>A piece of an article: a paragraph, or what its words name.</summary>
/// <param name="Key">Of its words among the texts.</param>
/// <param name="Kind">"text", "cards", "film", "link" or "gift".</param>
/// <param name="Content">The cards, the film's card, the link or the reward.</param>
internal sealed record Widget(string Id, string Key, string Kind, string Content)
{
    public Reward? Gift => Kind == "gift" ? new Reward(Content) : null;

    /// <summary>What clients call it, and what they need to show it.</summary>
    public (string Type, object Data) Describe(Article article, string text, Bundle? gift) => Kind switch
    {
        "cards" => ("collectible", new { Title = text, Collectibles = Content.Split(' ') }),
        "film" => ("video", new { Title = text, Url = $"{Content}_sd.mp4", Looped = false }),
        "link" => ("link", new { Text = text, Url = Content }),
        "gift" => ("claimable_widget", new { Title = text, ExpiresAt = article.GiftUntil, Redeemable = gift }),
        _ => ("text", new { Text = text }),
    };
}
