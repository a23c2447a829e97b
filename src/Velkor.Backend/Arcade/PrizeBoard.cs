using System.Text.Json;
using Velkor.Backend.Accounts;
using Velkor.Backend.Collection;
using Velkor.Backend.Customization;
using Velkor.Backend.Economy;
using Velkor.Backend.Packs;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Arcade;

/// <summary>Eight prizes, of which each can be won once within two days. What lies there is kept from the first look on, so that it doesn't change under anybody's eyes.</summary>
internal sealed record PrizeBoard(int Number, IReadOnlyList<Bundle> Prizes, IReadOnlySet<int> Won)
{
    const int Days = 2;

    static readonly Reward[] prizes =
        [new("8 gems"), new("250 coins"), new("1 daily"), new("2 tickets"), new("1 avatar"), new("1 title"), new("1 sterling card"), new("100 coins, 1 tide")];

    /// <summary>In tickets: what each play costs, one after the other.</summary>
    static readonly int[] costs = [1, 1, 2, 2, 3, 3, 4, 4];

    string Id => $"board-{Number}";

    DateTimeOffset Ends => DateTimeOffset.UnixEpoch.AddDays((Number + 1) * Days);

    static int NumberAt(DateTimeOffset now) => GameTime.DayOf(now) / Days;

    public static bool IsKept(Store store, string profile, DateTimeOffset now) =>
        store.Any("SELECT 1 FROM arcade_boards WHERE profile_id = ?1 AND number = ?2", profile, NumberAt(now));

    /// <summary>The board of these days, also before anybody has looked at it.</summary>
    public static PrizeBoard Of(Store store, string profile, DateTimeOffset now)
    {
        var number = NumberAt(now);
        var kept = store.First("SELECT prizes FROM arcade_boards WHERE profile_id = ?1 AND number = ?2", static row => row.Text(0), profile, number);
        return new PrizeBoard(
            number,
            kept is null ? Lay(store, profile, number) : JsonSerializer.Deserialize<Bundle[]>(kept)!,
            store.All("SELECT place FROM arcade_plays WHERE profile_id = ?1 AND number = ?2", static row => (int)row.Number(0), profile, number).ToHashSet());
    }

    /// <summary>Keeps what lies there now.</summary>
    public static void Keep(Store store, string profile, DateTimeOffset now) => store.Run(
        "INSERT OR IGNORE INTO arcade_boards VALUES (?1, ?2, ?3)", profile, NumberAt(now), JsonSerializer.Serialize(Lay(store, profile, NumberAt(now))));

    static Bundle[] Lay(Store store, string profile, int number)
    {
        var week = Week.Of(DateTimeOffset.UnixEpoch.AddDays(number * Days)).Number;
        return [.. prizes.Select(prize => prize.For(store, profile, week, Giver.Arcade))];
    }

    /// <summary>Takes the tickets and draws what they bring.</summary>
    /// <param name="id">The board that the person has seen.</param>
    public static object Play(Store store, string profile, string id, DateTimeOffset now)
    {
        Keep(store, profile, now);
        var board = Of(store, profile, now);
        if (board.Id != id) throw new Refusal(ErrorCode.NotFoundInDatabase, "These prizes are no longer there", id);
        int[] left = [.. Enumerable.Range(0, prizes.Length).Except(board.Won)];
        if (left.Length == 0) throw new Refusal(ErrorCode.AlreadyDone, "All prizes are won", id);
        var (purse, cost) = (TicketPurse.Fill(store, profile, now), costs[board.Won.Count]);
        if (purse.Tickets < cost) throw new Refusal(ErrorCode.NotEnoughTickets, "There are not enough tickets");
        purse.Spend(store, profile, cost, id, now);

        var place = new Dice($"{id} of {profile}, play {board.Won.Count}").Pick(left);
        store.Run("INSERT INTO arcade_plays VALUES (?1, ?2, ?3, ?4)", profile, board.Number, place, now);
        Track.Note(store, new Deed(profile, DeedKind.SpunWheel, [id], now));
        var granted = Grant.Pay(store, profile, board.Prizes[place], id, now);
        return new
        {
            ArcadeInstance = Of(store, profile, now).ToRecord(profile),
            RedemptionResponse = granted,
            PrizeIndex = place,
            Tickets = TicketPurse.Of(store, profile).ToRecord(),
        };
    }

    public object ToRecord(string profile) => new
    {
        Id, ProfileId = profile, Status = "available", ExpiresAt = Ends, ArcadeDefinitionId = "wheel",
        ArcadeDefinition = new { PlayCost = costs.Select(static tickets => new { Tickets = tickets }) },
        Prizes = Prizes.Select((prize, place) => new { Claimed = Won.Contains(place), Redeemable = prize }),
    };

    /// <summary>The cards, packs, faces and titles that lie there, by their ids.</summary>
    public (object Cards, object Packs, object Looks) Describe(Store store, Call call)
    {
        var world = WorldCatalogue.Of(Registry.AppOf(store, call.Profile));
        var binder = Binder.Of(store, call.Profile, call.Profile, call.Now);
        var cards = Prizes.SelectMany(static prize => prize.Collectibles?.Keys ?? []).Select(world.FindCard).OfType<Card>();
        var packs = Prizes.SelectMany(static prize => prize.Packs?.Keys ?? []).Distinct().Select(PackCatalogue.Of(world).Find).OfType<PackDefinition>();
        var looks = Prizes.SelectMany(static prize => prize.CustomizationUnlocks?.Values ?? []).SelectMany(static ids => ids).Select(LookCatalogue.Of(world).Find).OfType<Look>();
        return (
            cards.ToDictionary(static card => card.Id, card => binder.Show(card).ToRecord()),
            packs.ToDictionary(static pack => pack.Id, pack => PackRecords.Of(store, world, pack, call.Language, call.Now)),
            looks.ToDictionary(static look => look.Id, look => look.ToRecord(world, call.Language, Giver.Arcade)));
    }
}
