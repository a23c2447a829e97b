using System.Diagnostics;
using System.Numerics;
using System.Text.Json;
using Velkor.Engine;
using Velkor.Redemption;

namespace Velkor.Benchmarks;

/// <summary>
/// What people come for is seen for the first time: somebody rests at home and then opens packs, holds a card, spins the wheel and rises a level, in the real
/// window. A graphics driver makes a program for whatever it has never drawn, and keeps it on the disk: so all of it is measured without what it has kept, and
/// then with it.
/// </summary>
static class FirstTimes
{
    /// <summary>With this word alone the program does it, and writes what it has measured.</summary>
    public const string Name = "first-times";

    const int RestsFor = 10;

    /// <summary>Where Mesa keeps programs. Other drivers don't ask, and keep theirs where they like.</summary>
    const string Cache = "MESA_SHADER_CACHE_DIR";

    sealed record Measured(string What, double There, double Median, double Longest);

    public static IEnumerable<Bar> Measure()
    {
        var cache = Directory.CreateTempSubdirectory("velkor-programs-").FullName;
        foreach (var state in new[] { "empty", "warm" })
        {
            var found = Watch(cache);
            var known = Directory.EnumerateFileSystemEntries(cache).Any() ? $"{state} cache" : "the driver's own cache";
            foreach (var (what, there, median, longest) in found)
            {
                var isPack = there > 0;
                yield return new($"{what}, {known}", $"{(isPack ? $"there after {there:F2} s, " : "")}median {median:F1} ms, longest {longest:F0} ms",
                    isPack ? "0.2 s, median 10 ms, longest 50 ms" : "median 10 ms, longest 50 ms", there <= 0.2 && median < 10 && longest <= 50);
            }
        }
        Directory.Delete(cache, recursive: true);
    }

    static List<Measured> Watch(string cache)
    {
        using var process = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, [Name]) { RedirectStandardOutput = true, Environment = { [Cache] = cache } })!;
        var lines = process.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
        process.WaitForExit();
        return process.ExitCode == 0 ? [.. lines.Select(static line => JsonSerializer.Deserialize<Measured>(line)!)] : throw new InvalidOperationException($"The app in its window ended with {process.ExitCode}.");
    }

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("velkor-first-").FullName;
        Func<string, Task> grant = null!;
        AppInWindow.Run(folder, (backend, guest) =>
        {
            grant = what => backend.Controls.Grant(guest.Profile!, what);
            return grant("""{"packs": {"pack-pe272g": 1, "pack-pe271s": 1}, "tickets": 5}""");
        }, async (stage, token) =>
        {
            var person = stage.Root.New("Person").Add<Person>();
            await Wait.RealSeconds(RestsFor, token);
            await person.OpenPack("The first pack", token);
            await person.OpenPack("The second pack", token);
            await person.Spin(token);
            NavigationManager.Existing.NavigateHome();
            await Wait.RealSeconds(2, token);
            person.Begin();
            await grant("""{"xp": 2000}""");
            Navigator.Open(LayoutDefinitions.GetProgressionScreen());
            await Wait.RealSeconds(3, token);
            person.Tell("The first level-up");
        });
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Presses as people do, and counts how long each frame takes.</summary>
    sealed class Person : Component, IAnimated
    {
        const string Touch = "Touch the card";

        readonly List<double> times = [];
        bool isHeld;
        long from;

        protected internal override void OnStart() => Run(async token =>
        {
            while (true)
            {
                await Wait.EndOfFrame(token);
                if (Stage.DrawSeconds > 0) times.Add(Stopwatch.GetElapsedTime(from).TotalMilliseconds);
            }
        });

        public void Animate(float seconds) => from = Stopwatch.GetTimestamp();

        public void Begin() => times.Clear();

        public void Tell(string what, double there = 0)
        {
            var (median, _, longest) = FrameTimes.Sorted(times);
            Console.WriteLine(JsonSerializer.Serialize(new Measured(what, there, median, longest)));
        }

        public async Task OpenPack(string what, CancellationToken token)
        {
            Begin();
            var pressed = Stage.Time.RealSeconds;
            await Press("Open", token);
            await Wait.Until(() => Sees("Tear it open"), token);
            var there = Stage.Time.RealSeconds - pressed;
            await Wait.RealSeconds(1, token);
            await Press("Tear it open", token);
            await Wait.RealSeconds(2, token);
            while (!Sees("Done"))
            {
                await Press("Continue", token);
                await Wait.RealSeconds(1.5, token);
                if (isHeld) continue;
                isHeld = true;
                await Hold(token);
            }
            Tell(what, there);
            Begin();
            await Press("Done", token);
            await Wait.RealSeconds(2, token);
            Tell($"Back from {what.ToLowerInvariant()}");
        }

        async Task Hold(CancellationToken token)
        {
            List<double> opening = [.. times];
            Begin();
            await Press(Sees(Touch) ? Touch : "Look closely", token);
            await Wait.RealSeconds(1.5, token);
            await Press("Close", token);
            await Wait.RealSeconds(1, token);
            Tell("The first card held");
            times.Clear();
            times.AddRange(opening);
        }

        public async Task Spin(CancellationToken token)
        {
            Begin();
            Navigator.Open(LayoutDefinitions.GetArcadeScreen());
            await Wait.RealSeconds(2, token);
            await Press("Spin", token);
            await Wait.Until(static () => RedemptionCelebrationManager.Instance is { IsPlaying: true }, token);
            Tell("The wheel");
            RedemptionCelebrationManager.Existing.Skip();
            await Wait.RealSeconds(1, token);
        }

        SceneObject? Find(string name) => Stage.Drawing.FindSeen().FindLast(item => item.Get<IControl>() is { Role: Role.Button } button && button.Label == name);

        bool Sees(string name) => Find(name) is not null;

        async Task Press(string name, CancellationToken token)
        {
            await Wait.Until(() => Sees(name), token);
            var area = Stage.Drawing.SeenArea(Find(name)!);
            var at = new Vector2(area.MidX, area.MidY) * Stage.PixelScale;
            Stage.Input.Move(0, at);
            Stage.Input.Press(0, at);
            Stage.Input.Release(0, at);
        }
    }
}
