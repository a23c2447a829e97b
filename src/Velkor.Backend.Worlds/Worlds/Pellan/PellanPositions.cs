namespace Velkor.Backend.Worlds.Pellan;

internal static class PellanPositions
{
    const string pitching = "pitcher";
    const string batting = "batter";

    /// <summary>The app groups some of these by their ids ("P" for both kinds of pitcher), so the ids stay as they are.</summary>
    public static readonly Position[] All =
    [
        new("8a1653c4-de6f-48b4-9717-67236642d5fc", "Starting Pitcher", "SP", pitching, 1),
        new("572bde77-5711-4c86-8d18-b5690cbb84e5", "Relief Pitcher", "RP", "reliever", 2),
        new("b0f6a1de-54c3-4b8e-9c27-1d0e6f3a7c01", "Catcher", "C", batting, 3),
        new("b0f6a1de-54c3-4b8e-9c27-1d0e6f3a7c02", "First Base", "1B", batting, 4),
        new("b0f6a1de-54c3-4b8e-9c27-1d0e6f3a7c03", "Second Base", "2B", batting, 5),
        new("b0f6a1de-54c3-4b8e-9c27-1d0e6f3a7c04", "Third Base", "3B", batting, 6),
        new("b0f6a1de-54c3-4b8e-9c27-1d0e6f3a7c05", "Shortstop", "SS", batting, 7),
        new("ddd20cca-473a-4d4a-8182-f13434eb5e4d", "Left Field", "LF", batting, 8),
        new("373634e7-2f1d-4e57-b26f-8b063f263cbf", "Centre Field", "CF", batting, 9),
        new("a1b21f48-0f5b-4188-ba5a-111afb2d5504", "Right Field", "RF", batting, 10),
    ];

    /// <summary>A squad of twenty-five, as places in <see cref="All"/>.</summary>
    public static readonly int[] Squad = [0, 2, 6, 8, 3, 0, 4, 5, 7, 9, 1, 0, 2, 8, 6, 1, 0, 3, 9, 1, 4, 7, 0, 5, 1];
}
