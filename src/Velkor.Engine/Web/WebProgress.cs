using System.Net;

namespace Velkor.Engine;

/// <summary>Counts a request's bytes on the thread that moves them, for the scene thread to read.</summary>
sealed class WebProgress
{
    long sent, received, expected;

    public long ReceivedBytes => Interlocked.Read(ref received);

    public void AddSent(int bytes) => Interlocked.Add(ref sent, bytes);
    public void AddReceived(int bytes) => Interlocked.Add(ref received, bytes);
    public void Expect(long bytes) => Interlocked.Exchange(ref expected, bytes);

    public float Uploaded(long length, bool isDone) => isDone ? 1 : Share(Interlocked.Read(ref sent), length);
    public float Downloaded(bool isDone) => isDone ? 1 : Share(ReceivedBytes, Interlocked.Read(ref expected));

    static float Share(long part, long whole) => whole <= 0 ? 0 : Math.Min(1, (float)part / whole);
}

/// <summary>A request's body, sent in pieces that are counted.</summary>
sealed class CountedBody(byte[] body, WebProgress progress) : HttpContent
{
    const int Piece = 16 * 1024;

    protected override Task SerializeToStreamAsync(Stream stream, TransportContext? context) => SerializeToStreamAsync(stream, context, CancellationToken.None);

    protected override async Task SerializeToStreamAsync(Stream stream, TransportContext? context, CancellationToken token)
    {
        for (var at = 0; at < body.Length; at += Piece)
        {
            var length = Math.Min(Piece, body.Length - at);
            await stream.WriteAsync(body.AsMemory(at, length), token);
            progress.AddSent(length);
        }
    }

    protected override bool TryComputeLength(out long length)
    {
        length = body.Length;
        return true;
    }
}
