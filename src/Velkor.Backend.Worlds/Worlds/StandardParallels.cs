namespace Velkor.Backend.Worlds;

/// <summary>The printings that every world uses, so that gold means the same everywhere.</summary>
internal static class StandardParallels
{
    public static readonly CardParallel Base = new("parallel-base", "Base", "BASE", Finish.Paper, 0xE9E4DA, 1, 0, 1);
    public static readonly CardParallel Tide = new("parallel-tide", "Tide", "TIDE", Finish.Tint, 0x1FA2E0, 2, 0, 2);
    public static readonly CardParallel Ember = new("parallel-ember", "Ember", "EMB", Finish.Tint, 0xF2542D, 3, 0, 3);
    public static readonly CardParallel Sterling = new("parallel-sterling", "Sterling", "STER", Finish.Metal, 0xB9C2CC, 5, 250, 4);
    public static readonly CardParallel Prism = new("parallel-prism", "Prism", "PRSM", Finish.Prism, 0xB79CFF, 10, 99, 5);
    public static readonly CardParallel Nocturne = new("parallel-nocturne", "Nocturne", "NOCT", Finish.Ink, 0x17171D, 20, 50, 6);
    public static readonly CardParallel Aurum = new("parallel-aurum", "Aurum", "AUR", Finish.Metal, 0xE0A72E, 40, 25, 7);
    public static readonly CardParallel Solitaire = new("parallel-solitaire", "Solitaire", "SOLO", Finish.Gem, 0xE5487F, 500, 1, 8);

    public static readonly CardParallel[] All = [Base, Tide, Ember, Sterling, Prism, Nocturne, Aurum, Solitaire];
}
