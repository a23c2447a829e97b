using System.Globalization;
using Velkor.Authorization;
using Velkor.Services.Authorization;

namespace Velkor;

/// <summary>
/// The boot, from the first scene to the first screen. What starts in each step stands in the features' own announcements; the order of the
/// steps, and what runs beside what, stands here.
/// </summary>
public sealed class StartupSequence : Component
{
    const float SceneShare = 5;

    readonly Dictionary<StartupStep, Task> steps = [];
    readonly FeatureBook book = FeatureBook.Current;
    StartupManager manager = null!;
    Task splash = Task.CompletedTask;
    int retryAttempts, retryDelay;

    protected override void OnCreate()
    {
        manager = Owner.GetOrAdd<StartupManager>();
        if (SceneAlone is null) splash = ShowSplashAsync();
    }

    /// <summary>A scene to be opened alone, without the boot around it.</summary>
    public string? SceneAlone { get; init; }

    /// <summary>A scene alone finds a guest when nobody has been here yet.</summary>
    public bool BringsGuest { get; init; }

    protected override void OnStart() => Run(_ => SceneAlone is { } scene ? OpenAloneAsync(scene) : StartupAsync());

    /// <summary>Starts what any scene may ask for and opens the scene. Whoever was signed in here still is.</summary>
    async Task OpenAloneAsync(string scene)
    {
        await RunStep(StartupStep.Relays);
        await RunStep(StartupStep.Settings);
        await DoWork(StartupMoment.SettingsRead);
        foreach (var step in (StartupStep[])[StartupStep.Validators, StartupStep.Maintenance, StartupStep.Navigation, StartupStep.Shell]) await RunStep(step);
        await LoadScenesAsync("PreInitializationStartupScenes");
        if (BringsGuest && string.IsNullOrEmpty(QurelPlayerPrefs.p_VorsaneToken.p_Value) && (await AuthorizationService.Instance.RegisterGuest()).Data is { } guest)
            AuthorizationManager.UpdateJwt(guest, updatePlayerPrefs: true);
        if (!string.IsNullOrEmpty(QurelPlayerPrefs.p_VorsaneToken.p_Value))
        {
            await SignInAsync();
            await steps[StartupStep.Profile];
            await RunStep(StartupStep.Features);
            await RunStep(StartupStep.SecondFeatures);
        }
        await Stage.Scenes.Load(scene).Task;
    }

    async Task StartupAsync()
    {
        manager.Log($"====== STARTUP MANAGER ====== START at time=<b><color=red>{ExtendedTime.realtimeSinceStartup:F3}</color></b>");
        await RunStep(StartupStep.Relays);
        await RunStep(StartupStep.Settings);
        await DoWork(StartupMoment.SettingsRead);
        await RunStep(StartupStep.Validators);
        retryAttempts = ConfigManager.Get(ConfigSection.UI, "DefaultServerRetryAttempts", 3);
        retryDelay = (int)(ConfigManager.Get(ConfigSection.UI, "DefaultServerRetryDelay", 2f) * 1000);
        Begin(StartupStep.ContentDownload);
        Begin(StartupStep.Content);
        Begin(StartupStep.Maintenance, withRetries: false);
        await RunStep(StartupStep.Navigation);
        var preInitialization = LoadScenesAsync("PreInitializationStartupScenes");
        Begin(StartupStep.OnlineServices);
        manager.ReportStart();
        await RunStep(StartupStep.DeepLinks);
        await RunStep(StartupStep.AttributedLinks);
        await RunStep(StartupStep.Shell, withRetries: true);
        await manager.AwaitTask(steps[StartupStep.Maintenance], "maintenanceModeManagerTask");

        // somebody who must sign in first needs the popups and the loading sign before anything else
        var isNew = string.IsNullOrEmpty(QurelPlayerPrefs.p_VorsaneToken.p_Value);
        if (isNew) await manager.AwaitTask(Task.WhenAll(splash, steps[StartupStep.Content], preInitialization), "[splash, content, PreInitializationStartupScenes]");
        if (isNew && ConfigManager.Get(ConfigSection.Config, "StartPerformanceManagementOnLogin", true)) PerformanceManager.Instance?.StartMonitor();
        await SignInAsync();

        var postInitialization = LoadWithContentAsync("PostInitializationStartupScenes");
        Begin(StartupStep.Features);
        Begin(StartupStep.SecondFeatures);
        await manager.AwaitTask(steps[StartupStep.Features], "baseSystemsTask");
        await DoWork(StartupMoment.FeaturesStarted);
        var baseInitialization = LoadScenesAsync("BaseInitializationStartupScenes", 0);
        var notifications = StartNotificationsAsync();
        Begin(StartupStep.Activity);
        await manager.AwaitTask(Task.WhenAll(steps[StartupStep.Content], preInitialization, postInitialization, steps[StartupStep.Activity], steps[StartupStep.Profile]),
            "[contentPacksManagerTask, PreInitializationStartupScenes, PostInitializationStartupScenes, activityManagerTask, profileManagerTask]");
        await manager.ExecTaskAsync(async () => await (await postInitialization).ActivateAsync(), "PostInitializationStartupScenes Activation");
        await manager.AwaitTask(baseInitialization, "BaseInitializationStartupScenes");
        manager.ReportFailedSystems();
        manager.LateTasks = manager.NotificationsCanBeActivated.IsCompleted ? [steps[StartupStep.SecondFeatures], notifications] : [steps[StartupStep.SecondFeatures]];
        if (!await DoWork(StartupMoment.FirstScreen)) manager.ShowFailure?.Invoke();
        manager.Finish();
        await manager.AwaitTask(splash, "splash");
        if (SplashScreenController.Instance is { } shown) await shown.HideAsync();
        if (Stage.Scenes.Find(SceneNames.Splash) is { } scene) await Stage.Scenes.Unload(scene);
        await DoWork(StartupMoment.Finished);
        manager.LogTimes();
        manager.Report("startup.complete", new()
        {
            ["duration"] = ExtendedTime.realtimeSinceStartup.ToString("F3", CultureInfo.InvariantCulture),
            ["ftue"] = isNew.ToString(),
        });
    }

