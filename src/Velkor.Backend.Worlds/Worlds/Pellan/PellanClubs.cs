namespace Velkor.Backend.Worlds.Pellan;

internal static class PellanClubs
{
    static readonly League harbour = new("league-harbour", "Harbour League", "HBR", "The Coast", 1);
    static readonly League highland = new("league-highland", "Highland League", "HGL", "The Ridge", 2);

    public static readonly League[] Leagues = [harbour, highland];

    /// <summary>New clubs go to the end.</summary>
    public static readonly Club[] All =
    [
        Harbour("Varnholm", "Anchors", "VAR", Emblem.Anchor, 0x12355B, 0xFF7A1A, 0xF7F3E9),
        Harbour("Sel Marina", "Tides", "SEL", Emblem.Wave, 0x00788A, 0xFFD39A, 0x0B2F3A),
        Harbour("Port Ardent", "Tridents", "PAR", Emblem.Trident, 0x0E2A47, 0x3DDAD7, 0xF25F5C),
        Harbour("Quillon Bay", "Falcons", "QUI", Emblem.Falcon, 0x7A1233, 0xF0C987, 0xFFF6E5),
        Harbour("Isla Corva", "Suns", "COR", Emblem.Sun, 0xE85D04, 0x2D1E5F, 0xFFD166),
        Harbour("Brackwater", "Moonrakers", "BRA", Emblem.Moon, 0x232A5C, 0xF5CB5C, 0xD9D4F5),
        Harbour("Lindhaven", "Keys", "LIN", Emblem.Key, 0x0F5C4A, 0xF4D35E, 0xF6FFF8),
        Harbour("Tamarin Point", "Comets", "TAM", Emblem.Comet, 0x5B2A86, 0xFF9F1C, 0xF3E8FF),
        Harbour("Osterveen", "Towers", "OST", Emblem.Tower, 0xC1121F, 0xFDF0D5, 0x1D1D22),
        Harbour("Cape Solace", "Wings", "SOL", Emblem.Wing, 0x2196D3, 0xFFFFFF, 0x0B2545),
        Harbour("Marrow Sound", "Bears", "MAR", Emblem.Bear, 0x5A3522, 0xF4A259, 0xFFE8C9),
        Harbour("Kelloway", "Stars", "KEL", Emblem.Star, 0x1B4DE4, 0xFF4D6D, 0xFFFFFF),
        Highland("Grauwald", "Wolves", "GRA", Emblem.Wolf, 0x39434F, 0xA8DADC, 0xE63946),
        Highland("Monteverra", "Bulls", "MON", Emblem.Bull, 0x9B111E, 0xF6AE2D, 0x1A1A1A),
        Highland("Ashen Ridge", "Foxes", "ASH", Emblem.Fox, 0xEE5A24, 0x17223B, 0xFFF1D6),
        Highland("Hollenstadt", "Hammers", "HOL", Emblem.Hammer, 0x22262B, 0xF9C80E, 0xE9ECEF),
        Highland("Tierra Alta", "Summits", "TIE", Emblem.Peak, 0x3559A8, 0x9BE8F0, 0xFFFFFF),
        Highland("Elmscar", "Stags", "ELM", Emblem.Stag, 0x1F4D2B, 0xD9B26F, 0xF6F0E0),
        Highland("Dunmorrow", "Owls", "DUN", Emblem.Owl, 0x433878, 0x7FE7C4, 0xF4EFFF),
        Highland("Kasimira", "Crowns", "KAS", Emblem.Crown, 0x86198F, 0xF2C14E, 0xFFF7E6),
        Highland("Ferro Valley", "Flames", "FER", Emblem.Flame, 0xD7263D, 0xFFB238, 0x2A0E12),
        Highland("Thornwick", "Oaks", "THO", Emblem.Leaf, 0x44702C, 0xECF39E, 0x1E3315),
        Highland("Altaplana", "Bolts", "ALT", Emblem.Bolt, 0xF2B705, 0x1C1C22, 0xFFFFFF),
        Highland("Norra Vidda", "Pathfinders", "NOR", Emblem.Compass, 0x0B6E69, 0xFF6B5E, 0xF7FFF7),
    ];

    static Club Harbour(string location, string nickname, string initials, Emblem emblem, uint primary, uint secondary, uint accent) =>
        Create(harbour, location, nickname, initials, emblem, primary, secondary, accent);

    static Club Highland(string location, string nickname, string initials, Emblem emblem, uint primary, uint secondary, uint accent) =>
        Create(highland, location, nickname, initials, emblem, primary, secondary, accent);

    static Club Create(League league, string location, string nickname, string initials, Emblem emblem, uint primary, uint secondary, uint accent) =>
        new($"club-{initials.ToLowerInvariant()}", location, nickname, initials, league, emblem, primary, secondary, accent);
}
