using Velkor.Benchmarks;

/// <summary>The runtime looks for it by this name, in no namespace.</summary>
static class StartupHook
{
    public static void Initialize() => StartProfile.Watch();
}
