using System.Net.WebSockets;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Events;

/// <summary>One person's socket, from the moment they ask for it.</summary>
internal sealed class EventConnection(string profile, string device, TimeProvider clock, Action? sends)
{
    /// <summary>Whoever has not read a message by then is cut off. Clients connect again by themselves.</summary>
    public static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    readonly TaskCompletionSource<WebSocket?> opening = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly SemaphoreSlim sending = new(1);

    public bool IsOpen => opening.Task is { IsCompletedSuccessfully: true, Result: not null };

    public bool IsFor(LiveEvent news) => news.Profile is null || (news.Profile == profile && (news.Knower is null || (device != "" && device != news.Knower)));

    public void Open(WebSocket socket) => opening.SetResult(socket);

    /// <summary>Lets go whoever still waits for a socket that never opened.</summary>
    public void Close() => opening.TrySetResult(null);

    /// <summary>Cuts the connection without a word.</summary>
    public void Drop()
    {
        if (opening.Task is not { IsCompletedSuccessfully: true, Result: { } socket }) return;
        sends?.Invoke();
        socket.Abort();
    }

    /// <summary>Answers the client's goodbye. Nothing is sent after it.</summary>
    public async Task Part(WebSocket socket, CancellationToken token)
    {
        await sending.WaitAsync(token);
        try
        {
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, token);
        }
        finally
        {
            sending.Release();
        }
    }

    public async Task Send(byte[] bytes)
    {
        if (await opening.Task is not { } socket) return;
        // A socket takes one message at a time.
        await sending.WaitAsync();
        try
        {
            // Whoever waits for what is announced here would wait for ever if the client had parted.
            if (socket.State is not (WebSocketState.Open or WebSocketState.CloseReceived)) return;
            sends?.Invoke();
            using var late = new CancellationTokenSource(Patience, clock);
            await socket.SendAsync(bytes.AsMemory(), WebSocketMessageType.Text, endOfMessage: true, late.Token);
        }
        catch (Exception exception) when (exception is WebSocketException or ObjectDisposedException or OperationCanceledException)
        {
            // The socket closed meanwhile; its own loop takes it off the list.
        }
        finally
        {
            sending.Release();
        }
    }
}
