using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Shop;

/// <summary>
/// The payment service, which stands in for a platform's. It takes the money and gives a token; the token buys its goods once, and for this person
/// alone. What was paid and not delivered is offered again until it is.
/// </summary>
internal static class Payments
{
    public static void AddTo(RouteTable routes)
    {
        routes.Read("payments://payments/find", Find);
        routes.Change("payments://payments/pay", Pay);
    }

    static object Find(Call call, Store store) => new
    {
        Purse = Purse.Of(store, call.Profile, call.Now),
        MoreAt = (Week.Of(call.Now) with { Number = Week.Of(call.Now).Number + 1 }).Begins,
        Products = Assortment.Money.Select(static money => new { money.Code, Price = money.Cents }),
        Undelivered = store.All("SELECT token, code, paid_at FROM shop_payments WHERE profile_id = ?1 AND answer IS NULL ORDER BY paid_at",
            static row => new { Token = row.Text(0), Code = row.Text(1), PaidAt = row.Time(2) }, call.Profile),
    };

    // The client makes the token's first half: the same press pays once, whatever happens to the answer.
    static object Pay(Call call, Store store)
    {
        var (code, operation) = (call.Body.Text("code"), call.Body.Text("operation_id"));
        var money = Assortment.Money.FirstOrDefault(money => money.Code == code);
        if (money.Code is null) throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such product", "unavailable");
        var token = $"{call.Profile}.{operation}";
        if (!store.Any("SELECT 1 FROM shop_payments WHERE token = ?1", token))
        {
            Purse.Pay(store, call.Profile, money.Cents, call.Now);
            store.Run("INSERT INTO shop_payments (token, profile_id, code, paid_at) VALUES (?1, ?2, ?3, ?4)", token, call.Profile, code, call.Now);
        }
        return new { Token = token, Purse = Purse.Of(store, call.Profile, call.Now) };
    }

    /// <summary>
    /// Delivers what a token was paid for, in the running transaction. A token that has been used gives the answer of that time.
    /// </summary>
    /// <param name="deliver">Gets the code that was paid, and makes the answer.</param>
    public static object Redeem(Store store, string profile, string token, Func<string, object> deliver)
    {
        var (code, answer) = store.First("SELECT code, answer FROM shop_payments WHERE token = ?1 AND profile_id = ?2",
            static row => ((string Code, string? Answer)?)(row.Text(0), row.TextOrNone(1)), token, profile)
            ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such payment", "receipt");
        if (answer is not null) return KeptAnswer.Read(answer);
        var made = deliver(code);
        store.Run("UPDATE shop_payments SET answer = ?2 WHERE token = ?1", token, KeptAnswer.Write(made));
        return made;
    }
}
