using System.Globalization;
using Velkor.Backend.Collection;
using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Packs;

/// <summary>A pack that somebody owns.</summary>
/// <param name="Cards">What was in it, the rarest last; nothing while it is sealed.</param>
internal sealed record PackInstance(
    string Id, PackDefinition Pack, string Owner, DateTimeOffset GrantedAt, DateTimeOffset? OpenedAt, IReadOnlyList<Card>? Cards)
{
    const string Select = "SELECT id, pack_id, owner_id, granted_at, opened_at, cards FROM packs_instances";

    /// <summary>Puts a sealed pack into somebody's hands.</summary>
    public static PackInstance Add(Store store, string owner, PackDefinition pack, string reason, DateTimeOffset now)
    {
        var id = store.First(
            "INSERT INTO packs_instances (pack_id, owner_id, granted_at, reason) VALUES (?1, ?2, ?3, ?4) RETURNING id",
            static row => row.Number(0), pack.Id, owner, now, reason);
        return new PackInstance(TextOf(id), pack, owner, now, null, null);
    }

    /// <summary>Those that are still sealed, the oldest first.</summary>
    public static List<PackInstance> SealedOf(Store store, World world, string owner) =>
        [.. store.All(Select + " WHERE owner_id = ?1 AND opened_at IS NULL ORDER BY id", row => Read(row, world), owner).OfType<PackInstance>()];

    /// <summary>
    /// Opens somebody's pack: its cards are theirs from then on. One that is open already is answered as it is, so a lost answer does no harm.
    /// </summary>
    public static PackInstance Open(Store store, World world, string owner, string id, DateTimeOffset now)
    {
        var instance = long.TryParse(id, NumberStyles.None, CultureInfo.InvariantCulture, out var number)
            ? store.First(Select + " WHERE id = ?1 AND owner_id = ?2", row => Read(row, world), number, owner)
            : null;
        if (instance is null) throw new Refusal(ErrorCode.NotFoundInDatabase, "You have no such pack", id);
        if (instance.Cards is not null) return instance;
        var opened = instance with { OpenedAt = now, Cards = Draw(store, world, instance, now) };
        string[] cards = [.. opened.Cards.Select(static card => card.Id)];
        store.Run("UPDATE packs_instances SET opened_at = ?2, cards = ?3 WHERE id = ?1", number, now, string.Join(' ', cards));
        foreach (var card in opened.Cards) Ownership.Move(store, card, null, owner, $"pack {id}", now);
        Track.Note(store, new Deed(owner, DeedKind.OpenedPack, [instance.Pack.Id], now));
        Track.Note(store, new Deed(owner, DeedKind.GotCard, cards, now));
        return opened;
    }

    static IReadOnlyList<Card> Draw(Store store, World world, PackInstance instance, DateTimeOffset now)
    {
        var market = Market.Of(world);
        var age = GameTime.AgeOf(store, world.Edition, now);
        var dice = new Dice($"pack {instance.Id} of {instance.Owner}");
        // A pack of the week holds what it was given for, whenever it is opened.
        var cards = instance.Pack.Fill(
            market, GameTime.WeekOf(GameTime.DayOf(instance.GrantedAt)), card => Ownership.Count(store, instance.Owner, card) == 0,
            card => !Ownership.IsSoldOut(store, market, card, age), ref dice);
        return [.. cards.OrderBy(static card => card.Parallel.Order)];
    }

    // Nothing for a kind of pack that this version doesn't know, since it was granted by another one; the same for cards.
    static PackInstance? Read(Row row, World world) => PackCatalogue.Of(world).Find(row.Text(1)) is { } pack
        ? new PackInstance(TextOf(row.Number(0)), pack, row.Text(2), row.Time(3), row.TimeOrNone(4), row.TextOrNone(5)?.Split(' ').Select(world.FindCard).OfType<Card>().ToArray())
        : null;

    static string TextOf(long id) => id.ToString(CultureInfo.InvariantCulture);
}
