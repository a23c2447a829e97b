using System.Globalization;
using Velkor.Backend.Games;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Contests;

/// <summary>Contests and what somebody does in them, as clients read them. They are always sent whole: clients read members that they don't name.</summary>
internal static class ContestRecords
{
    public const string SeasonType = "regular";

    const int WeekendNames = 13;

    static readonly IReadOnlyDictionary<string, string> places = new Dictionary<string, string>
    {
        ["VAR"] = "Anchor Yard", ["SEL"] = "Tideflat Park", ["PAR"] = "Trident Quay", ["QUI"] = "Falcon Field", ["COR"] = "Sundial Ground", ["BRA"] = "Moonrake Meadow",
        ["LIN"] = "Keyhole Park", ["TAM"] = "Comet Pier", ["OST"] = "Tower Green", ["SOL"] = "Lighthouse Field", ["MAR"] = "The Bearpit", ["KEL"] = "Starling Park",
        ["GRA"] = "Wolfgate", ["MON"] = "Bullring Hill", ["ASH"] = "Foxhollow", ["HOL"] = "Hammer Works", ["TIE"] = "Cloudline Park", ["ELM"] = "Staghorn Field",
        ["DUN"] = "The Owlery", ["KAS"] = "Crown Terrace", ["FER"] = "Furnace Bowl", ["THO"] = "Oakstand", ["ALT"] = "Storm Plain", ["NOR"] = "Waymark Field",
    };

    /// <summary>Where beings of the night meet, in the order of their realms.</summary>
    static readonly string[] lamps = ["Ferry Lamp", "Mill Lamp", "Orchard Lamp", "Chapel Lamp", "Harbour Lamp", "Toll Lamp"];

    public static string TitleOf(Contest contest, string language) => TextsIn(language)[$"{NameOf(contest)}/title"];

    public static object Of(Store store, Contest contest, string language, DateTimeOffset now)
    {
        var (kind, change) = (contest.Kind, ContestChange.Of(store, contest));
        var prizes = kind.Bands.Select(band => new { LowPlace = band.First, HighPlace = band.Last, Redeemable = contest.Read(band.Reward) }).ToArray();
        return new
        {
            contest.Id,
            DisplayName = TitleOf(contest, language),
            Description = DescribeIn(language, contest, now),
            Status = change.IsCancelled ? ContestStatus.Cancelled : contest.StatusAt(now),
            SeasonType,
            contest.Season,
            MaxSwapCount = kind.Swaps,
            NumParticipants = ContestTable.Count(store, contest, now),
            MaxParticipants = change.Places,
            ContestStart = contest.Start,
            GamesStart = contest.Start,
            ContestEnd = contest.End,
            TopPrize = prizes[0].Redeemable,
            PrizeBuckets = prizes,
            EntryCost = new { Free = kind.Fee == 0, Gems = 0, Coins = kind.Fee },
            GameIds = contest.Days.SelectMany(day => Game.Of(contest.World, day)).Select(static game => game.Id),
            ContestEntrySlots = contest.Plan.Slots.Select(slot => new
            {
                slot.Number,
                MaxFactor = slot.IsStar ? (double?)null : Slot.MostFactor,
                Filters = new
                {
                    Positions = slot.Takes.Select(taken => contest.World.Positions.First(position => position.Abbreviation == taken).Id),
                    Parallels = slot.IsStar ? [] : contest.World.Parallels.Where(static printing => printing.PrintRun == 0).Select(static printing => printing.Id),
                    Tags = contest.Days.Select(CardScores.TagOf),
                },
            }),
            CardInstanceLimit = Participation.MostOfCard,
            MaxBoost = kind.MostBoost,
            EnableFeed = true,
            ScoringRubricId = contest.Sport.Id,
            MilestoneEnabled = contest.Plan.Milestones.Length > 0,
            ContestMilestones = contest.Plan.Milestones.Select((points, place) => new
            {
                Id = Participation.MilestoneId(contest, points),
                Name = TextsIn(language)[$"milestone/{place + 1}"],
                ContestDefinitionId = contest.Id,
                SortKey = place + 1,
                ScoreThreshold = points,
                Redeemable = contest.Read(ContestKind.MilestoneRewards[place]),
            }),
        };
    }

