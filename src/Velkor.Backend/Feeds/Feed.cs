using Velkor.Backend.Articles;
using Velkor.Backend.Campaigns;
using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Feeds;

/// <summary>Where people of an edition talk: about trades, or below one thing. Whoever owns the thing says whether there is one, so nothing has to make feeds.</summary>
internal sealed record Feed(string App, string Source, string SourceId)
{
    public const string Trading = "trading", Article = "article", Contest = "contest", Campaign = "campaigns";

    /// <summary>How many letters a comment has at most.</summary>
    public const int Longest = 200;

    /// <summary>Between two comments of somebody in feeds of one kind.</summary>
    public static readonly TimeSpan Pause = TimeSpan.FromSeconds(30);

    public string Id => $"{Source}:{SourceId}";

    /// <summary>By which its posts are found.</summary>
    public string Key => $"{KeyOfKind}{SourceId}";

    /// <summary>How the keys of all feeds of this kind begin.</summary>
    public string KeyOfKind => $"{App}/{Source}:";

    public static Feed About(string app) => new(app, Trading, "");

    public static Feed Read(string key) => key.Split('/', 2) is [var app, var id] && id.Split(':', 2) is [var source, var sourceId] ? new(app, source, sourceId) : throw new FormatException($"No feed has the key {key}");

    /// <summary>The feed with this id, if there is what people talk about.</summary>
    public static Feed Find(Call call, Store store, string id)
    {
        if (id.Split(':', 2) is [var source, var sourceId] && new Feed(call.App, source, sourceId) is var feed && feed.Exists(store, call.Now)) return feed;
        throw new Refusal(ErrorCode.FeedNotFound, "Nobody talks about this", id);
    }

    /// <summary>Whether people can still write there. What they have written stays.</summary>
    public void CheckOpen(Store store, DateTimeOffset now)
    {
        if (Source == Article && FindArticle(store, now)?.IsTalkedAbout(now) != true) throw new Refusal(ErrorCode.FeedNotFound, "Nobody talks about this any more", Id);
    }

    bool Exists(Store store, DateTimeOffset now) => Source switch
    {
        Trading => SourceId == "",
        Article => FindArticle(store, now) is not null,
        Contest => Contests.Contest.Find(WorldCatalogue.Of(App), SourceId) is { } contest && now >= contest.Opens,
        Campaign => FindCampaign(now) is not null,
        _ => false,
    };

    Article? FindArticle(Store store, DateTimeOffset now) => Articles.Article.In(WorldCatalogue.Of(App), GameTime.FirstDayOf(store, App, now), now).FirstOrDefault(article => article.Id == SourceId);

    Campaign? FindCampaign(DateTimeOffset now) => Campaigns.Campaign.SeenAt(now).FirstOrDefault(campaign => campaign.Id == SourceId);

    /// <summary>What its posts say about the thing that they belong to. What has gone since has no name any more.</summary>
    public (object? Article, object? Journey) Describe(Call call, Store store) => Source switch
    {
        Article when FindArticle(store, call.Now) is { } article => (new { article.Id, Title = article[call.Language, $"{article.Key}/title"], EnableFeed = article.IsTalkedAbout(call.Now) }, null),
        // nobody can add anything there any more
        Article => (new { Id = SourceId, Title = (string?)null, EnableFeed = false }, null),
        Campaign when FindCampaign(call.Now) is { } campaign => (null, new
        {
            JourneyId = campaign.Id, CampaignId = campaign.Id, Title = campaign.Title(call.App, call.Language), Status = call.Now < campaign.Ends ? "live" : "expired",
        }),
        _ => default,
    };
}
