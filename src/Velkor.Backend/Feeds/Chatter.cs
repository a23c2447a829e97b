using Velkor.Backend.Accounts;
using Velkor.Backend.Articles;
using Velkor.Backend.Campaigns;
using Velkor.Backend.Collectors;
using Velkor.Backend.Contests;
using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Feeds;

/// <summary>What collectors say, and only what is true when they say it.</summary>
internal sealed class Chatter
{
    public const string Answer = "feeds.answer";

    public static readonly TimeSpan Often = TimeSpan.FromHours(3);

    /// <summary>What was said while nobody was there goes back no further.</summary>
    static readonly TimeSpan memory = TimeSpan.FromDays(3);

    static readonly TimeSpan evening = TimeSpan.FromHours(12), kept = TimeSpan.FromDays(30);

    readonly Store store;
    readonly World world;
    readonly DateTimeOffset now;
    readonly Dictionary<string, Profile> profiles;
    readonly HashSet<string> worn;

    /// <param name="now">When they speak: not before, and soon after.</param>
    Chatter(Store store, World world, DateTimeOffset now)
    {
        (this.store, this.world, this.now) = (store, world, now);
        profiles = Profile.Among(store, Collector.AllIn(world.Edition).Select(static collector => collector.Profile)).ToDictionary(static profile => profile.Id);
        worn = [.. store.All("SELECT text FROM feeds_posts WHERE places IS NOT NULL AND at > ?1", static row => row.Text(0), now - evening)];
    }

    /// <summary>All that was said since they last spoke.</summary>
    public static void Talk(Store store, string app, DateTimeOffset now)
    {
        var feed = Feed.About(app);
        // a clock that was ahead silences nobody
        var last = store.First("SELECT max(at) FROM feeds_posts WHERE feed = ?1 AND root_id IS NULL AND places IS NOT NULL AND at <= ?2", static row => row.TimeOrNone(0), feed.Key, now)
            ?? DateTimeOffset.MinValue;
        for (var at = last > now - memory ? last + Often : now - memory; at <= now; at += Often) new Chatter(store, WorldCatalogue.Of(app), at).SayAll(now);
        store.Run(
            """
            DELETE FROM feeds_posts WHERE root_id IS NULL AND places IS NOT NULL AND at < ?1 AND NOT EXISTS (SELECT 1 FROM feeds_threads WHERE root_id = feeds_posts.id)
            """, now - kept);
    }

    void SayAll(DateTimeOffset latest)
    {
        var dice = new Dice($"talk in {world.Edition} at {now.ToUnixTimeSeconds()}");
        var awake = Collector.AllIn(world.Edition).Where(collector => collector.IsOnline(now)).ToList();
        if (awake.Count < 5) awake = [.. Collector.AllIn(world.Edition)];
        var speaker = dice.Pick(awake);
        if (Shelf.Read(store, speaker) is not { } shelf) return;
        var (occasion, places, _) = Thought.Of(world, speaker, shelf, now, ref dice);
        var thread = Post.Write(store, speaker, Feed.About(world.Edition), root: null, Say(speaker, occasion, $"{now}", places), now);
        var at = now;
        for (var answers = dice.Next(3); answers > 0; answers--)
        {
            at = Later(at, latest, ref dice);
            var other = dice.Pick(awake);
            if (other != speaker) Post.Write(store, other, Feed.About(world.Edition), thread, Say(other, AnswerOn(occasion), $"{thread}", places), at);
        }
        for (var likes = 1 + dice.Next(6); likes > 0; likes--) Post.Like(store, dice.Pick(awake).Profile, thread, likes: true, Later(now, latest, ref dice));
        SayBelowArticles(awake, ref dice);
        SayBelowContests(ref dice);
        if (dice.Chance(0.3)) SayBelow(new Feed(world.Edition, Feed.Campaign, Campaign.At(now).Id), dice.Pick(awake), "campaign");
        SayAfterContests(ref dice);
    }

    static DateTimeOffset Later(DateTimeOffset at, DateTimeOffset latest, ref Dice dice)
    {
        var later = at.AddMinutes(dice.Between(2, 50));
        return later < latest ? later : latest;
    }

    Saying Say(Collector who, string occasion, string about, IReadOnlyDictionary<string, string> places)
    {
        var said = Saying.By(who, NameOf(who), occasion, about, places, worn);
        worn.Add(said.Key);
        return said;
    }

    string NameOf(Collector collector) => profiles[collector.Profile].UserName!;

    void SayBelow(Feed feed, Collector who, string occasion, params (string Place, string Name)[] places) =>
        Post.Write(store, who, feed, root: null, Say(who, occasion, $"{feed.Id} at {now}", places.ToDictionary(static place => place.Place, static place => place.Name)), now);

    static string AnswerOn(string occasion) => occasion switch
    {
        "drawn" or "rare" or "player" or "creature" => "reply-drawn",
        "offer" => "reply-offer",
        "wish" or "last" => "reply-wish",
        "done" => "reply-done",
        _ => "reply",
    };

