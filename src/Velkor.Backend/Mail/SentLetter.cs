using Velkor.Backend.Accounts;
using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Mail;

/// <summary>A letter in somebody's inbox.</summary>
internal sealed record SentLetter(Letter Letter, int Number, DateTimeOffset SentAt, DateTimeOffset? OpenedAt)
{
    string Id => $"{Letter.Name}.{Number}";

    /// <summary>The latest first.</summary>
    public static IEnumerable<SentLetter> Of(Store store, string profile) => store.All(
        "SELECT name, number, sent_at, opened_at FROM letters_sent WHERE profile_id = ?1 AND removed_at IS NULL ORDER BY sent_at DESC, name",
        static row => Letter.Find(row.Text(0)) is { } letter ? new SentLetter(letter, (int)row.Number(1), row.Time(2), row.TimeOrNone(3)) : null, profile).OfType<SentLetter>();

    public static SentLetter Open(Store store, string profile, string id, DateTimeOffset now)
    {
        var letter = Find(store, profile, id);
        store.Run("UPDATE letters_sent SET opened_at = coalesce(opened_at, ?4) WHERE profile_id = ?1 AND name = ?2 AND number = ?3", profile, letter.Letter.Name, letter.Number, now);
        return letter with { OpenedAt = letter.OpenedAt ?? now };
    }

    /// <summary>Throws a letter away. One with a gift stays until it was taken.</summary>
    /// <returns>How many have gone.</returns>
    public static int Remove(Store store, string profile, string id, DateTimeOffset now) =>
        Of(store, profile).FirstOrDefault(letter => letter.Id == id) is { Letter.Gift: null } letter ? letter.TakeAway(store, profile, now) : 0;

    /// <summary>Gives what is taped to it, once. The letter goes with it.</summary>
    public static Payload Claim(Store store, string profile, string id, DateTimeOffset now)
    {
        var letter = Find(store, profile, id);
        if (letter.Letter.Gift is null || letter.TakeAway(store, profile, now) == 0) throw new Refusal(ErrorCode.NotFoundInDatabase, "There is nothing to take", id);
        return Grant.Pay(store, profile, letter.GiftIn(WorldCatalogue.Of(Registry.AppOf(store, profile)))!, $"letter {id}", now);
    }

    public object ToRecord(string profile, World world, string language)
    {
        var texts = Texts.Of("Mail", language);
        return new
        {
            Id, ProfileId = profile, Status = OpenedAt is null ? "sent" : "opened", CreatedAt = SentAt, MailDefinitionId = Letter.Name,
            MailDefinition = new
            {
                Id = Letter.Name, Title = texts[$"{Letter.Name}/title"], Message = texts[$"{Letter.Name}/text"], SendAt = SentAt, Redeemable = GiftIn(world),
                Deeplinks = Letter.Links?.Select(link => new { Url = link.Value, Title = texts[$"{Letter.Name}/{link.Key}"] }),
            },
        };
    }

    static SentLetter Find(Store store, string profile, string id) =>
        Of(store, profile).FirstOrDefault(letter => letter.Id == id) ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such letter", id);

    int TakeAway(Store store, string profile, DateTimeOffset now) => store.Run(
        "UPDATE letters_sent SET removed_at = ?4 WHERE profile_id = ?1 AND name = ?2 AND number = ?3 AND removed_at IS NULL", profile, Letter.Name, Number, now);

    // people get what they were shown
    Bundle? GiftIn(World world) => Letter.Gift?.In(world, Week.Of(SentAt).Number);
}
