namespace Velkor.UI;

/// <summary>How a sound is made, and what it is worth.</summary>
/// <param name="Rank">The higher one wins when two would be heard at once.</param>
/// <param name="Volume">Decibels below the loudest.</param>
/// <param name="Takes">How many there are, to take turns.</param>
/// <param name="Steps">How far it can rise.</param>
/// <param name="Growth">Decibels that each step adds.</param>
/// <param name="Echo">Seconds that the room goes on. What is dry and small has a small room.</param>
sealed record Recipe(int Rank, double Volume, Action<Tape> Play, int Takes = 1, int Steps = 1, double Growth = 0, double Echo = 0.2)
{
    // Parts of a struck thing: pitch over the lowest, loudness, seconds until it is gone. In wood the high parts die first, in metal all ring on.
    static readonly Body wood = new(0.00025, [(1, 1, 0.07), (2.42, 0.7, 0.045), (4.1, 0.45, 0.03), (6.3, 0.25, 0.02)]);
    static readonly Body table = new(0.0009, [(1, 0.8, 0.13), (1.87, 1, 0.1), (3.3, 0.8, 0.06), (5.2, 0.6, 0.04)]);
    static readonly Body bar = new(0.0003, [(1, 1, 0.28), (3.93, 0.35, 0.08), (9.2, 0.15, 0.03), (12.4, 0.05, 0.02)]);
    static readonly Body coin = new(0.00008, [(1, 0.7, 0.26), (1.73, 0.8, 0.25), (2.33, 0.8, 0.22), (3.91, 0.45, 0.17)]);
    static readonly Body brass = new(0.0002, [(1, 1, 1.4), (2.0, 0.35, 1), (2.76, 0.35, 0.7), (5.4, 0.2, 0.35)]);
    static readonly Body glass = new(0.0002, [(1, 1, 1.8), (1.0025, 0.35, 1.6), (2, 0.16, 0.9), (4, 0.28, 0.35)]);

    // Rubbed things: pitch when slow and when fast, how narrow that is, grains a second, how uneven, how soft. Few grains crackle, many hiss.
    static readonly Stuff felt = new(400, 1700, 0.6, 48_000, 0.3, 1);
    static readonly Stuff paper = new(500, 1800, 0.6, 6000, 0.8, 0.8);
    static readonly Stuff foil = new(900, 1900, 2, 700, 0.8, 0.8);
    static readonly Stuff wrapper = new(700, 1500, 1, 8000, 0.4, 0.8);
    static readonly Stuff air = new(250, 900, 1, 48_000, 0.2, 1);

    // The chord of each rarity, in steps of the scale: each reaches higher, has more tones and rings longer.
    static readonly IReadOnlyList<int>[] chords =
    [
        [0, 3], [3, 5], [4, 6], [5, 7, 8], [3, 5, 7, 9], [4, 5, 7, 8, 10], [0, 3, 5, 7, 8, 10, 12], [0, 3, 6, 7, 8, 10, 12, 13],
    ];
    // Seconds that a card of each takes to turn.
    static readonly double[] turns = [0.42, 0.46, 0.46, 0.7, 0.9, 1, 1.15, 1.4];

