using Velkor.Core.AdjustableVisuals;

namespace Velkor;

public sealed class CoreFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.ComponentSystem<ComponentEventSender>(StartupStep.Relays, 1, SystemStartupType.CRITICAL);
        book.ComponentSystem<RoutineManager>(StartupStep.Relays, 2, SystemStartupType.CRITICAL);
        book.System<GlobalEventDispatcher>(StartupStep.Relays, 3);
        book.ComponentSystem<SystemUtils>(StartupStep.Relays, 4);
        book.ComponentSystem<VelkorExceptionReporter>(StartupStep.Shell, 5);
        book.ComponentSystem<GyroscopeManager>(StartupStep.Shell, 7, SystemStartupType.CRITICAL);
        book.ComponentSystem<BackButtonManager>(StartupStep.Shell, 8);
        book.System<AdjustableVisualManager>(StartupStep.Shell, 12);
        book.System<CrashlyticsManager>(StartupStep.Features, 21);
        book.At(StartupMoment.SettingsRead, 2, "SoundManager", static () => AppRun.Current.Stage.Root.New("Sound").Add<SoundManager>());
        book.At(StartupMoment.SettingsRead, 4, "InGameDebugger", InGameDebugger.Setup);
    }
}