    /// <param name="withEvents">All that has brought points, too: for one contest, not for lists.</param>
    public static object Of(Store store, Entry entry, string language, DateTimeOffset now, bool withEvents)
    {
        var (contest, isOver) = (entry.Contest, entry.IsOver(now));
        var best = Participation.BestOf(entry, now);
        var fetched = Participation.MilestonesOf(store, entry);
        return new
        {
            Id = $"{entry.Id}",
            ProfileId = entry.Profile,
            ContestDefinitionId = contest.Id,
            ContestDefinition = Of(store, contest, language, now),
            Place = isOver ? entry.Place!.Value : entry.IsCancelled || now < contest.Start ? 0 : ContestTable.Of(store, contest, now).First(placing => placing.Profile == entry.Profile).Place,
            Total = Participation.ScoreOf(entry, now),
            Claimed = entry.ClaimedAt is not null,
            Claimable = entry.IsClaimable(now),
            Completed = isOver,
            IsFinal = isOver,
            SwapCount = entry.Swaps,
            Initialized = entry.IsSettled,
            Redeemable = isOver && contest.PrizeOf(entry.Place!.Value) is { } prize ? contest.Read(prize) : null,
            NumEntrySlots = contest.Plan.Slots.Length,
            CurrentLineup = new { Lineup = LineupOf(entry) },
            ContestMilestoneInstance = contest.Plan.Milestones.Length == 0 ? null : new
            {
                Id = $"milestones-{entry.Id}",
                ContestInstanceId = $"{entry.Id}",
                AccruedValue = (int)Math.Floor(best),
                ClaimableCount = Participation.CountReached(entry, fetched, best),
                ClaimHistory = fetched.ToDictionary(place => Participation.MilestoneId(contest, contest.Plan.Milestones[place]), place => new { Redeemable = contest.Read(ContestKind.MilestoneRewards[place]) }),
            },
            ContestInstanceScores = withEvents ? EventsOf(entry, now) : [],
        };
    }

    // By the people on the cards: two cards of one person belong together.
    static Dictionary<string, object> LineupOf(Entry entry) => entry.Cards.Index().Where(static slot => slot.Item is not null)
        .Select(slot => (Number: slot.Index + 1, Card: entry.Contest.World.FindCard(slot.Item!)!)).GroupBy(static slot => slot.Card.Person)
        .ToDictionary(static person => person.Key.Id, static object (person) => new
        {
            person.Key.Name,
            Position = person.Key.Position.Id,
            DefinitionIds = person.GroupBy(static slot => slot.Card.Id, static slot => slot.Number).ToDictionary(static card => card.Key, static card => card.ToArray()),
        });

    // The newest comes first: it is the one that people see.
    static object[] EventsOf(Entry entry, DateTimeOffset now) =>
    [
        .. Participation.EventsOf(entry, now)
            .OrderByDescending(static scored => scored.Happened.At)
            .Select(static scored => new
            {
                EventTime = scored.Happened.At,
                BasePoints = scored.Happened.Play.Points,
                TotalPoints = Math.Round(scored.Happened.Play.Points * scored.Turn.Factor, 2),
                PlayerName = scored.Turn.Person.Name,
                PlayerKey = scored.Turn.Person.Id,
                PlayerType = scored.Turn.Person.Position.Group,
                Type = scored.Happened.Play.Key,
            }),
    ];

    static string DescribeIn(string language, Contest contest, DateTimeOffset now)
    {
        var texts = TextsIn(language);
        var rules = texts[$"{NameOf(contest)}/rules"];
        var game = string.Format(CultureInfo.InvariantCulture, texts["game-of-the-evening"], GameOfTheEvening(contest, now));
        // each weekend has a name of its own
        var name = contest.Kind.Key == "nine" ? texts[$"weekend/{((contest.Number % WeekendNames) + WeekendNames) % WeekendNames + 1}"] + ". " : "";
        return $"{name}{rules}\n\n{game} {texts["each-evening"]}";
    }

    /// <summary>That of the two clubs whose people are in the best form, and where it is: of the next evening that hasn't begun, or else the last.</summary>
    static object[] GameOfTheEvening(Contest contest, DateTimeOffset now)
    {
        var begun = contest.DaysUntil(now).Count();
        var form = Games.Standings.Of(contest.World, contest.Sport, now < contest.End ? now : contest.End);
        var heat = contest.World.People.ToLookup(static person => person.Club.Id, person => form.Of(person)?.Heat.Multiplier ?? 1);
        var game = Game.Of(contest.World, contest.Days[Math.Min(begun, contest.Days.Count - 1)]).MaxBy(game => heat[game.Home.Id].Concat(heat[game.Away.Id]).Average())!;
        return [game.Away.Name, game.Home.Name, IsBall(contest) ? places[game.Home.Initials] : lamps[contest.World.Clubs.Index().First(club => club.Item == game.Home).Index % lamps.Length]];
    }

    static string NameOf(Contest contest) => IsBall(contest) ? contest.Kind.Name : contest.Kind.NameAtNight;

    static bool IsBall(Contest contest) => contest.Plan == contest.Kind.Ball;

    static IReadOnlyDictionary<string, string> TextsIn(string language) => Texts.Of("Contests", language);
}
