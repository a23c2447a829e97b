using System.Diagnostics;

namespace Velkor.Benchmarks;

/// <summary>Programs as people get them: compiled before they run.</summary>
static class Published
{
    static readonly string folder = Path.Combine(Path.GetTempPath(), "velkor-bars");

    /// <summary>Whether this program was published with the others, and not started from its repository.</summary>
    public static bool IsThis => AppContext.BaseDirectory.StartsWith(folder, StringComparison.Ordinal);

    public static string Program(string name) => Path.Combine(folder, name, name == "Velkor.Desktop" ? "velkor" : name);

    public static string Repository
    {
        get
        {
            var root = new DirectoryInfo(AppContext.BaseDirectory);
            while (!File.Exists(Path.Combine(root.FullName, "Velkor.slnx"))) root = root.Parent ?? throw new InvalidOperationException("This program does not lie in its repository.");
            return root.FullName;
        }
    }

    public static void Make(params string[] projects)
    {
        foreach (var project in projects)
        {
            string[] words = ["publish", project, "-c", "Release", "-p:PublishReadyToRun=true", "-v", "quiet", "--nologo", "-o", Path.Combine(folder, Path.GetFileName(project))];
            using var process = Process.Start(new ProcessStartInfo("dotnet", words) { WorkingDirectory = Repository })!;
            process.WaitForExit();
            if (process.ExitCode != 0) throw new InvalidOperationException($"{project} could not be published.");
        }
    }
}
