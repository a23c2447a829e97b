using Velkor.Core.AdjustableVisuals;
using Velkor.UI;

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
        // the first sounds that are made take longer than a frame
        book.At(StartupMoment.Finished, 2, "first sounds", static () => Sounds.Prepare((Sound.Press, 0), (Sound.LevelUp, 0), (Sound.Trophy, 0)));
    }
}
