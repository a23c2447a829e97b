namespace Velkor;

/// <summary>The way to the backend, and what the backend can make of the app's screen.</summary>
public sealed class NetFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.System<ForceUpdateManager>(StartupStep.Settings, 2);
        book.System<ValidationManager>(StartupStep.Validators, 1);
        book.System<MaintenanceModeManager>(StartupStep.Maintenance, 1, SystemStartupType.CRITICAL, loadingProgress: 3);
        book.ComponentSystem<WebSocketManager>(StartupStep.Features, 22);
        book.At(StartupMoment.FeaturesStarted, 1, "MaintenanceModeManager Initialization",
            static () => MaintenanceModeManager.Existing.Init());
        book.At(StartupMoment.FeaturesStarted, 2, "WebSocketManager", static () => WebSocketManager.Instance?.Register());
        book.Scene(SceneNames.MaintenanceMode, InterruptionScenes.BuildMaintenance);
        book.Scene(SceneNames.ForceUpdate, InterruptionScenes.BuildForceUpdate);
    }
}
