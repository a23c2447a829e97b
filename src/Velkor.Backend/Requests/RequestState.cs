using Microsoft.Data.Sqlite;
using Velkor.Backend.Core;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Requests;

/// <summary>The state as requests see it: up to the present, and with each signed change counting once.</summary>
internal sealed class RequestState(State state, Agenda agenda, Action<string> log)
{
    bool standsStill;

    public async Task Read(Call call, Handler handler)
    {
        if (agenda.IsDue(call.Now)) await CatchUp(call.Now);
        state.Read(store => Answer(call, store, handler));
    }

    public Task Change(Call call, Handler handler) => Write(store => Begin(call, store), store => Answer(call, store, handler));

    public T Prepare<T>(Call call, Func<Call, Store, T> prepare) => state.Read(store => prepare(call, store));

    public Task TryBring(Call call, Action<Call, Store> bring) => CatchUp(call.Now, store => bring(call, store));

    /// <summary>Does what is due. On a full disk the world stands still, but people can go on reading.</summary>
    public async Task CatchUp(DateTimeOffset now, Action<Store>? besides = null)
    {
        try
        {
            await Write(store => agenda.CatchUp(store, now), store =>
            {
                besides?.Invoke(store);
                return true;
            });
            standsStill = false;
        }
        catch (Exception exception) when (exception is IOException or SqliteException)
        {
            if (!standsStill) log($"What is due cannot be done: {exception.Message}");
            standsStill = true;
        }
    }

    // The mark is stored with the change, so a request that is played again after a restart is still known. Requests of the
    // older services are not signed and have none.
    void Begin(Call call, Store store)
    {
        if (call.Nonce != default) Nonces.Add(store, call.Nonce, call.SignedAt);
        agenda.CatchUp(store, call.Now);
    }

    async Task Write(Action<Store> before, Func<Store, bool> work)
    {
        try
        {
            await state.Change(before, work);
        }
        catch (Exception exception) when (exception is not Refusal)
        {
            // The whole commit may have failed, and due work with it, which must not be taken as done.
            agenda.LookAgain();
            throw;
        }
    }

    static bool Answer(Call call, Store store, Handler handler)
    {
        call.Give(handler(call, store));
        return true;
    }
}
