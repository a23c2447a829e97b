using System.Net.WebSockets;
using System.Text;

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

    static readonly TimeSpan patienceWithClosing = TimeSpan.FromSeconds(5);

    readonly AppRun run = AppRun.Current;
    readonly WebClient client = WebClient.Current;
    readonly Uri address;
    readonly ClientWebSocket socket = new();
    readonly Queue<byte[]> messages = new();
    readonly CancellationTokenSource ending;
    readonly SemaphoreSlim sending = new(1);
    // What arrives is put together here, on the thread that listens.
    readonly byte[] piece = new byte[16 * 1024];
    readonly MemoryStream message = new();
    readonly TaskCompletionSource heardTheEnd = new(TaskCreationOptions.RunContinuationsAsynchronously);
    bool hasEnded;

    /// <param name="address">Begins with "wss" or "ws".</param>
    public WebSocketChannel(string address, IEnumerable<KeyValuePair<string, string>>? headers = null)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var parsed) || parsed.Scheme is not ("ws" or "wss"))
            throw new ArgumentException($"'{address}' is no address of a socket.");
        this.address = parsed;
        foreach (var (name, value) in headers ?? []) socket.Options.SetRequestHeader(name, value);
        ending = CancellationTokenSource.CreateLinkedTokenSource(run.Outside.Ended);
    }

    /// <summary>
    /// So long the server may leave a question open whether it is still there, which is asked as often. A computer that has slept or changed its network finds
    /// out in no other way.
    /// </summary>
    public TimeSpan LongestSilence { get; init; } = TimeSpan.FromSeconds(30);

    public ChannelState State { get; private set; } = ChannelState.Closed;

    public event Action? Opened;
    public event Action<byte[]>? Received;
    public event Action<string>? Failed;

    /// <summary>Told once, with the code of the close, also when the connection never opened.</summary>
    public event Action<int>? Closed;

    /// <summary>Connects, once. Ends when the channel is open or has failed; a failure is told by the events.</summary>
    public async Task Connect()
    {
        State = ChannelState.Connecting;
        socket.Options.KeepAliveInterval = socket.Options.KeepAliveTimeout = LongestSilence;
        if (await run.Outside.Run(Open) is { } error)
        {
            End(EndedWithoutClosing, ending.IsCancellationRequested ? null : error);
            return;
        }
        State = ChannelState.Open;
        Tell(() => Opened?.Invoke());
        _ = run.Outside.Listen(Hear, Take);
    }

    /// <summary>Hands over the messages that have come since the last call.</summary>
    public void DeliverMessages()
    {
        for (var left = messages.Count; left > 0 && messages.Count > 0; left--) Deliver(messages.Dequeue());
    }

    void Deliver(byte[] next) => Tell(() => Received?.Invoke(next));

    /// <summary>Sends a text; false when the channel is not open or breaks on the way.</summary>
    public Task<bool> Send(string text) => run.Outside.Run(async _ =>
    {
        await sending.WaitAsync();
        try
        {
            await socket.SendAsync(Encoding.UTF8.GetBytes(text).AsMemory(), WebSocketMessageType.Text, endOfMessage: true, ending.Token);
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
        var state = State;
        if (state is ChannelState.Closed or ChannelState.Closing) return;
        State = ChannelState.Closing;
        if (state == ChannelState.Open) await run.Outside.Run(PartFromServer);
        else ending.Cancel();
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

    /// <summary>Waits for the next message or the end, and after the end gives nothing.</summary>
    async Task<Arrival?> Hear(CancellationToken _)
    {
        if (hasEnded)
        {
            heardTheEnd.SetResult();
            return null;
        }
        try
        {
            while (true)
            {
                var part = await socket.ReceiveAsync(piece.AsMemory(), ending.Token);
                if (part.MessageType == WebSocketMessageType.Close) break;
                if (message.Length + part.Count > WebClient.LargestAnswer) throw new InvalidDataException("The message is too large.");
                message.Write(piece, 0, part.Count);
                if (!part.EndOfMessage) continue;
                var whole = message.ToArray();
                message.SetLength(0);
                return new Arrival(whole);
            }
            hasEnded = true;
            if (socket.State == WebSocketState.CloseReceived) await SayGoodbye();
            return new Arrival(null, (int)(socket.CloseStatus ?? WebSocketCloseStatus.Empty));
        }
        catch (Exception exception)
        {
            hasEnded = true;
            return new Arrival(null, EndedWithoutClosing, ending.IsCancellationRequested ? null : exception.Message);
        }
    }

    void Take(Arrival arrival)
    {
        if (arrival.Message is { } whole)
        {
            messages.Enqueue(whole);
            return;
        }
        DeliverMessages();
        // Many servers hang up at our goodbye without saying theirs: that is no failure.
        if (State == ChannelState.Closing && arrival.Error is not null) End((int)WebSocketCloseStatus.NormalClosure, null);
        else End(arrival.Code, arrival.Error);
    }

    async Task<bool> PartFromServer(CancellationToken _)
    {
        using var late = new CancellationTokenSource(patienceWithClosing, run.Clock);
        using var giveUp = late.Token.Register(ending.Cancel);
        await SayGoodbye();
        await heardTheEnd.Task;
        return true;
    }

    async Task SayGoodbye()
    {
        try
        {
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, ending.Token);
        }
        catch (Exception exception)
        {
            run.Log.Info($"{address.Host} was gone before the goodbye: {exception.Message}");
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

    sealed record Arrival(byte[]? Message, int Code = 0, string? Error = null);
}
