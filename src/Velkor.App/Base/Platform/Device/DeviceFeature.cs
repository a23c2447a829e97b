namespace Velkor.Device;

public sealed class DeviceFeature : Feature
{
    public override void Announce(FeatureBook book) => book.System<VibrationManager>(StartupStep.Features, 3);
}
