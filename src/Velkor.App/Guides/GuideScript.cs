namespace Velkor.Guides;

/// <summary>What ends a step.</summary>
enum GuideInteractionType
{
    /// <summary>What the lit button brings has been celebrated.</summary>
    PURCHASE,
    /// <summary>The same, with an award that may come a little later.</summary>
    AWARD,
    /// <summary>The place is there that the lit button leads to.</summary>
    NAV,
    /// <summary>The note was put away.</summary>
    TIP,
}

/// <param name="Name">What it is called where steps are counted.</param>
/// <param name="Says">The term of its words. Its title has "_TITLE" behind that.</param>
/// <param name="Item">The key of the button that it lights; without one it lights nothing.</param>
sealed record GuideStep(GuideInteractionType InteractionType, string Name, string Says, string? Item = null)
{
    /// <summary>How long the app rests before, in seconds.</summary>
    public double Delay { get; init; } = 0.1;

    /// <summary>How long its button is waited for, in seconds.</summary>
    public double Patience { get; init; } = 1.2;

    /// <summary>The picture of what a note is about.</summary>
    public string? Thing { get; init; }

    public string CloseTerm { get; init; } = "Guides/CLOSE";

    /// <summary>In place of the one button: what each is called, and what is told of whoever presses it.</summary>
    public IReadOnlyList<(string Term, string Name, Action Chosen)> Choices { get; init; } = [];
}

/// <summary>The steps of a guide, as this version of the app has them.</summary>
sealed record GuideScript(string Type, int Version, IReadOnlyList<GuideStep> Steps)
{
    static readonly GuideScript[] all =
    [
        new(GuideTypes.FTUE, 1,
        [
            // home may still be asking what lies on it
            new(GuideInteractionType.PURCHASE, "guide.first_packs", "Guides/START_1", GuideInteractionItem.OpenAllPacks) { Patience = 10 },
            new(GuideInteractionType.AWARD, "guide.first_award", "Guides/START_2", GuideInteractionItem.ClaimAward) { Delay = 0.8, Patience = 10 },
            new(GuideInteractionType.NAV, "guide.collection", "Guides/START_3", GuideInteractionItem.Collection),
            new(GuideInteractionType.TIP, "guide.end", "Guides/START_4") { CloseTerm = "Guides/START_4_CLOSE", Thing = "stamps" },
        ]),
        new(GuideTypes.TRADE, 1, [new(GuideInteractionType.TIP, "guide.trade_sides", "Guides/TRADE_1") { Thing = "place-trades" }, new(GuideInteractionType.TIP, "guide.trade_doubles", "Guides/TRADE_2")]),
        new(GuideTypes.NOTIFICATION, 1,
        [
            new(GuideInteractionType.TIP, "", "Guides/REMIND_1")
            {
                Thing = "box",
                Choices = [("Guides/REMIND_NO", "push_notification_opt_out", static () => Reminders.Allow(false)), ("Guides/REMIND_YES", "push_notification_opt_in", static () => Reminders.Allow(true))],
            },
            new(GuideInteractionType.TIP, "guide.reminders", "Guides/REMIND_2"),
        ]),
    ];

    // all editions are laid out alike
    public static GuideScript? Find(string? type) => Array.Find(all, script => script.Type == type);
}
