using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using Velkor.Engine;

namespace Velkor.Desktop;

/// <summary>
/// Where a second start of the app asks the first one to come forward, and hands over the address that it was given. Each data folder has a door
/// of its own, and only its user can go through.
/// </summary>
static partial class AddressDoor
{
    const int LongestAddress = 2048, LongestSearch = 200;
    const byte Taken = 1;
    static readonly TimeSpan longestTalk = TimeSpan.FromSeconds(2);

    /// <summary>Whether a text has the form of an address. What it leads to is for the app to say.</summary>
    public static bool IsAddress(string text) => text.Length <= LongestAddress && AddressForm().IsMatch(text);

    [GeneratedRegex(@"\A[a-zA-Z][a-zA-Z0-9+.\-]*://[^\s\p{C}]+\z", RegexOptions.CultureInvariant)]
    private static partial Regex AddressForm();

    static string NameOf(string dataFolder) => "velkor-" + Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(dataFolder)))[..24];

    /// <summary>
    /// Gives an address, or an empty one, to the app that runs with a data folder. Answers false when there is none, or it does not react.
    /// </summary>
    public static bool TryHandOver(string dataFolder, string address)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", NameOf(dataFolder), PipeDirection.InOut, PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous);
            pipe.Connect(LongestSearch);
            pipe.Write(Encoding.UTF8.GetBytes(address + "\n"));
            var answer = new byte[1];
            var read = pipe.ReadAsync(answer).AsTask();
            return Task.WaitAny([read], longestTalk) == 0 && read.GetAwaiter().GetResult() == 1 && answer[0] == Taken;
        }
        catch (Exception problem) when (problem is TimeoutException or IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Keeps the door open until the run ends. Addresses are told on the scene thread.</summary>
    public static Task Open(AppRun run, string dataFolder, Action<string> take) => run.Outside.Listen(token => WaitForAddress(run, NameOf(dataFolder), token), take);

    static async Task<string?> WaitForAddress(AppRun run, string name, CancellationToken token)
    {
        while (MakePipe(run, name) is { } made)
        {
            await using var pipe = made;
            try
            {
                await pipe.WaitForConnectionAsync(token);
                if (await ReadAddress(pipe, run.Clock, token) is not { } address) continue;
                pipe.WriteByte(Taken);
                return address;
            }
            catch (Exception problem) when (!token.IsCancellationRequested && problem is (IOException or UnauthorizedAccessException or OperationCanceledException))
            {
                run.Log.Warning($"An address could not be taken over: {problem.Message}");
            }
        }
        return null;
    }

    static NamedPipeServerStream? MakePipe(AppRun run, string name)
    {
        try
        {
            return new NamedPipeServerStream(name, PipeDirection.InOut, 1, PipeTransmissionMode.Byte, PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            run.Log.Warning($"Addresses will open in a window of their own: {problem.Message}");
            return null;
        }
    }

    static async Task<string?> ReadAddress(Stream pipe, TimeProvider clock, CancellationToken token)
    {
        using var late = new CancellationTokenSource(longestTalk, clock);
        using var either = CancellationTokenSource.CreateLinkedTokenSource(late.Token, token);
        var bytes = new byte[LongestAddress + 1];
        var length = 0;
        while (length < bytes.Length && !bytes.AsSpan(0, length).Contains((byte)'\n'))
        {
            var read = await pipe.ReadAsync(bytes.AsMemory(length), either.Token);
            if (read == 0) return null;
            length += read;
        }
        var text = Encoding.UTF8.GetString(bytes, 0, length);
        return text == "\n" || (text.EndsWith('\n') && IsAddress(text[..^1])) ? text[..^1] : null;
    }
}
