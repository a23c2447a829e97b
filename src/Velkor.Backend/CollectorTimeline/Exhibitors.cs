using Velkor.Backend.Accounts;
using Velkor.Backend.Collection;
using Velkor.Backend.Collectors;
using Velkor.Backend.Feeds;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.CollectorTimeline;

/// <summary>Collectors who show what they have drawn, what they wish for and what they give away.</summary>
internal static class Exhibitors
{
    public const string Look = "timeline.look";

    /// <summary>Where people have a timeline.</summary>
    const string Edition = "zenquo";

    public static readonly TimeSpan Often = TimeSpan.FromHours(3);

    static readonly TimeSpan memory = TimeSpan.FromDays(3), kept = TimeSpan.FromDays(30);

    /// <summary>All that was shown since they last did.</summary>
    public static void Show(Store store, string app, DateTimeOffset now)
    {
        if (app != Edition) return;
        // a clock that was ahead keeps nobody from it
        var last = store.First("SELECT max(at) FROM timeline_posts WHERE app = ?1 AND places IS NOT NULL AND at <= ?2", static row => row.TimeOrNone(0), app, now) ?? DateTimeOffset.MinValue;
        for (var at = last > now - memory ? last + Often : now - memory; at <= now; at += Often) ShowOne(store, WorldCatalogue.Of(app), at, now);
        store.Run("DELETE FROM timeline_posts WHERE places IS NOT NULL AND at < ?1", now - kept);
    }

    static void ShowOne(Store store, World world, DateTimeOffset at, DateTimeOffset latest)
    {
        var (dice, all) = (new Dice($"shown in {world.Edition} at {at.ToUnixTimeSeconds()}"), Collector.AllIn(world.Edition).ToList());
        var who = dice.Pick(all);
        if (Shelf.Read(store, who) is not { } shelf) return;
        var worn = store.All("SELECT text FROM timeline_posts WHERE places IS NOT NULL AND at > ?1", static row => row.Text(0), at.AddDays(-1)).ToHashSet();
        var album = store.First("SELECT s.id, s.name, (SELECT group_concat(card_id, ' ') FROM showcases_cards WHERE showcase_id = s.id) FROM showcases_own AS s WHERE s.owner = ?1 LIMIT 1",
            static row => (Id: row.Text(0), Name: row.Text(1), Cards: row.Text(2)), who.Profile);
        var (thought, nothing) = (Thought.Of(world, who, shelf, at, ref dice), new Dictionary<string, string>());
        (string? Kind, string Occasion, IReadOnlyDictionary<string, string> Places, IReadOnlyList<Card> Cards) shown = thought.Occasion switch
        {
            _ when album.Id is not null && dice.Chance(0.4) => (TimelinePost.Album, "share-album", new Dictionary<string, string> { ["album"] = album.Name },
                // what cannot be had yet is not seen in the album either
                [.. CardsOf(album.Cards.Split(' ')).Where(static card => card.Set.Availability != Availability.ComingSoon)]),
            "wish" or "last" => (TimelinePost.Wishes, "share-wishes", nothing, CardsOf(Wants.Of(store, who)[Marks.Wish])),
            "offer" or "thought" => (TimelinePost.Trades, "share-trades", nothing, CardsOf(Wants.Of(store, who)[Marks.Trade])),
            "done" => (null, thought.Occasion, thought.Places, thought.Card!.Variant.Cards),
            _ => (null, thought.Occasion, thought.Places, [thought.Card!, .. thought.Card!.Variant.Cards.Where(card => shelf[card] == 1 && card != thought.Card).Take(dice.Next(4))]),
        };
        if (shown.Cards.Count == 0) return;
        var said = Saying.By(who, Profile.Find(store, who.Profile)!.UserName!, shown.Occasion, $"{at}", shown.Places, worn);
        var id = TimelinePost.Write(store, who, shown.Kind, said, shown.Cards, shown.Kind == TimelinePost.Album ? album.Id : null, at);
        for (var likes = 1 + dice.Next(12); likes > 0; likes--)
        {
            var likedAt = at.AddMinutes(dice.Between(2, 170));
            if (likedAt < latest && dice.Pick(all) is var other && other != who) TimelinePost.Like(store, other.Profile, id, likes: true, likedAt);
        }

        IReadOnlyList<Card> CardsOf(IEnumerable<string> ids) => [.. ids.Select(world.FindCard).OfType<Card>()];
    }

    /// <summary>A person shows something. Some collectors will see it within minutes.</summary>
    public static void Expect(Store store, string app, long post, DateTimeOffset now)
    {
        var dice = new Dice($"those who see {post} in {app}");
        var all = Collector.AllIn(app).ToList();
        for (var likes = 1 + dice.Next(3); likes > 0; likes--) store.Later(Look, now.AddMinutes(dice.Between(1, 40)), $"{post} {dice.Pick(all).Profile}");
    }

    /// <summary>A collector looks at a post, which may have been taken back by then.</summary>
    public static void LookAt(Store store, string subject, DateTimeOffset now)
    {
        var parts = subject.Split(' ');
        TimelinePost.Like(store, parts[1], long.Parse(parts[0], System.Globalization.CultureInfo.InvariantCulture), likes: true, now);
    }
}
