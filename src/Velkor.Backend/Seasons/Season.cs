using Velkor.Backend.Economy;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Seasons;

/// <param name="Xp">What it takes after the level before.</param>
/// <param name="Pass">What those with a pass get besides.</param>
internal sealed record SeasonLevel(int Xp, Reward Free, Reward Pass);

/// <summary>Four weeks in which experience brings levels. Their rewards can be fetched for one week more.</summary>
internal readonly record struct Season(int Number)
{
    const int Weeks = 4;
    public const int PassGems = 400;

    /// <summary>The pass as the payment service knows it, and its price there.</summary>
    public const string PassCode = "season.pass";
    public const int PassCents = 599;

    /// <summary>What it takes to reach the last level once more, over and over.</summary>
    public const int BonusXp = 550;

    /// <summary>As their texts are called. Thirteen are a year, so each comes at its time; the first begins in October.</summary>
    static readonly string[] names =
    [
        "falling-leaves", "first-frost", "lantern-weeks", "deep-snow", "snowmelt", "green-shoots", "umbrella-weeks", "open-windows", "long-evenings", "high-summer", "warm-stones",
        "last-swim", "harvest-moon",
    ];

    public static Reward Bonus { get; } = new("1 standard");

    public static IReadOnlyList<SeasonLevel> Levels { get; } =
    [
        new(200, new("200 coins"), new("1 standard")),
        new(200, new("2 tickets"), new("300 coins")),
        new(200, new("200 coins"), new("1 standard")),
        new(200, new("10 gems"), new("20 gems")),
        new(200, new("1 standard"), new("1 premium")),
        new(350, new("300 coins"), new("500 coins")),
        new(350, new("1 tide"), new("1 standard")),
        new(350, new("15 gems"), new("30 gems")),
        new(350, new("1 standard"), new("1 ember")),
        new(350, new("1 premium"), new("1 premium, 1 title")),
        new(450, new("400 coins"), new("600 coins")),
        new(450, new("15 gems"), new("1 standard")),
        new(450, new("1 standard"), new("40 gems")),
        new(450, new("1 ember"), new("1 sterling")),
        new(450, new("20 gems, 1 title"), new("1 premium")),
        new(550, new("500 coins"), new("800 coins")),
        new(550, new("1 standard"), new("1 standard")),
        new(550, new("25 gems"), new("50 gems")),
        new(550, new("1 sterling"), new("1 prism")),
        new(550, new("1 grand, 1 avatar"), new("1 grand, 1 avatar")),
    ];

    public string Id => $"season-{Number}";
    string Name => names[Number % names.Length];
    public Week FirstWeek => new(Number * Weeks);
    public DateTimeOffset Begins => FirstWeek.Begins;
    public DateTimeOffset Ends => Begins.AddDays(7 * Weeks);
    public DateTimeOffset ClaimBy => Ends.AddDays(7);

    public string TitleIn(string language) => Texts.Of("Seasons", language)[$"{Name}/title"];

    /// <summary>What it is like, and how seasons go.</summary>
    public string TextIn(string language)
    {
        var texts = Texts.Of("Seasons", language);
        return string.Join("\n\n", texts[$"{Name}/text"], texts["about/1"], texts["about/2"], texts["about/3"]);
    }

    public static Season At(DateTimeOffset now) => new(Week.Of(now).Number / Weeks);

    /// <summary>The experience at which so many levels are reached, counted from the season's start.</summary>
    public static int NeededFor(int levels) => Levels.Take(levels).Sum(static level => level.Xp);
}
