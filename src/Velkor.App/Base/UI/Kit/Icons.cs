using Material.Icons;

namespace Velkor.UI;

/// <summary>The vector shapes of icons, by kind.</summary>
public static class Icons
{
    /// <summary>Loads the shapes off the scene thread, since the first one costs a frame and more.</summary>
    public static Task Preload() => AppRun.Current.Outside.Run(() => { MaterialIconDataProvider.GetData(MaterialIconKind.Home); });

    public static string Path(MaterialIconKind kind) => MaterialIconDataProvider.GetData(kind);
}
