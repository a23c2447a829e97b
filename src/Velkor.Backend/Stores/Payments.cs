using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Stores;

/// <summary>
/// The payment service, which stands in for a platform's. It takes the money and gives a token; the token buys its goods once, and for this person
/// alone. What was paid and not delivered is offered again until it is.
/// </summary>
internal static class Payments
{
    public static void AddTo(RouteTable routes)
    {
        routes.Read("payments://payments/find", (call, store) => Find(call, store, routes.Goods));
        routes.Change("payments://payments/pay", (call, store) => Pay(call, store, routes.Goods));
    }

    static object Find(Call call, Store store, IReadOnlyDictionary<string, Goods> goods) => new
    {
        Purse = Purse.Of(store, call.Profile, call.Now),
        MoreAt = (Week.Of(call.Now) with { Number = Week.Of(call.Now).Number + 1 }).Begins,
        Products = goods.Select(static entry => new { Code = entry.Key, Price = entry.Value.Cents }),
        Undelivered = store.All("SELECT token, code, paid_at FROM shop_payments WHERE profile_id = ?1 AND answer IS NULL ORDER BY paid_at",
            static row => new { Token = row.Text(0), Code = row.Text(1), PaidAt = row.Time(2) }, call.Profile),
    };

    static object Pay(Call call, Store store, IReadOnlyDictionary<string, Goods> goods)
    {
        var paid = new Paid(call.Profile, call.Body.TextOrNone("purpose") ?? "", call.Now);
        return new { Token = Take(store, paid, call.Body.Text("code"), call.Body.Text("operation_id"), goods), Purse = Purse.Of(store, call.Profile, call.Now) };
    }

    /// <summary>Takes the money, and gives the token that buys the goods.</summary>
    /// <param name="operation">The client makes this half of the token: the same press pays once, whatever happens to the answer.</param>
    public static string Take(Store store, Paid paid, string code, string operation, IReadOnlyDictionary<string, Goods> goods)
    {
        if (!goods.TryGetValue(code, out var wanted)) throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such product", "unavailable");
        var token = $"{paid.Profile}.{operation}";
        if (store.Any("SELECT 1 FROM shop_payments WHERE token = ?1", token)) return token;
        wanted.Check?.Invoke(store, paid);
        Purse.Pay(store, paid.Profile, wanted.Cents, paid.Now);
        store.Run("INSERT INTO shop_payments (token, profile_id, code, purpose, paid_at) VALUES (?1, ?2, ?3, ?4, ?5)", token, paid.Profile, code, paid.Purpose, paid.Now);
        return token;
    }

    /// <summary>Delivers what a token was paid for, in the running transaction. A token that has been used gives the answer of that time.</summary>
    public static object Redeem(Store store, string profile, string token, IReadOnlyDictionary<string, Goods> goods, DateTimeOffset now)
    {
        var (code, purpose, answer) = store.First("SELECT code, purpose, answer FROM shop_payments WHERE token = ?1 AND profile_id = ?2",
            static row => ((string Code, string Purpose, string? Answer)?)(row.Text(0), row.Text(1), row.TextOrNone(2)), token, profile)
            ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such payment", "receipt");
        if (answer is not null) return KeptAnswer.Read(answer);
        if (!goods.TryGetValue(code, out var paid)) throw new Refusal(ErrorCode.NotFoundInDatabase, "What this payment was for is not sold any more", "unavailable");
        var made = paid.Deliver(store, new Paid(profile, purpose, now));
        store.Run("UPDATE shop_payments SET answer = ?2 WHERE token = ?1", token, KeptAnswer.Write(made));
        return made;
    }
}
