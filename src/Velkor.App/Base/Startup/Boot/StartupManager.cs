using Velkor.Authorization;

namespace Velkor;

/// <summary>
/// Brings the managers of all features up in numbered steps: each step starts what is registered and not started yet, all at once, and repeats
/// until every critical system stands.
/// </summary>
public sealed partial class StartupManager : ComponentSingleton<StartupManager>
{
    const float MaintenancePollSeconds = 0.1f;

    readonly List<ISystemInfo> registeredSystems = [];
    readonly List<ISystemInfo> startingSystems = [];

    /// <summary>How long each system took to start, in seconds.</summary>
    readonly Dictionary<string, float> startTimes = [];

    /// <summary>The system whose start the running code belongs to.</summary>
    readonly AsyncLocal<Hold?> starting = new();

    int currentSystemsStartupStep = 1;
    double createdAt;
    DateTimeOffset createdTime;

    /// <summary>The first screen stands.</summary>
    public bool IsStarted { get; private set; }

    /// <summary>Signing in is over; from now on requests are checked for expired tokens.</summary>
    public bool PreAuthStartupCompleted { get; private set; }

    /// <summary>
    /// A system that starts shows no popups about its failed requests: the step itself tries again. Whoever else asks, such as somebody who
    /// signs in meanwhile, is told at once.
    /// </summary>
    public bool HoldsErrorPopups => starting.Value is { IsOver: false };

    /// <summary>Seconds since this manager was created.</summary>
    public float StartupTime => (float)(ExtendedTime.realtimeSinceStartup - createdAt);

    /// <summary>What may still be starting when the first screen opens; nobody leaves that screen before it has ended.</summary>
    public IReadOnlyList<Task> LateTasks { get; internal set; } = [];

    /// <summary>Ends when notifications may start. A guide for new people can put its own end here while the features start.</summary>
    public Task NotificationsCanBeActivated { get; set; } = Task.CompletedTask;

    public IReadOnlyList<ISystemInfo> RegisteredSystems => registeredSystems;

    /// <summary>Registers a system that exists already.</summary>
    public void RegisterSystem<T>(T system, SystemStartupType type = SystemStartupType.SIGNIFICANT, float loadingProgress = 0, params Task[] pendingTasks)
        where T : class, IStartupSystemAsync =>
        registeredSystems.Add(new SystemInfo<T>(this, system, type, loadingProgress, pendingTasks, currentSystemsStartupStep));

    /// <summary>Makes a plain manager and registers it.</summary>
    public void RegisterSingletonSystem<T>(SystemStartupType type = SystemStartupType.SIGNIFICANT, float loadingProgress = 0, params Task[] pendingTasks)
        where T : StartupSingleton<T>, IStartupSystemAsync, new() =>
        RegisterSystem(StartupSingleton<T>.Create(), type, loadingProgress, pendingTasks);

    /// <summary>Makes a manager that is a component, on an object of its own below this one, and registers it.</summary>
    public void RegisterComponentSystem<T>(SystemStartupType type = SystemStartupType.SIGNIFICANT) where T : Component, IStartupSystemAsync, new() =>
        RegisterSystem(Owner.New(typeof(T).FullName!).Add<T>(), type);

    /// <summary>What a step starts at an attempt, in the order of registration.</summary>
    public List<ISystemInfo> GetSystemsToStartup(int step, int attempt) => registeredSystems.FindAll(system =>
        // a later step's system may wait for this very step: it must not be taken along
        system.Step <= step && !startingSystems.Contains(system) && system.Enabled != false && system.Result switch
        {
            null => true,
            true => false,
            false => system.StartupType switch
            {
                SystemStartupType.CRITICAL or SystemStartupType.MAJOR => true,
                SystemStartupType.SIGNIFICANT => attempt > 1,
                SystemStartupType.DESIRABLE => system.Step == step,
                _ => false,
            },
        });

