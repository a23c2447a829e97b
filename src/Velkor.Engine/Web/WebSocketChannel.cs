using System.Net.WebSockets;

namespace Velkor.Engine;

public enum ChannelState { Connecting, Open, Closing, Closed }

/// <summary>
/// A connection over which a server sends messages by itself. Everything is told on the scene thread: messages when the owner asks for them
/// with <see cref="DeliverMessages"/>, once a frame, the rest when it happens.
/// </summary>
public sealed class WebSocketChannel : IDisposable
{
    /// <summary>The code of a connection that ended without a word from the server.</summary>
    public const int EndedWithoutClosing = 1006;

    static readonly TimeSpan PatienceWithClosing = TimeSpan.FromSeconds(5);

    readonly AppRun run = AppRun.Current;
    readonly WebClient client = WebClient.Current;
    readonly Uri address;
    readonly ClientWebSocket socket = new();
    readonly Queue<byte[]> messages = new();
    readonly byte[] piece = new byte[16 * 1024];
    readonly CancellationTokenSource ending;
    readonly TaskCompletionSource ended = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly SemaphoreSlim sending = new(1);
    bool isAnswered;

    /// <param name="address">Begins with "wss" or "ws".</param>
    public WebSocketChannel(string address, IEnumerable<KeyValuePair<string, string>>? headers = null)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var parsed) || parsed.Scheme is not ("ws" or "wss"))
            throw new ArgumentException($"'{address}' is no address of a socket.");
        this.address = parsed;
        foreach (var (name, value) in headers ?? []) socket.Options.SetRequestHeader(name, value);
        ending = CancellationTokenSource.CreateLinkedTokenSource(run.Outside.Ended);
    }

    public ChannelState State { get; private set; } = ChannelState.Closed;

    public event Action? Opened;
    public event Action<byte[]>? Received;
    public event Action<string>? Failed;

    /// <summary>Told once after each <see cref="Connect"/>, with the code of the close, also when the connection never opened.</summary>
    public event Action<int>? Closed;

    /// <summary>Connects, once. Ends when the channel is open or has failed; a failure is told by the events.</summary>
    public async Task Connect()
    {
        State = ChannelState.Connecting;
        var error = await run.Outside.Run(Open);
        if (error is not null)
        {
            End(EndedWithoutClosing, error);
            return;
        }
        State = ChannelState.Open;
        Tell(() => Opened?.Invoke());
        _ = Listen();
    }

    /// <summary>Hands over the messages that have come since the last call.</summary>
    public void DeliverMessages()
    {
        for (var left = messages.Count; left > 0 && messages.TryDequeue(out var message); left--) Tell(() => Received?.Invoke(message));
    }

    /// <summary>Sends a text; false when the channel is not open or breaks on the way.</summary>
    public Task<bool> Send(string text) => run.Outside.Run(async _ =>
    {
        await sending.WaitAsync(ending.Token);
        try
        {
            await socket.SendAsync(System.Text.Encoding.UTF8.GetBytes(text).AsMemory(), WebSocketMessageType.Text, endOfMessage: true, ending.Token);
            return true;
        }
        catch (Exception exception)
        {
            run.Log.Warning($"A message to {address.Host} was not sent: {exception.Message}");
            return false;
        }
        finally
        {
            sending.Release();
        }
    });

    /// <summary>Says goodbye and ends when the server has answered, or when it takes too long.</summary>
    public async Task Close()
    {
        if (State is ChannelState.Closed or ChannelState.Closing) return;
        var isOpen = State == ChannelState.Open;
        State = ChannelState.Closing;
        if (!isOpen)
        {
            await ending.CancelAsync();
            return;
        }
        using var late = new CancellationTokenSource(PatienceWithClosing, run.Clock);
        using var giveUp = late.Token.Register(ending.Cancel);
        await run.Outside.Run(SayGoodbye);
        await ended.Task;
    }

    public void Dispose() => ending.Cancel();

    async Task<string?> Open(CancellationToken _)
    {
        try
        {
            await socket.ConnectAsync(address, client.Invoker, ending.Token);
            return null;
        }
        catch (Exception exception)
        {
            return exception.InnerException is { } inner ? $"{exception.Message} {inner.Message}" : exception.Message;
        }
    }

    async Task Listen()
    {
        string? error = null;
        try
        {
            await run.Outside.Listen(Receive, messages.Enqueue, ending.Token);
        }
        catch (Exception exception)
        {
            error = ending.IsCancellationRequested ? null : exception.Message;
        }
        ended.SetResult();
        DeliverMessages();
        // Many servers hang up at our goodbye without saying theirs: that is no failure.
        if (State == ChannelState.Closing && error is not null) End((int)WebSocketCloseStatus.NormalClosure, null);
        else End(isAnswered ? (int)(socket.CloseStatus ?? WebSocketCloseStatus.Empty) : EndedWithoutClosing, error);
    }

    /// <summary>The next whole message, or none when the server has said goodbye.</summary>
    async Task<byte[]?> Receive(CancellationToken token)
    {
        using var message = new MemoryStream();
        while (true)
        {
            var result = await socket.ReceiveAsync(piece.AsMemory(), token);
            if (result.MessageType == WebSocketMessageType.Close) break;
            message.Write(piece, 0, result.Count);
            if (result.EndOfMessage) return message.ToArray();
        }
        if (socket.State == WebSocketState.CloseReceived) await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, token);
        isAnswered = true;
        return null;
    }

    async Task<bool> SayGoodbye(CancellationToken _)
    {
        try
        {
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, ending.Token);
            return true;
        }
        catch (Exception exception)
        {
            run.Log.Info($"{address.Host} was gone before the goodbye: {exception.Message}");
            return false;
        }
    }

    void End(int code, string? error)
    {
        State = ChannelState.Closed;
        socket.Dispose();
        if (error is not null) Tell(() => Failed?.Invoke(error));
        Tell(() => Closed?.Invoke(code));
    }

    // A listener that fails must not end the channel.
    void Tell(Action tell)
    {
        try
        {
            tell();
        }
        catch (Exception exception)
        {
            run.Log.Exception(exception, $"A listener of the channel to {address.Host} failed.");
        }
    }
}
