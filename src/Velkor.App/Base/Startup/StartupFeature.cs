namespace Velkor;

/// <summary>The boot itself, with the scenes that accompany it.</summary>
public sealed class StartupFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.ComponentSystem<SceneConfig>(StartupStep.Shell, 6);
        book.System<DiscoveryManager>(StartupStep.Features, 2, SystemStartupType.MAJOR, loadingProgress: 2);
        book.Scene(SceneNames.Boot, scene => scene.New("Startup").Add<StartupSequence>());
        book.Scene(SceneNames.Splash, SplashScene.Build);
        book.Scene(SceneNames.Loading, LoadingManager.BuildScene);
        book.Scene(SceneNames.Transition, TransitionScene.Build);
        book.At(StartupMoment.SettingsRead, 2, "QualityManager", static () =>
        {
            var quality = AppRun.Current.Stage.Root.New("Quality");
            quality.Add<QualityManager>().Initialize();
            quality.Add<PerformanceManager>();
        });
        book.At(StartupMoment.Finished, 1, "PerformanceManager", static () => PerformanceManager.Existing.StartMonitor());
        book.At(StartupMoment.SettingsRead, 3, "LocalizationManager", LocalizationManager.Instance.Init, 3);
    }
}
