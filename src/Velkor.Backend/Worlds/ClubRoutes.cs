using System.Globalization;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Worlds;

/// <summary>Tells one of the older services' clients about a club. It is the same for everybody, so nobody need be signed in.</summary>
internal sealed class ClubRoutes : IFeature
{
    public string Name => "clubs";

    public IReadOnlyList<string> Migrations => [];

    public void AddRoutes(RouteTable routes) => routes.Read(ServiceAddress.Gateway + "cards/team", WriteClub, open: true);

    private static void WriteClub(Call call, Store _)
    {
        var id = call.Body.Text("team_id");
        var club = WorldCatalogue.Of(call.App).Clubs.FirstOrDefault(club => club.Id == id)
            ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such team");
        call.Data.WriteStartObject();
        call.Data.WriteString("id", club.Id);
        call.Data.WriteString("name", club.Name);
        call.Data.WriteString("location", club.Location);
        call.Data.WriteString("nickname", club.Nickname);
        call.Data.WriteString("alias", club.Initials);
        call.Data.WriteString("league", club.League.ShortName);
        call.Data.WriteString("image", club.Image);
        call.Data.WriteString("hex_color", string.Create(CultureInfo.InvariantCulture, $"#{club.Primary:X6}"));
        call.Data.WriteStartObject("rgb_color");
        call.Data.WriteNumber("r", (club.Primary >> 16) & 0xFF);
        call.Data.WriteNumber("g", (club.Primary >> 8) & 0xFF);
        call.Data.WriteNumber("b", club.Primary & 0xFF);
        call.Data.WriteEndObject();
        call.Data.WriteEndObject();
    }
}
