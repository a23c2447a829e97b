using System.Collections.Concurrent;
using System.Net.WebSockets;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Events;

/// <summary>The open event sockets. The server only sends; whatever a client sends is read and dropped.</summary>
internal sealed class EventHub(TimeProvider clock, Action? sends)
{
    readonly ConcurrentDictionary<EventConnection, bool> connections = new();

    public int Count => connections.Keys.Count(static connection => connection.IsOpen);

    /// <summary>Told when somebody begins to listen.</summary>
    public Action? Joined { get; set; }

    /// <summary>Serves one socket until either side ends it.</summary>
    public async Task Serve(Func<Task<WebSocket>> accept, string profile, string device, CancellationToken stopping)
    {
        // Listed before the client hears that it is connected, so that it misses nothing from then on.
        var connection = new EventConnection(profile, device, clock, sends);
        connections.TryAdd(connection, true);
        try
        {
            using var socket = await accept();
            connection.Open(socket);
            Joined?.Invoke();
            var buffer = new byte[256];
            while ((await socket.ReceiveAsync(buffer.AsMemory(), stopping)).MessageType != WebSocketMessageType.Close)
            {
            }
            await connection.Part(socket, stopping);
        }
        catch (Exception exception) when (exception is WebSocketException or OperationCanceledException)
        {
            // The client went without a word, or the server stops. Clients connect again by themselves.
        }
        finally
        {
            connection.Close();
            connections.TryRemove(connection, out _);
        }
    }

    public void DropAll()
    {
        foreach (var connection in connections.Keys) connection.Drop();
    }

    /// <summary>Ends when it has been handed to all connections that it is for; whoever reads slowly holds up nobody else.</summary>
    public Task Send(LiveEvent news) => Task.WhenAll(
        from connection in connections.Keys
        where connection.IsFor(news)
        select connection.Send(news.Message));
}
