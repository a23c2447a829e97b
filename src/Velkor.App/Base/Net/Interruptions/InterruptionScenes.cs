using Material.Icons;
using Velkor.UI;

namespace Velkor;

static class InterruptionScenes
{
    /// <summary>Closes by itself; a ring that turns says that the app keeps asking.</summary>
    public static void BuildMaintenance(SceneObject root)
    {
        var (place, _) = Takeover.Build(
            root, Layer.Maintenance, "forge", MaterialIconKind.Tools, "Common/MAINTENANCE_TITLE", "Interruptions/MAINTENANCE_BODY",
            "Interruptions/HELP", ButtonLook.Paper, () => Addresses.Open(I2Loc.Get("Game/MAINTANANCE_MODE_FAQ")));
        place.AddSpinner(420).Owner.Get<Arc>()!.Width = Space.Half;
    }

    public static void BuildForceUpdate(SceneObject root) =>
        Takeover.Build(
            root, Layer.ForcedUpdate, "box", MaterialIconKind.RocketLaunchOutline, "Interruptions/UPDATE_TITLE", "Common/UPDATE_REQUIRED_BODY_ANDROID",
            "Interruptions/UPDATE", ButtonLook.Main, () => Addresses.Open(GameConfig.ForceUpdateUrl));
}
