using System.Globalization;
using Velkor.Backend.Economy;
using Velkor.Backend.Queries;
using Velkor.Backend.Requests;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Games;

/// <summary>Games as clients find them: those that they name, or today's.</summary>
internal static class GameRecords
{
    static readonly Fields<Game> fields = new Fields<Game>()
        .Add("id", static game => game.Id)
        .Add("start_time", static game => game.Start)
        .Add("external_game_key", static game => game.Id);

    public static object Find(Call call) => new
    {
        Games = Wanted(call, "id").Select(game => new
        {
            game.Id,
            StartTime = game.Start,
            Status = game.StatusAt(call.Now),
            AwayName = game.Away.Name,
            AwayExternalTeamKey = game.Away.Initials,
            HomeName = game.Home.Name,
            HomeExternalTeamKey = game.Home.Initials,
            ExternalGameKey = game.Id,
        }),
    };

    public static object FindScores(Call call) => new
    {
        GameStats = Wanted(call, "external_game_key").Where(game => game.Start <= call.Now).Select(game => (Game: game, Day: DayOf(call.App, GameTime.DayOf(game.Start)))).Select(entry => new
        {
            ExternalGameKey = entry.Game.Id,
            HomeScore = entry.Day.GoalsOf(entry.Game.Home, call.Now),
            AwayScore = entry.Day.GoalsOf(entry.Game.Away, call.Now),
            Status = entry.Game.StatusAt(call.Now),
        }),
    };

    static IReadOnlyList<Game> Wanted(Call call, string name)
    {
        if (Sport.Of(call.App) is null) return [];
        var days = Query.Wanted(call.Body, name) is { } ids ? ids.Select(DayNamedBy).OfType<int>().Distinct().Take(MostDays) : [GameTime.DayOf(call.Now)];
        return Query.Run(call.Body, days.SelectMany(day => GamesOn(call, day)), fields).Items;
    }

    /// <summary>More evenings than any contest has.</summary>
    const int MostDays = 14;

    // What is still to come needs not be played to be known.
    static IEnumerable<Game> GamesOn(Call call, int day) => day > GameTime.DayOf(call.Now) ? Game.Of(WorldCatalogue.Of(call.App), day) : DayOf(call.App, day).Games;

    static GameDay DayOf(string app, int day) => GameDay.Of(WorldCatalogue.Of(app), Sport.Of(app)!, day);

    static int? DayNamedBy(string id) => id.Split('-') is [_, var day, _] && int.TryParse(day, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number < 1_000_000 ? number : null;
}
