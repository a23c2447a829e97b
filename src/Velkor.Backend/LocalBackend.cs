using System.Net.Security;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Microsoft.AspNetCore.Http;
using Velkor.Backend.Accounts;
using Velkor.Backend.Collection;
using Velkor.Backend.Controls;
using Velkor.Backend.Core;
using Velkor.Backend.Documents;
using Velkor.Backend.Events;
using Velkor.Backend.Hosting;
using Velkor.Backend.Pictures;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend;

/// <summary>The server side of the app, for a person who runs the app by themselves. It listens on this machine only.</summary>
public sealed class LocalBackend : IAsyncDisposable
{
    readonly Action<string> log;
    readonly StateFolder folder;
    readonly Sessions sessions;
    readonly CancellationTokenSource stopping = new();
    readonly EventHub events;
    readonly Alarm alarm;
    readonly AccessTokens tokens;
    readonly RouteTable routes = new();
    readonly RequestPipeline pipeline;
    readonly PageHost pages;
    readonly ContentHost content;
    readonly ControlRoutes controlRoutes;
    LoopbackServer? server;
    X509Certificate2? certificate;

    LocalBackend(BackendOptions options, StateFolder folder)
    {
        log = options.Log;
        this.folder = folder;
        var state = folder.State;
        var signingKey = BackendKeys.ReadSigningKey(options.DataFolder, options.Log);

        events = new EventHub(options.Clock, options.SendsEvent);
        var random = new RandomSource(options.Seed);
        var lifetimes = new TokenLifetimes();
        var core = new CoreBackend();
        var secret = state.SetUp(store =>
        {
            Migrations.Run(store, core, folder.CopiesBeforeUpdate);
            store.Listener = news => _ = events.Send(news);
            return Secrets.Read(store, "tokens", random);
        });
        tokens = new AccessTokens(secret, lifetimes);
        sessions = new Sessions(tokens, secret, random, lifetimes);

        var agenda = new Agenda(options.Log, options.BuiltAt);
        var accounts = new AccountsBackend(sessions, new ProviderProof(signingKey), random, options.LinkHost);
        Features = FeatureList.Make(core, accounts);
        state.SetUp(store => Migrations.CheckNames(store, Features.Select(static feature => feature.Name)));
        foreach (var feature in Features)
        {
            state.SetUp(store => Migrations.Run(store, feature, folder.CopiesBeforeUpdate));
            feature.AddRoutes(routes);
            feature.AddDueWork(agenda);
        }
        state.SetUp(store =>
        {
            store.Agenda = agenda;
            store.Heard = (heard, deed) =>
            {
                foreach (var feature in Features) feature.Hear(heard, deed);
            };
        });

        var journal = new Journal();
        var requestState = new RequestState(state, agenda, options.Log);
        Controls = new BackendControls(options.Clock, tokens, lifetimes, events, state, journal);
        alarm = new Alarm(options.Clock, agenda, events, () => Controls.Now, () => requestState.CatchUp(Controls.Now), options.Log);
        state.Committed += alarm.Set;
        events.Joined = alarm.Set;
        var guard = new RequestGuard(signingKey);
        state.SetUp(store => Nonces.Recall(store, guard));
        pipeline = new RequestPipeline(routes, guard, tokens, requestState, Controls, journal, options);
        pages = new PageHost(requestState, Controls);
        content = new ContentHost(new PicturePack(
            options.Pictures?.Invoke(options) ?? new PictureLibrary(Path.Combine(options.DataFolder, "pictures"), options.Log)));
        controlRoutes = new ControlRoutes(Controls, signingKey);
    }

    public int Port => server!.Port;

    /// <summary>SHA-256 of the certificate, in hexadecimal digits. Clients accept this certificate and no other.</summary>
    public string CertificateFingerprint => certificate!.GetCertHashString(HashAlgorithmName.SHA256);

    public Uri Address => new($"https://localhost:{Port}/");

    public BackendControls Controls { get; }

    internal IEnumerable<Route> Routes => routes.All;

    internal IReadOnlyList<IFeature> Features { get; }

    /// <summary>
    /// Gives somebody new tokens when the stored one is worth nothing here: after a copy of the database or of the app's files has taken the
    /// place of newer ones. Guests have neither name nor password, and a forgotten password cannot be replaced, so whoever owns this folder is
    /// taken at their word. Nothing when the stored token will do, or nobody was signed in with it.
    /// </summary>
    public Task<(string Access, string Refresh)?> Readmit(string profile, string refreshToken) => Background.Run(async () =>
        folder.State.Read(store => sessions.IsAccepted(store, refreshToken, Controls.Now))
            ? null
            : await folder.State.Change(static _ => { }, store => sessions.StartAgain(store, profile, refreshToken, Controls.Now)));

