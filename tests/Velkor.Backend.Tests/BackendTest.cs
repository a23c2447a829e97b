using Velkor.Testing;

namespace Velkor.Backend.Tests;

/// <summary>Gives each test a backend of its own, on a clock that stands still. A line in its log fails the test.</summary>
public abstract class BackendTest : IAsyncLifetime
{
    readonly List<string> log = [];

    internal ManualClock Clock { get; } = new();

    protected string Folder { get; } = Directory.CreateTempSubdirectory("velkor-backend-").FullName;

    protected LocalBackend Backend { get; private set; } = null!;

    protected SignedClient Client { get; private set; } = null!;

    protected virtual BackendOptions Options => new() { DataFolder = Folder, Clock = Clock, Seed = 7, Log = log.Add };

    public virtual async Task InitializeAsync() => await Start();

    public async Task DisposeAsync()
    {
        Client.Dispose();
        await Backend.DisposeAsync();
        Directory.Delete(Folder, recursive: true);
        Assert.True(log.Count == 0, string.Join(Environment.NewLine, log.Take(5)));
    }

    /// <summary>Ends the backend and starts it again on what it stored. Clients go on with <see cref="Client"/>.</summary>
    /// <param name="meanwhile">What happens to its folder in between.</param>
    protected async Task Restart(Func<Task>? meanwhile = null)
    {
        var old = Client;
        await Backend.DisposeAsync();
        if (meanwhile is not null) await meanwhile();
        await Start();
        (Client.Token, Client.RefreshToken) = (old.Token, old.RefreshToken);
        old.Dispose();
    }

    protected SignedClient AnotherClient() => SignedClient.For(Backend, Folder, Clock);

    async Task Start()
    {
        Backend = await LocalBackend.StartAsync(Options, CancellationToken.None);
        Client = AnotherClient();
    }
}
