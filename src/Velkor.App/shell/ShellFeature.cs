namespace Velkor;

/// <summary>What holds the screens together.</summary>
public sealed class ShellFeature : Feature
{
    public override void Announce(FeatureBook book) => book.ComponentSystem<BackButtonManager>(StartupStep.Shell, 8, SystemStartupType.SIGNIFICANT);
}
