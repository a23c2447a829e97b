using System.Globalization;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Collection;

/// <summary>What the cards of an edition refer to by their ids.</summary>
internal static class BinderContext
{
    public static object Of(World world) => new
    {
        Affiliations = world.Clubs.Select(static club => new
        {
            club.Id,
            club.Name,
            Alias = club.Nickname,
            Color = club.Primary,
            club.Location,
            LeagueId = club.League.Id,
            club.Image,
            ShowAffiliationInCdv = true,
            ExternalKey = club.Initials,
        }),
        Designations = world.Positions.Select(position => new
        {
            position.Id,
            position.Name,
            Abbr = position.Abbreviation,
            PrimaryImage = position.Image,
            position.SecondaryImage,
            CanBeFav = true,
            SortKey = position.Order,
            App = world.Edition,
        }),
        Parallels = world.Parallels.Select(static parallel => new
        {
            parallel.Id,
            parallel.Name,
            Abbr = parallel.Abbreviation,
            Tag = parallel.Name,
            Color = parallel.Colour,
            CollectionValueBonus = parallel.Bonus,
            parallel.TradeValue,
            AnimationEnabled = parallel.PrintRun > 0,
            SortKey = parallel.Order,
        }),
        Leagues = world.Leagues.Select(league => new
        {
            league.Id,
            league.Name,
            league.ShortName,
            league.Nickname,
            Key = league.ShortName,
            Status = "active",
            Image = league.ShortName,
            SortKey = league.Order,
            App = world.Edition,
        }),
        Templates = Front.All.Select(static front => new { Id = IdOf(front), front.Name, front.Description, front.Key, Back = false }),
        // All cards are built alike as a whole; their faces differ.
        UiTemplates = new[] { new { Id = "0", Template = "0" } },
        MeshTemplates = new[] { new { Id = "0", Template = "0" } },
        VfxDefinitions = Effect.All.Select(static effect => new
        {
            effect.Id,
            effect.Template,
            VfxColor = new { Primary = effect.Colour },
            ImageSampler = effect.Sampler is null ? null : new { Primary = effect.Sampler },
            effect.Intensity,
            effect.Options,
        }),
    };

    public static string? IdOf(Front? front) => front is null ? null : string.Create(CultureInfo.InvariantCulture, $"front-{front.Key}");
}
