using System.Globalization;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Worlds;

/// <summary>Tells one of the older services' clients about a club. It is the same for everybody, so nobody need be signed in.</summary>
internal sealed class ClubsBackend : IFeature
{
    public string Name => "clubs";

    public IReadOnlyList<string> Migrations => [];

    public void AddRoutes(RouteTable routes) => routes.Read(ServiceAddress.Gateway + "cards/team", FindClub, open: true);

    static object FindClub(Call call, Store _)
    {
        var id = call.Body.Text("team_id");
        var club = WorldCatalogue.Of(call.App).Clubs.FirstOrDefault(club => club.Id == id)
            ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such team");
        return new
        {
            club.Id,
            club.Name,
            club.Location,
            club.Nickname,
            Alias = club.Initials,
            League = club.League.ShortName,
            club.Image,
            HexColor = string.Create(CultureInfo.InvariantCulture, $"#{club.Primary:X6}"),
            RgbColor = new { R = (club.Primary >> 16) & 0xFF, G = (club.Primary >> 8) & 0xFF, B = club.Primary & 0xFF },
        };
    }
}
