using Velkor.Authorization;
using Velkor.Backend;
using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Services;
using Velkor.Services.Authorization;
using Velkor.Testing;

namespace Velkor.App.Tests.Net;

/// <summary>An app that has come past its first start-up steps, with a backend of its own on the same clock.</summary>
public abstract class ConnectedTest : AppTest
{
    readonly string folder = Directory.CreateTempSubdirectory("velkor-backend-").FullName;
    readonly LocalBackend backend;
    bool isStopped;

    protected ConnectedTest()
    {
        IniSettings.LoadData("Pellan");
        GELog.Initialize();
        GameConfig.Initialize();
        backend = LocalBackend.StartAsync(new BackendOptions { DataFolder = folder, Clock = App.Clock, Seed = 1 }, default).GetAwaiter().GetResult();
        NetworkUtility.UseLocalServer(backend.Port, backend.CertificateFingerprint, BackendKeys.ReadSigningKey(folder));
        Manager = App.Stage.Root.New("startup").Add<StartupManager>();
        var book = FeatureBook.Open(Features.All);
        foreach (var (name, build) in book.Scenes) App.Stage.Scenes.Register(name, build);
        foreach (var step in (StartupStep[])[StartupStep.Relays, StartupStep.Settings, StartupStep.Validators, StartupStep.Maintenance]) Start(book, step);
        Backend.ClearJournal();
    }

    protected StartupManager Manager { get; }
    protected BackendControls Backend => backend.Controls;

    /// <summary>What the backend was asked for, oldest first.</summary>
    protected IEnumerable<JournalEntry> Asked(string route) => Backend.Journal.Where(entry => entry.Route == route);

    protected void Start(FeatureBook book, StartupStep step)
    {
        foreach (var row in book.StartupOf(step)) row.Register(Manager, []);
        App.Await(() => Manager.StartupRegisteredSystemsAsync());
    }

    /// <summary>Signs a new guest in, as the start-up does before everything that needs somebody.</summary>
    protected JwtData SignIn()
    {
        var guest = App.Await(() => AuthorizationService.Instance.RegisterGuest()).Data!;
        AuthorizationManager.UpdateJwt(guest, updatePlayerPrefs: true);
        Manager.PreAuthStartupCompleted = true;
        Backend.ClearJournal();
        return guest;
    }

    protected void StopBackend()
    {
        if (isStopped) return;
        isStopped = true;
        // away from this thread, which is the scene's: whatever came back to it would wait for ever
        Task.Run(async () => await backend.DisposeAsync()).GetAwaiter().GetResult();
    }

    public override void Dispose()
    {
        base.Dispose();
        StopBackend();
        Directory.Delete(folder, recursive: true);
    }
}

/// <summary>A service as features write them.</summary>
sealed class PeopleService : Service<PeopleService>
{
    public const string FindOne = "users://profiles/find_one", FindMany = "users://profiles/find";

    readonly IdLookup<Person> lookup;

    public PeopleService() => lookup = new(Fetch);

    public async Task<ServiceResult<Dictionary<string, Person>>> Fetch(IReadOnlyCollection<string> ids, CancellationToken token = default)
    {
        var found = await Post<People>(FindMany, new ById(ids), token);
        return found.With(found.Data?.Profiles.ToDictionary(person => person.Id));
    }

    public Task<ServiceResult<OnePerson>> Find(string id, CancellationToken token = default, int? timeout = null) =>
        Post<OnePerson>(FindOne, new ById([id]), token, timeout);

    public Task<ServiceResult<Dictionary<string, Person>>> Find(string[] ids, CancellationToken token = default) => lookup.Get(ids, token);

    public sealed record Person(string Id, int Coins);
    public sealed record OnePerson(Person? Profile);
    public sealed record People(List<Person> Profiles);

    sealed class ById : PagedRequest
    {
        public ById(IReadOnlyCollection<string> ids) => AddFilter("id", ids.Count == 1 ? ids.First() : ids);
    }
}
