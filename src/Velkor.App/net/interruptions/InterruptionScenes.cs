using Material.Icons;
using Velkor.UI;

namespace Velkor;

static class InterruptionScenes
{
    /// <summary>Closes by itself; a ring that turns says that the app keeps asking.</summary>
    public static void BuildMaintenance(SceneObject root)
    {
        var (badge, _) = Takeover.Build(
            root, Layer.Maintenance, MaterialIconKind.Tools, "Common/MAINTENANCE_TITLE", "Interruptions/MAINTENANCE_BODY",
            "Interruptions/HELP", ButtonLook.Plain, () => Addresses.Open(I2Loc.Get("Game/MAINTANANCE_MODE_FAQ")));
        badge.AddSpinner(badge.Transform.Width + Space.Three).Owner.Get<Arc>()!.Width = Space.Half;
    }

    public static void BuildForceUpdate(SceneObject root) =>
        Takeover.Build(
            root, Layer.ForcedUpdate, MaterialIconKind.RocketLaunchOutline, "Interruptions/UPDATE_TITLE", "Common/UPDATE_REQUIRED_BODY_ANDROID",
            "Interruptions/UPDATE", ButtonLook.Main, () => Addresses.Open(GameConfig.ForceUpdateUrl));
}