    /// <summary>Starts a backend. It runs on threads of its own choice, whatever thread the caller stands on.</summary>
    /// <exception cref="StateException">The stored state cannot be used.</exception>
    public static Task<LocalBackend> StartAsync(BackendOptions options, CancellationToken token) => Background.Run(async () =>
    {
        try
        {
            return await Start(options, token);
        }
        catch (Exception exception) when (StateFolder.Explain(exception, options) is { } explained)
        {
            throw explained;
        }
    });

    public async ValueTask DisposeAsync()
    {
        await stopping.CancelAsync();
        await alarm.DisposeAsync();
        if (server is not null) await server.DisposeAsync();
        await folder.DisposeAsync();
        certificate?.Dispose();
        stopping.Dispose();
    }

    // Listener, state and certificate get ready side by side. Preparing the certificate for its first use reads all root
    // certificates of the system, which takes longer than everything else; nobody waits for it before the first connection.
    static async Task<LocalBackend> Start(BackendOptions options, CancellationToken token)
    {
        BackendKeys.MakeFolder(options.DataFolder);
        var certificate = Background.Run(() => Task.FromResult(BackendKeys.ReadCertificate(options.DataFolder, options.Log)));
        var presented = Background.Run(async () => SslStreamCertificateContext.Create(await certificate, null, offline: true));
        var ready = new TaskCompletionSource<LocalBackend>(TaskCreationOptions.RunContinuationsAsynchronously);
        var listening = Background.Run(() => LoopbackServer.Start(presented, options.Port, async http => await (await ready.Task).Answer(http), token));
        StateFolder? folder = null;
        try
        {
            folder = StateFolder.Open(options);
            var backend = new LocalBackend(options, folder) { certificate = await certificate, server = await listening };
            ready.SetResult(backend);
            var now = options.Clock.GetUtcNow();
            Background.Run(() => BinderRoutes.Prepare(options.Edition, now), options.Log);
            return backend;
        }
        catch
        {
            ready.TrySetCanceled(CancellationToken.None);
            if (folder is not null) await folder.DisposeAsync();
            await Task.WhenAny(listening);
            if (listening.IsCompletedSuccessfully) await listening.Result.DisposeAsync();
            throw;
        }
    }

    async Task Answer(HttpContext http)
    {
        try
        {
            await Dispatch(http);
        }
        catch (Refusal refusal)
        {
            http.Response.StatusCode = refusal.Status;
        }
        catch (Exception exception) when (!http.RequestAborted.IsCancellationRequested)
        {
            // The web server answers with a bare 500 and tells nobody.
            log($"{http.Request.Method} {http.Request.Host}{http.Request.Path} failed: {exception}");
            throw;
        }
    }

    Task Dispatch(HttpContext http)
    {
        var name = ServiceAddress.RouteOf(http.Request.Host.Host, http.Request.Path is { HasValue: true, Value: var path } ? path : "/");
        if (name.StartsWith(ServiceAddress.Content, StringComparison.Ordinal)) return AnswerContent(http, name);
        if (name.StartsWith(ServiceAddress.Documents, StringComparison.Ordinal)) return DocumentHost.Answer(http, name[ServiceAddress.Documents.Length..]);
        if (name.StartsWith(ServiceAddress.Controls, StringComparison.Ordinal)) return controlRoutes.Answer(http, name[ServiceAddress.Controls.Length..]);
        if (HttpMethods.IsGet(http.Request.Method) && routes.FindPage(name) is { } page) return pages.Answer(http, name, page);
        return name.StartsWith(ServiceAddress.Events, StringComparison.Ordinal) ? OpenEvents(http) : pipeline.Answer(http, name);
    }

    async Task AnswerContent(HttpContext http, string name)
    {
        await Controls.Hold(name, null, http.RequestAborted);
        var failure = Controls.TakeFailure(name, null);
        if (Controls.LosesContent || failure is { LosesAnswer: true }) http.Abort();
        else if (failure is not null) http.Response.StatusCode = failure.Status;
        else await content.Answer(http, name[ServiceAddress.Content.Length..]);
    }

    async Task OpenEvents(HttpContext http)
    {
        var profile = tokens.Check(http.Request.Headers[AccessTokens.HeaderName].ToString(), Controls.Now);
        if (profile is null || !http.WebSockets.IsWebSocketRequest)
        {
            http.Response.StatusCode = profile is null ? StatusCodes.Status401Unauthorized : StatusCodes.Status400BadRequest;
            return;
        }
        await events.Serve(http.WebSockets.AcceptWebSocketAsync, profile, http.Request.Headers[Call.DeviceHeader].ToString(), stopping.Token);
    }
}
