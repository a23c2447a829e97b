using System.Diagnostics;
using Velkor.Testing;

namespace Velkor.Backend.Soak;

internal static class StartRun
{
    public static async Task<int> Run()
    {
        var folder = Directory.CreateTempSubdirectory("velkor-start-").FullName;
        foreach (var kind in new[] { "first run of all, cold process", "second start, warm process", "third start, warm process" })
        {
            var watch = Stopwatch.StartNew();
            await using var backend = await LocalBackend.StartAsync(new BackendOptions { DataFolder = folder, Clock = TimeProvider.System }, default);
            var listening = watch.ElapsedMilliseconds;
            using var client = SignedClient.For(backend, folder, TimeProvider.System);
            await client.Get("discovery://on_app_opened");
            Console.WriteLine($"{kind}: listening after {listening} ms, first answer after {watch.ElapsedMilliseconds} ms");
        }
        Directory.Delete(folder, recursive: true);
        return 0;
    }
}