    /// <summary>
    /// Runs one step. After a failure it tries again some times, with a pause between; then it asks the person and begins anew. It ends when
    /// every critical system of the step stands.
    /// </summary>
    public Task StartupRegisteredSystemsAsync(int retryAttempts = 0, int retryDelay = 0) =>
        RunStep(currentSystemsStartupStep++, retryAttempts, TimeSpan.FromMilliseconds(retryDelay));

    public Task AwaitStartupRegisteredSystemsAsync(int retryAttempts = 0, int retryDelay = 0)
    {
        var names = string.Join(", ", GetSystemsToStartup(currentSystemsStartupStep, 1).Select(system => system.Name));
        return AwaitTask(StartupRegisteredSystemsAsync(retryAttempts, retryDelay), $"[{names}]");
    }

    async Task RunStep(int step, int retryAttempts, TimeSpan retryDelay)
    {
        List<ISystemInfo>? list = null;
        try
        {
            for (var attempts = 1; ; attempts++)
            {
                await DelayIfMaintenanceModeAsync();
                if (list is null)
                {
                    list = GetSystemsToStartup(step, attempts);
                    startingSystems.AddRange(list);
                }
                if (attempts == 1) PopupManager.Instance?.ForgetServerErrors();
                await Task.WhenAll(list.ConvertAll(system => system.StartupAsync()));
                if (list.TrueForAll(HasNotFailedCritically)) return;
                if (IsSignedOut)
                {
                    // nothing can start for nobody, and no question about it may cover the sign-in
                    await AuthorizationManager.Existing.WaitForLoginFlow().WaitAsync(Alive);
                    attempts = 0;
                }
                else if (attempts <= retryAttempts) await Wait.RealSeconds(retryDelay.TotalSeconds, Alive);
                else
                {
                    await AskToTryAgainAsync();
                    attempts = 0;
                }
            }
        }
        finally
        {
            if (list is not null) startingSystems.RemoveAll(list.Contains);
        }
    }

    /// <summary>Somebody was signed in, and their sign-in has ended since.</summary>
    bool IsSignedOut => PreAuthStartupCompleted && !AuthorizationManager.IsLoggedIn;

    static bool HasNotFailedCritically(ISystemInfo system) =>
        system.Enabled == false || system.StartupType != SystemStartupType.CRITICAL || system.Result == true;

    // Never sooner than a second after the question, so that a double tap does not hammer the backend.
    async Task AskToTryAgainAsync()
    {
        var from = ExtendedTime.realtimeSinceStartup;
        var answered = new TaskCompletionSource();
        if (AskToTryAgain is null) LogError("Failed to startup!");
        else if (AskToTryAgain(() => answered.TrySetResult())) await answered.Task.WaitAsync(Alive);
        await Wait.RealSeconds(Math.Max(0, 1 - (ExtendedTime.realtimeSinceStartup - from)), Alive);
    }

    /// <summary>Asks the person whether to try again, and calls back when they do. Returns false when the question cannot be shown.</summary>
    public Func<Action, bool>? AskToTryAgain { get; set; }

    /// <summary>Waits until maintenance no longer holds everything back.</summary>
    public async Task DelayIfMaintenanceModeAsync()
    {
        while (MaintenanceModeManager.Instance?.ShowingMaintenanceMode == true) await Wait.RealSeconds(MaintenancePollSeconds, Alive);
    }

    /// <summary>Keeps popups about failed requests away from whatever the caller does from here on, until the result is disposed.</summary>
    internal IDisposable HoldErrorPopups() => starting.Value = new Hold { IsOver = IsStarted };

    /// <summary>The system that is being started wants the person to see what fails.</summary>
    public void ShowErrorPopups() => starting.Value?.Dispose();

    internal void NoteStarted(string name, float seconds) => startTimes[name] = seconds;

    protected override void OnCreate()
    {
        base.OnCreate();
        createdAt = ExtendedTime.realtimeSinceStartup;
        createdTime = Stage.Run.Clock.GetUtcNow();
        // one finger does everything; what needs two switches them on for itself
        Stage.Input.Pointers.AllowsSeveral = false;
    }

    sealed class Hold : IDisposable
    {
        public bool IsOver { get; set; }
        public void Dispose() => IsOver = true;
    }
}
