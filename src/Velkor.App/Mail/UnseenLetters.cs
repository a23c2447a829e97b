using Velkor.Redemption;
using Velkor.Services.Mail;

namespace Velkor.Mail;

/// <summary>Letters whose gift was asked for, and has not come yet.</summary>
static class UnseenLetters
{
    static KeptUntilSeen<Kept> Letters => new("letters_with_unseen_gifts", static kept => PressOf(kept.Id));

    sealed record Kept(string Id, string? Title, string? Message, DateTime CreatedAt, RedeemableData? Gift);

    public static IEnumerable<MailInstance> All =>
        Letters.All.Select(static kept => new MailInstance(kept.Id, "opened", kept.CreatedAt, new(kept.Title, kept.Message, kept.Gift ?? new(), null)));

    /// <summary>The name under which the gift of a letter is claimed.</summary>
    public static string PressOf(string letter) => $"letter {letter}";

    public static void Keep(MailInstance letter) =>
        Letters.Keep(new(letter.Id, letter.MailDefinition?.Title, letter.MailDefinition?.Message, letter.CreatedAt, letter.MailDefinition?.Redeemable));

    public static void Tidy() => Letters.Tidy();
}
