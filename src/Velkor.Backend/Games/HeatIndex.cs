using Velkor.Backend.Queries;
using Velkor.Backend.Requests;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Games;

/// <summary>The board of the players who are in form, and the tiers into which it falls.</summary>
internal static class HeatIndex
{
    public const string BoardType = "contest_player";

    const string Subtype = "heat_index", Source = "overall";

    static readonly DateTimeOffset firstSeason = new(2023, 3, 1, 0, 0, 0, TimeSpan.Zero);

    static readonly Fields<Entry> fields = new Fields<Entry>()
        .Add("app", static entry => entry.App).Add("type", static _ => BoardType).Add("subtype", static _ => Subtype).Add("source", static _ => Source)
        .Add("heat_index_tier", static entry => entry.Player.Heat.Id);

    public static object TiersFor(Call call) => new
    {
        ContestHeatIndexTiers = Sport.Of(call.App) is null ? [] : HeatTier.All.Index().Select(tier => new
        {
            tier.Item.Id,
            call.App,
            DisplayName = tier.Item.NameIn(call.Language),
            LowerBound = tier.Item.From,
            UpperBound = tier.Index + 1 < HeatTier.All.Length ? HeatTier.All[tier.Index + 1].From : 1,
            HeatMultiplier = tier.Item.Multiplier,
            Color = tier.Item.Colour,
            Icon = tier.Item.Id,
            SortOrder = tier.Index + 1,
            IsActive = true,
            CreatedAt = firstSeason,
        }),
    };

    public static object BoardFor(Call call)
    {
        var players = Sport.Of(call.App) is { } sport ? Standings.Of(WorldCatalogue.Of(call.App), sport, call.Now).ByHeat : [];
        var page = Query.Run(call.Body, players.Select((player, place) => new Entry(call.App, place + 1, player)), fields);
        var morning = new DateTimeOffset(call.Now.UtcDateTime.Date, TimeSpan.Zero);
        return new
        {
            Leaderboard = new
            {
                Page = call.Body.NumberOrNone("page") ?? 1,
                TotalCount = page.Total,
                Entries = page.Items.Select(entry => new
                {
                    Id = $"heat-{entry.Player.Person.Id}",
                    call.App,
                    Type = BoardType,
                    Subtype,
                    Source,
                    // rounded down, so that nobody seems to stand in the next tier
                    Score = Math.Floor(entry.Player.Share * 100 + 1e-9),
                    entry.Rank,
                    RankOrder = entry.Rank,
                    CreatedAt = morning,
                    ModifiedAt = morning,
                    Meta = new
                    {
                        HeatIndexTier = entry.Player.Heat.Id,
                        ContestPlayer = new
                        {
                            entry.Player.Person.Id,
                            FullName = entry.Player.Person.Name,
                            Position = entry.Player.Person.Position.Name,
                            PrimaryPosition = entry.Player.Person.Position.Abbreviation,
                            TeamId = entry.Player.Person.Club.Initials,
                        },
                    },
                }),
            },
        };
    }

    sealed record Entry(string App, int Rank, Standing Player);
}
