using Velkor.Backend.Storage;

namespace Velkor.Backend.Requests;

/// <summary>
/// Answers a request with a record, which is written as <see cref="Wire"/> says before the transaction ends; or with nothing, or by throwing
/// a <see cref="Refusal"/>.
/// </summary>
internal delegate object? Handler(Call call, Store store);

/// <summary>Gives the text to show. The query's members are the body.</summary>
internal delegate string PageHandler(Body query, Store store, DateTimeOffset now);

/// <param name="Open">Needs no signed-in person.</param>
/// <param name="Secret">Carries passwords or tokens, which the journal leaves out.</param>
internal sealed record Route(string Name, string Method, bool Open, bool Secret, Func<Call, RequestState, Task> Answer);

/// <summary>A payment: of whom, and what for.</summary>
/// <param name="Purpose">Tells apart what has the same code, such as the season of a pass. The client names it when it pays; what the store sells has none.</param>
internal sealed record Paid(string Profile, string Purpose, DateTimeOffset Now);

/// <param name="Deliver">
/// Answers as a purchase does, with "purchase_count" and "redemption_response". The money is taken by then, perhaps days ago, so it may refuse nothing.
/// </param>
/// <param name="Check">Refuses what can't be had, before any money is taken.</param>
internal sealed record Goods(int Cents, Func<Store, Paid, object> Deliver, Action<Store, Paid>? Check);

/// <summary>All routes, by their name: the service, "://", and the path.</summary>
internal sealed class RouteTable
{
    readonly Dictionary<(string Name, string Method), Route> routes = [];
    readonly Dictionary<string, PageHandler> pages = [];
    readonly Dictionary<string, Goods> goods = [];

    public IEnumerable<Route> All => routes.Values;

    /// <summary>What money buys, by its code at the payment service.</summary>
    public IReadOnlyDictionary<string, Goods> Goods => goods;

    /// <summary>A route that changes nothing. It never waits for a writer.</summary>
    public void Read(string name, Handler handler, string method = "POST", bool open = false, bool secret = false) =>
        Add(new Route(name, method, open, secret, (call, state) => state.Read(call, handler)));

    /// <summary>
    /// A route that reads, and seldom has something to bring first. Where that cannot be kept, such as on a full disk, people read what there is.
    /// </summary>
    public void Read(string name, Func<Call, Store, bool> isMissing, Action<Call, Store> bring, Handler handler) =>
        Add(new Route(name, "POST", Open: false, Secret: false, async (call, state) =>
        {
            if (state.Prepare(call, isMissing)) await state.TryBring(call, bring);
            await state.Read(call, handler);
        }));

    /// <summary>A route that changes the state: all of it or, when it throws, nothing. The person's other devices are told to look again.</summary>
    /// <param name="quiet">There is nothing to be seen of it on another device, or looking again would do the same there.</param>
    public void Change(string name, Handler handler, string method = "POST", bool open = false, bool secret = false, bool quiet = false) =>
        Add(new Route(name, method, open, secret, (call, state) => state.Change(call, (sameCall, store) =>
        {
            var answer = handler(sameCall, store);
            if (!open && !quiet && sameCall.ProfileOrNone is { } person) store.Tell(person, new { ChangedElsewhere = true }, sameCall.Device);
            return answer;
        })));

    /// <summary>
    /// A change that pays out or takes money, once for each press: whoever has lost the answer asks again with the same "operation_id", and gets it.
    /// </summary>
    /// <param name="isTrifle">It costs and brings nothing, and people do it often.</param>
    public void Once(string name, Func<Call, Store, object> handler, bool isTrifle = false) => Change(name, (call, store) =>
        KeptAnswer.Of(store, call.Profile, call.Body.TextOrNone("operation_id"), call.Now, () => handler(call, store), isTrifle));

    /// <summary>
    /// A change with slow work before it, such as checking a password. <paramref name="prepare"/> runs outside the
    /// transaction, where it holds nobody up, and can only read.
    /// </summary>
    public void Change<T>(
        string name, Func<Call, Store, T> prepare, Func<Call, Store, T, object?> handler, string method = "POST", bool open = false, bool secret = false) =>
        Add(new Route(name, method, open, secret, (call, state) =>
        {
            var prepared = state.Prepare(call, prepare);
            return state.Change(call, (sameCall, store) => handler(sameCall, store, prepared));
        }));

    /// <summary>Something that money buys. It is delivered once for each payment, however late the client asks for it.</summary>
    /// <inheritdoc cref="Goods"/>
    public void Sell(string code, int cents, Func<Store, Paid, object> deliver, Action<Store, Paid>? check = null) => goods.Add(code, new Goods(cents, deliver, check));

    /// <summary>A page that people open in a browser, from a link in a mail. It needs no signature; it may change the state.</summary>
    public void Page(string name, PageHandler handler) => pages.Add(name, handler);

    public PageHandler? FindPage(string name) => pages.GetValueOrDefault(name);

    public Route? Find(string name, string method) => routes.GetValueOrDefault((name, method));

    void Add(Route route) => routes.Add((route.Name, route.Method), route);
}
