namespace Velkor.Notifications;

/// <summary>The foot of a screen with buttons that people press: while it is seen, banners lie above it.</summary>
/// <param name="height">How far it reaches up from the lower edge of the screen.</param>
public sealed class ClearFoot(float height) : Component
{
    protected override void OnEnable() => ToasterManager.Instance?.Lift(height, true);
    protected override void OnDisable() => ToasterManager.Instance?.Lift(height, false);
}