    /// <summary>Ends when somebody is signed in. Signing in needs the manager of their profile, whose own start waits for it in turn.</summary>
    async Task SignInAsync()
    {
        Begin(StartupStep.SignIn);
        Begin(StartupStep.Profile);
        await manager.AwaitTask(steps[StartupStep.SignIn], "authorizationManagerTask");
        manager.CompletePreAuthStartup();
    }

    /// <summary>Whoever has to wait with notifications, for the sake of somebody new, holds up nothing else.</summary>
    async Task StartNotificationsAsync()
    {
        await manager.NotificationsCanBeActivated;
        await RunStep(StartupStep.Notifications);
        await RunStep(StartupStep.PushNotifications);
    }

    async Task ShowSplashAsync()
    {
        await StartupScenes.Load(manager, [SceneNames.Splash]).LoadedAsync(0);
        manager.ShowLoadingProgress = percent => SplashScreenController.Instance?.SetProgress(percent);
        manager.SetLoadingBar(0);
    }

    Task LoadScenesAsync(string setting, float share = SceneShare) => StartupScenes.Load(manager, Configured(setting)).LoadedAsync(share);

    /// <summary>Loads scenes that may show what is downloaded first. They stay out of sight.</summary>
    async Task<StartupScenes> LoadWithContentAsync(string setting)
    {
        await manager.AwaitTask(steps[StartupStep.Content], "contentPacksManagerTask");
        var scenes = StartupScenes.Load(manager, Configured(setting), isDeferred: true);
        await scenes.LoadedAsync(SceneShare);
        return scenes;
    }

    static IEnumerable<string> Configured(string setting) =>
        (ConfigManager.GetArray<string>(ConfigSection.Scenes, setting) ?? []).Where(name => name.Length > 0).Select(SceneNames.BuildSceneName);

    /// <summary>Starts a step and goes on; later steps can wait for it.</summary>
    void Begin(StartupStep step, bool withRetries = true)
    {
        Register(step);
        steps[step] = withRetries ? manager.StartupRegisteredSystemsAsync(retryAttempts, retryDelay) : manager.StartupRegisteredSystemsAsync();
    }

    Task RunStep(StartupStep step, bool withRetries = false)
    {
        Register(step);
        return withRetries ? manager.AwaitStartupRegisteredSystemsAsync(retryAttempts, retryDelay) : manager.AwaitStartupRegisteredSystemsAsync();
    }

    void Register(StartupStep step)
    {
        foreach (var row in book.StartupOf(step))
            row.Register(manager, row.WaitsFor is { } before && steps.TryGetValue(before, out var task) ? [task] : []);
    }

    /// <summary>Does one after the other, also after a failure, and says whether all went well.</summary>
    async Task<bool> DoWork(StartupMoment moment)
    {
        var isDone = true;
        foreach (var work in book.WorkAt(moment)) isDone &= await manager.ExecTaskAsync(work.Do, work.Name, work.LoadingProgress);
        return isDone;
    }
}
