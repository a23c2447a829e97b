using Velkor.Authorization;
using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Services;
using Velkor.Services.Authorization;
using Velkor.Testing;
using static Velkor.NetworkUtility;

namespace Velkor.App.Tests.Net;

/// <summary>An app that has come past its first start-up steps, with a backend of its own on the same clock.</summary>
public abstract class ConnectedTest : AppTest
{
    protected ConnectedTest()
    {
        App.PrepareApp();
        Manager = App.Stage.Root.New("startup").Add<StartupManager>();
        _ = App.Backend;
        Start(StartupStep.Relays);
        Start(StartupStep.Settings);
        Start(StartupStep.Validators);
        Start(StartupStep.Maintenance);
        Backend.ClearJournal();
    }

    protected StartupManager Manager { get; }
    protected BackendControls Backend => App.Backend.Controls;

    /// <summary>What the backend was asked for, oldest first.</summary>
    protected IEnumerable<JournalEntry> Asked(string route) => Backend.Journal.Where(entry => entry.Route == route);

    protected void Start(StartupStep step)
    {
        foreach (var row in FeatureBook.Current.StartupOf(step)) row.Register(Manager, []);
        App.Await(() => Manager.StartupRegisteredSystemsAsync());
    }

    /// <summary>From now on nobody answers where the backend was.</summary>
    protected static void LoseBackend() => WebClient.Current.StandIn = WebClient.Current.StandIn! with { Address = new Uri("https://localhost:1/") };

    /// <summary>Signs a new guest in, as the start-up does before everything that needs somebody.</summary>
    protected JwtData SignIn()
    {
        var guest = App.Await(() => AuthorizationService.Instance.RegisterGuest()).Data!;
        AuthorizationManager.UpdateJwt(guest, updatePlayerPrefs: true);
        Manager.CompletePreAuthStartup();
        Backend.ClearJournal();
        return guest;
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

    public Task<ServiceResult<PersonalInfo>> GetPersonalInfo() => Ask<PersonalInfo>(Server.Morvex, HttpVerb.Get, "auth/fan/personal_info");

    public Task<ServiceResult<Checked>> CheckEmail(string email) => Ask<Checked>(Server.Legacy, HttpVerb.Post, "fan/check_email", new { email });

    public sealed record PersonalInfo(string Email, bool Consent);
    public sealed record Checked(int StatusCode, string? Msg);
    public sealed record Person(string Id, int Coins);
    public sealed record OnePerson(Person? Profile);
    public sealed record People(List<Person> Profiles);

    sealed class ById : PagedRequest
    {
        public ById(IReadOnlyCollection<string> ids) => AddFilter("id", ids.Count == 1 ? ids.First() : ids);
    }
}
