using BenchmarkDotNet.Attributes;
using Velkor.Testing;

namespace Velkor.Benchmarks;

/// <summary>Opening a screen and going back, with both transitions; drawing apart. Each should stay far under 100 ms.</summary>
[MemoryDiagnoser]
public class ScreenChange
{
    AppDriver app = null!;

    [GlobalSetup]
    public void SetUp()
    {
        app = new AppDriver();
        app.PrepareApp().StartAsGuest();
    }

    [Benchmark]
    public void ThereAndBack()
    {
        Navigator.Open(LayoutDefinitions.GetMissionsScreen());
        app.Until(() => !NavigationManager.Existing.Navigating);
        Navigator.NavigateBack();
        app.Until(() => !NavigationManager.Existing.Navigating);
    }

    [GlobalCleanup]
    public void CleanUp() => app.Dispose();
}
