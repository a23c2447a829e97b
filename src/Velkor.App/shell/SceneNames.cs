namespace Velkor;

/// <summary>The names of the app's scenes. Most exist once for each edition and carry its name.</summary>
public static partial class SceneNames
{
    const string SceneNamesAffix = "-";

    public static string MaintenanceMode => BuildSceneName("MaintenanceMode");
    public static string ForceUpdate => BuildSceneName("ForceUpdate");

    public static string BuildSceneName(string baseName) => GameConfig.BundleString + SceneNamesAffix + baseName;
}
