using System.Text.Json;
using System.Text.Json.Serialization;
using Velkor.Redemption;
using Velkor.Services.Mail;

namespace Velkor.Mail;

/// <summary>
/// Letters whose gift was asked for, and has not come yet. The backend may have them no longer, so they lie here until it has, also after the next start.
/// </summary>
static class UnseenLetters
{
    static readonly JsonSerializerOptions format = new() { DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault };

    static PersonalPrefRecord<string> Record => QurelPlayerPrefs.OfEdition("letters_with_unseen_gifts");

    /// <summary>What is shown of a letter, and no more: later versions read it, too.</summary>
    sealed record Kept(string Id, string? Title, string? Message, DateTime CreatedAt, RedeemableData? Gift);

    public static IEnumerable<MailInstance> All =>
        Read().Select(static kept => new MailInstance(kept.Id, "opened", kept.CreatedAt, new(kept.Title, kept.Message, kept.Gift ?? new(), null)));

    /// <summary>The name under which the gift of a letter is claimed.</summary>
    public static string PressOf(string letter) => $"letter {letter}";

    /// <summary>Lays a letter down before its gift is asked for: the app may end before there is an answer.</summary>
    public static void Keep(MailInstance letter) => Write(
        [.. Read().Where(kept => kept.Id != letter.Id), new(letter.Id, letter.MailDefinition?.Title, letter.MailDefinition?.Message, letter.CreatedAt, letter.MailDefinition?.Redeemable)]);

    /// <summary>Throws away those whose gift has come by now.</summary>
    public static void Tidy() => Write(Read());

    static List<Kept> Read() =>
        [.. (StoredJson.Read<List<Kept>>(Record.p_Value, "The letters whose gifts nobody has seen can't be read:") ?? []).Where(static kept => RewardClaim.IsLost(PressOf(kept.Id)))];

    static void Write(List<Kept> letters)
    {
        if (letters.Count == 0) Record.Clear();
        else Record.p_Value = JsonSerializer.Serialize(letters, format);
    }
}
