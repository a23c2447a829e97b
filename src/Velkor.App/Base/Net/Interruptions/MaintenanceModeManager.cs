using Velkor.Services;

namespace Velkor;

/// <summary>
/// While the backend is closed for maintenance, a screen says so, and the backend is asked every half a minute whether it is open again.
/// The start-up and all popups wait meanwhile.
/// </summary>
public sealed class MaintenanceModeManager : StartupSingleton<MaintenanceModeManager>, IStartupSystemAsync
{
    const string MaintenanceModeEndpoint = "discovery://maintenance_mode";
    const float SecondsBetweenPings = 30;

    bool isInitialized;
    bool isAsking;

    /// <summary>No value before the start of this manager.</summary>
    public bool? ShowingMaintenanceMode { get; internal set; }

    /// <summary>Asks once in the background: a closed backend shows the screen as soon as it answers.</summary>
    public Task<bool> StartupAsync()
    {
        ShowingMaintenanceMode ??= false;
        CheckForMaintenanceMode();
        return Task.FromResult(ShowingMaintenanceMode == false);
    }

    /// <summary>
    /// The first screen is about to open. From now on the app goes home when maintenance ends; before, the start-up simply goes on.
    /// </summary>
    public void Init() => isInitialized = true;

    /// <summary>Asks the backend whether it is closed, when one of the older ones has said that it is not there.</summary>
    public void CheckForMaintenanceMode()
    {
        if (ShowingMaintenanceMode == true || isAsking) return;
        isAsking = true;
        RoutineManager.Start(async token =>
        {
            await PingServerForMaintenanceMode(token);
            isAsking = false;
        });
    }

    public void EnableMaintenanceMode()
    {
        if (ShowingMaintenanceMode == true) return;
        AppRun.Current.Log.Info("Activated Maintenance Mode");
        ShowingMaintenanceMode = true;
        RoutineManager.Start(async token =>
        {
            var screen = await Takeover.Show(SceneNames.MaintenanceMode);
            while (await PingServerForMaintenanceMode(token)) await Wait.RealSeconds(SecondsBetweenPings, token);
            PopupManager.Instance?.ClearAllButWords();
            if (screen is not null) await AppRun.Current.Stage.Scenes.Unload(screen);
            ShowingMaintenanceMode = false;
            AppRun.Current.Log.Info("Deactivated Maintenance Mode");
            if (isInitialized) NavigationManager.Instance?.ReturnHome();
        });
    }

    // No answer at all counts as the end: whatever is asked for next shows how things are.
    static async Task<bool> PingServerForMaintenanceMode(CancellationToken token)
    {
        var info = await NetworkUtility.CreateGetWebRequest<Response>(MaintenanceModeEndpoint)!.SendAsync(token);
        return info?.Response?.Error?.QurelCode == ErrorCodes.MAINTENANCE_MODE;
    }
}

/// <summary>Notices on any answer that the backend is closed.</summary>
sealed class MaintenanceModeValidator : IValidator
{
    public Task<ValidationResult> ValidateRequestAsync(VelkorWebRequest request) => Task.FromResult(ValidationResult.Valid);

    public Task<ValidationResult> ValidateResponseAsync(VelkorWebRequest request, Response? response)
    {
        if (request.Server != NetworkUtility.Server.Vorsane)
        {
            if (request.Sending.ResponseCode == ErrorCodes.SERVICE_UNAVAILABLE) MaintenanceModeManager.Instance?.CheckForMaintenanceMode();
        }
        else if (response is { HttpStatusCode: ErrorCodes.MAINTENANCE_OR_UPDATE, Error.QurelCode: ErrorCodes.MAINTENANCE_MODE })
            MaintenanceModeManager.Instance?.EnableMaintenanceMode();
        return Task.FromResult(ValidationResult.Valid);
    }
}
