namespace Velkor.Backend.Soak;

/// <summary>How long a backend needs in a new process until it listens: at the very first run, and later ones.</summary>
internal static class StartRun
{
    const int Starts = 15;

    public static async Task<int> Run()
    {
        var folder = Directory.CreateTempSubdirectory("velkor-start-").FullName;
        var times = new List<double>();
        for (var start = 0; start <= Starts; start++)
        {
            using var server = await ServerProcess.Start("serve", folder);
            times.Add(server.StartTime.TotalMilliseconds);
            await server.Kill();
        }
        Directory.Delete(folder, recursive: true);
        Console.WriteLine($"first run {times[0]:N0} ms, later ones {times.Skip(1).Order().ElementAt(Starts / 2):N0} ms");
        return 0;
    }
}