    /// <summary>Two have read an article before it appears to all; others follow.</summary>
    void SayBelowArticles(List<Collector> awake, ref Dice dice)
    {
        var newest = Article.In(world, GameTime.FirstDayOf(store, world.Edition, now), now).OrderByDescending(static article => article.PublishAt).Take(3).ToList();
        foreach (var article in newest)
        {
            var feed = new Feed(world.Edition, Feed.Article, article.Id);
            if (!store.Any("SELECT 1 FROM feeds_posts WHERE feed = ?1", feed.Key)) SayFirst(article, feed, ref dice);
        }
        if (newest.Count > 0 && dice.Chance(0.4)) SayBelow(new Feed(world.Edition, Feed.Article, dice.Pick(newest).Id), dice.Pick(awake), "article");
    }

    void SayFirst(Article article, Feed feed, ref Dice dice)
    {
        var start = $"{article.Key}/said/";
        foreach (var key in Texts.Of("Articles", Languages.English).Keys.Where(key => key.StartsWith(start, StringComparison.Ordinal)))
        {
            var fitting = Collector.AllIn(world.Edition).Where(collector => Saying.VoiceOf(collector, NameOf(collector)) == key[start.Length..]).ToList();
            if (fitting.Count > 0) Post.Write(store, dice.Pick(fitting), feed, root: null, new Saying(key, article.Places), now);
        }
    }

    void SayBelowContests(ref Dice dice)
    {
        var open = Contest.OpenIn(world, now).ToList();
        if (open.Count == 0 || !dice.Chance(0.5)) return;
        var contest = dice.Pick(open);
        var rivals = ContestTable.Of(store, contest, now).Select(static placing => Collector.Find(placing.Profile)).OfType<Collector>().ToList();
        if (rivals.Count > 0) SayBelow(new Feed(world.Edition, Feed.Contest, contest.Id), dice.Pick(rivals), now < contest.Start ? "contest-before" : "contest-running");
    }

    /// <summary>One of those who have played says how it went.</summary>
    void SayAfterContests(ref Dice dice)
    {
        foreach (var contest in Contest.EndedIn(world, now - Often, now))
        {
            var players = ContestTable.Of(store, contest, now).Where(static placing => Collector.Find(placing.Profile) is { Habit: not Habit.Trading }).ToList();
            if (players.Count == 0) continue;
            var (place, profile, _) = dice.Chance(0.3) ? players[0] : dice.Pick(players);
            SayBelow(new Feed(world.Edition, Feed.Contest, contest.Id), Collector.Find(profile)!, place == 1 ? "contest-won" : "contest-over", ("number", $"{place}"));
        }
    }

    /// <summary>A person has said something. One or two collectors will read it within minutes, or when they next come.</summary>
    public static void Expect(Store store, Feed feed, long post, DateTimeOffset now)
    {
        var dice = new Dice($"readers of {post} in {feed.Key}");
        var readers = new HashSet<Collector>();
        var all = Collector.AllIn(feed.App).ToList();
        // whoever is there reads it first
        var there = all.FindAll(collector => collector.IsOnline(now));
        for (var tries = 0; tries < 8; tries++) readers.Add(dice.Pick(there.Count > 0 ? there : all));
        foreach (var (reader, at) in readers.Select(reader => (reader, At: ComesAt(reader, now))).OrderBy(static entry => entry.At).Take(1 + dice.Next(2)))
            store.Later(Answer, at.AddMinutes(dice.Between(1, 7)), $"{post} {reader.Profile}");
    }

    static DateTimeOffset ComesAt(Collector collector, DateTimeOffset now)
    {
        var at = now;
        while (!collector.IsOnline(at) && at < now.AddDays(1)) at = at.AddMinutes(15);
        return at;
    }

    /// <summary>Answers what a person has said, or likes it where enough was said.</summary>
    public static void AnswerTo(Store store, string subject, DateTimeOffset now)
    {
        var (id, reader) = (long.Parse(subject.Split(' ')[0], System.Globalization.CultureInfo.InvariantCulture), Collector.Find(subject.Split(' ')[1])!);
        // the post may have been taken back
        if (Post.Find(store, reader.Profile, id) is not { } post || Relations.Exists(store, post.Author, Relations.Ignored, reader.Profile)) return;
        Post.Like(store, reader.Profile, id, likes: true, now);
        var feed = Feed.Read(post.Feed);
        var chatter = new Chatter(store, WorldCatalogue.Of(feed.App), now);
        if (post.Root is not { } root) Post.Write(store, reader, feed, id, chatter.Say(reader, "reply", $"{id}", new Dictionary<string, string>()), now);
        else if (Collector.Find(Post.Find(store, reader.Profile, root)!.Author) is { } host && !store.Any("SELECT 1 FROM feeds_posts WHERE root_id = ?1 AND author = ?2", root, host.Profile))
            Post.Write(store, host, feed, root, chatter.Say(host, "thread-thanks", $"{id}", new Dictionary<string, string>()), now);
    }
}
