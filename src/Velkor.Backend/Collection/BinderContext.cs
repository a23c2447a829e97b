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
        Templates = Array.Empty<object>(),
        UiTemplates = Array.Empty<object>(),
        MeshTemplates = Array.Empty<object>(),
        VfxDefinitions = Array.Empty<object>(),
    };
}
