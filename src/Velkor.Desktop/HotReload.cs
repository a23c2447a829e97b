using System.Reflection.Metadata;
using Velkor.Engine;

[assembly: MetadataUpdateHandler(typeof(Velkor.Desktop.HotReload))]

namespace Velkor.Desktop;

/// <summary>Shows changed code at once in the window that is open, when "dotnet watch" runs the app.</summary>
static class HotReload
{
    static (AppRun Run, string Scene)? shown;

    public static void Follow(AppRun run, string scene) => shown = (run, scene);

    /// <summary>Called by the runtime, on a thread of its own, after it has taken over new code.</summary>
    public static void UpdateApplication(Type[]? changed)
    {
        if (shown is var (run, scene)) run.Thread.Post(() => AppSetup.Rebuild(scene));
    }
}