    static readonly IReadOnlyDictionary<Sound, Recipe> all = new Dictionary<Sound, Recipe>
    {
        [Sound.Press] = new(0, -12, static tape =>
        {
            tape.Strike(0, 640 * tape.Vary(0.06), 1, wood, 0.7);
            tape.Strike(0, 210 * tape.Vary(0.1), 0.5 * tape.Vary(0.3), table, 0.5);
            tape.Rub(0, 0.01, 0.5, felt, 0.2);
        }, Takes: 5),
        [Sound.Toggle] = new(0, -11, static tape =>
        {
            tape.Strike(0, 700 * tape.Vary(0.05), 0.5 * tape.Vary(0.3), wood, 0.5);
            tape.Strike(0.03, (tape.Step > 0 ? 980 : 580) * tape.Vary(0.05), 1, wood, 0.8);
        }, Takes: 3, Steps: 2),
        [Sound.Page] = new(1, -12, static tape =>
        {
            tape.Rub(0, 0.34 * tape.Vary(0.1), 1, paper, 0.55);
            tape.Rub(0.02, 0.3, 0.5, air, 0.7, 0.6);
            tape.Strike(0.29, 150, 0.25, table, 0.5);
        }, Takes: 4),
        [Sound.Slide] = new(1, -13, static tape =>
        {
            tape.Rub(0, 0.16 * tape.Vary(0.12), 1, felt, 0.7);
            tape.Rub(0, 0.13, 0.2, paper, 0.8);
        }, Takes: 5),
        [Sound.Flip] = new(2, -10, static tape =>
        {
            tape.Rub(0, 0.08 * tape.Vary(0.1), 0.25, paper, 0.8);
            tape.Rub(0.07, 0.014, 2, felt, 0.08, 1.8);
            tape.Strike(0.071, 260 * tape.Vary(0.05), 0.3, table, 0.4);
        }, Takes: 5),
        [Sound.SetDown] = new(1, -12, static tape =>
        {
            tape.Rub(0, 0.022, 1, felt, 0.15, 0.8);
            tape.Strike(0.001, 190 * tape.Vary(0.04), 0.6, table, 0.45);
        }, Takes: 4),
        [Sound.Creak] = new(1, -16, static tape => tape.Rub(0, 0.1 * tape.Vary(0.3), 1, foil, 0.4), Takes: 6),
        [Sound.Tear] = new(3, -10, static tape => Pull(tape, 0.05, tape.Step / 12.0, tape.Step / 12.0, 0), Takes: 4, Steps: 12),
        [Sound.Rip] = new(3, -8, static tape => Pull(tape, 0.52 - tape.Step / 8.0, tape.Step / 4.0, 1, 200), Takes: 3, Steps: 4),
        [Sound.Breath] = new(4, -7, static tape =>
        {
            tape.Rub(0, 0.8, 1, air, 0.25);
            foreach (var note in chords[tape.Step]) tape.Strike(0.05, Tape.Note(note), 0.25, glass, 0.8, 0.15);
        }, Steps: 8, Echo: 1),
        [Sound.Rise] = new(5, -8, static tape =>
        {
            // as the card turns faster, the strokes follow each other faster, and each is a little louder
            var turn = turns[tape.Step];
            var strokes = 6 + tape.Step;
            for (var i = 0.0; i < strokes; i++)
                tape.Strike(turn * Math.Pow(i / strokes, 0.7), Tape.Note((int)i), 0.15 + 0.85 * i / strokes, glass, 0.35, 0.012);
            tape.Rub(0, turn, 0.5, air, 0.9);
        }, Steps: 8, Echo: 0.6),
        [Sound.Reveal] = new(6, -7, static tape =>
        {
            tape.Chord(0, 1, glass, 0.4 + 0.09 * tape.Step, chords[tape.Step]);
            // foil glitters
            for (var i = 2; i < tape.Step; i++) tape.Strike(0.1 + 0.08 * i, Tape.Note(8 + i * 3 % 8 + i / 2), 0.3, glass, 0.4, 0.002);
        }, Steps: 8, Growth: 1, Echo: 1.2),
        [Sound.New] = new(5, -7, static tape =>
        {
            tape.Strike(0, 128 * tape.Vary(0.03), 1, table, 1.2);
            tape.Thump(0, 0.12, 200, 110, 0.5);
            tape.Rub(0, 0.02, 0.9, felt, 0.1);
        }, Takes: 3),
        [Sound.Coin] = new(4, -10, static tape => tape.Strike(0, Tape.Note(7 + tape.Step / 2) * tape.Vary(0.004), 1, coin, 0.8), Takes: 2, Steps: 10),
        [Sound.LastCoin] = new(5, -6, static tape =>
        {
            tape.Strike(0, Tape.Note(10), 0.8, coin);
            tape.Strike(0.06, Tape.Note(13), 1, brass, 0.7);
            tape.Strike(0.06, Tape.Note(10), 0.4, brass, 0.7);
        }, Echo: 0.7),
        [Sound.Heap] = new(4, -8, static tape =>
        {
            tape.Strike(0, 150, 1, table);
            for (var i = 0; i < 18; i++)
                tape.Strike(0.5 * Math.Pow(i / 18.0, 1.4) * tape.Vary(0.15), 1300 * tape.Vary(0.3), (1 - i / 20.0) * tape.Vary(0.5), coin, 0.5);
        }, Takes: 3, Echo: 0.3),
        [Sound.Slot] = new(4, -9, static tape =>
        {
            tape.Strike(0, Tape.Note(tape.Step), 1, bar, 0.6);
            tape.Strike(0, 900, 0.3, wood, 0.6);
        }, Steps: 14),
        [Sound.Complete] = new(7, -2, static tape => tape.Chord(0, 1, brass, 1, 0, 3, 5, 7, 8, 10), Echo: 1.2),
        [Sound.Trophy] = new(8, 0, static tape =>
        {
            for (var i = 0; i < 2; i++)
            {
                tape.Thump(i * 0.17, 0.4, 190 + 60 * i, 110 + 37 * i, 0.8);
                tape.Strike(i * 0.17, 150, 0.8, table);
            }
            tape.Chord(0.34, 0.8, brass, 1, 3, 5, 7, 8, 12);
        }, Echo: 1.2),
        [Sound.LevelUp] = new(7, -3, static tape =>
        {
            for (var i = 0; i < 3; i++) tape.Strike(i * 0.085, Tape.Note(3 + 2 * i), 0.6 + i * 0.15, bar);
            tape.Chord(0.255, 0.8, glass, 0.6, 5, 8, 10);
        }, Echo: 0.9),
        [Sound.Claim] = new(5, -6, static tape =>
        {
            tape.Rub(0, 0.07, 0.5, paper, 0.6);
            tape.Strike(0.05, Tape.Note(8), 0.8, coin);
            tape.Strike(0.13, Tape.Note(10), 1, coin, 1.6);
        }, Echo: 0.4),
        [Sound.Flick] = new(2, -12, static tape =>
        {
            tape.Rub(0, 0.08 * tape.Vary(0.1), 0.8, paper, 0.8);
            tape.Rub(0.072, 0.012, 1, felt, 0.1, 1.6);
        }, Takes: 4),
        [Sound.Error] = new(5, -8, static tape =>
        {
            tape.Strike(0, Tape.Note(0), 0.8, bar, 0.7, 0.004);
            tape.Strike(0.13, Tape.Note(-1), 1, bar, 0.9, 0.004);
        }, Echo: 0.3),
        [Sound.Till] = new(5, -5, static tape =>
        {
            tape.Strike(0, 700, 0.8, wood);
            tape.Rub(0.02, 0.2, 0.7, felt, 0.6, 0.8, ribs: 90);
            tape.Strike(0.2, 140, 1.2, table, 1.2);
            tape.Strike(0.2, 520, 0.6, wood);
            for (var i = 0; i < 5; i++) tape.Strike(0.205 + i * 0.032 * tape.Vary(0.3), 1500 * tape.Vary(0.25), 0.4, coin, 0.8);
        }, Takes: 2, Echo: 0.3),
        [Sound.Stamp] = new(4, -6, static tape =>
        {
            tape.Strike(0, 115 * tape.Vary(0.03), 1, table);
            tape.Strike(0, 620 * tape.Vary(0.03), 0.35, wood);
            tape.Thump(0, 0.1, 160, 90, 0.5);
            tape.Rub(0, 0.02, 0.5, paper, 0.1);
        }, Takes: 3),
        [Sound.Lamp] = new(3, -13, static tape =>
        {
            tape.Strike(0, 1500, 0.5, wood, 0.5);
            tape.Strike(0.01, Tape.Note(5 + tape.Step), 0.6, glass, 0.25, 0.02);
        }, Steps: 8, Echo: 0.4),
        [Sound.Wheel] = new(2, -12, static tape =>
        {
            tape.Strike(0, 900 * tape.Vary(0.08), 1, wood, 0.6);
            tape.Rub(0, 0.006, 0.5, paper, 0.2);
        }, Takes: 6),
    };

    public static Recipe Of(Sound sound) => all[sound];

    // The further the wrapper is torn, the shorter and higher is what is left of it.
    static void Pull(Tape tape, double seconds, double from, double to, double ribs)
    {
        tape.Rub(0, seconds, 0.5, wrapper, 0.5, Math.Pow(1.6, from), Math.Pow(1.6, to - from), ribs);
        tape.Rub(0, seconds, 1, foil, 0.5, Math.Pow(1.6, from), Math.Pow(1.6, to - from));
    }
}

/// <summary>Something to strike, with four parts. The longer the blow lasts, the softer it is and the fewer high parts it wakes.</summary>
sealed record Body(double Contact, IReadOnlyList<(double Ratio, double Loud, double Ring)> Parts);

/// <summary>Something to rub.</summary>
readonly record struct Stuff(double Slow, double Fast, double Narrow, double Grains, double Uneven, double Soft);
