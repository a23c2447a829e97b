using System.Diagnostics;
using System.Globalization;
using Velkor.Engine;
using Velkor.Guides;
using Velkor.Redemption;

namespace Velkor.Testing;

/// <summary>What a driven run starts with.</summary>
public sealed record AppDriverOptions
{
    public int Seed { get; init; } = 1;
    public CultureInfo Culture { get; init; } = CultureInfo.InvariantCulture;

    /// <summary>Keeps what an earlier run has stored; otherwise each run gets a folder of its own, which goes with it.</summary>
    public string? DataFolder { get; init; }
}

/// <summary>
/// Runs the app without a window, on a clock that only tests move, and acts on it as a person does. The thread that makes a driver is the run's
/// scene thread: a test is a plain method, and waits with <see cref="Until"/> and <see cref="Await"/>.
/// </summary>
public sealed partial class AppDriver : IDisposable
{
    readonly int thread = Environment.CurrentManagedThreadId;
    readonly IDisposable entered;
    readonly string? ownFolder;
    readonly int seed;

    public AppDriver(AppDriverOptions? options = null)
    {
        // Tests that run side by side each block a thread while others work for them; the pool alone would add those one by one, seconds apart.
        ThreadPool.SetMinThreads(100, 100);
        options ??= new AppDriverOptions();
        seed = options.Seed;
        ownFolder = options.DataFolder is null ? Directory.CreateTempSubdirectory("velkor-test-").FullName : null;
        Work = new OrderedWork();
        Clock = new StepClock(Work);
        Run = new AppRun(new RunOptions
        {
            DataFolder = options.DataFolder ?? ownFolder!,
            Clock = Clock,
            Culture = options.Culture,
            Seed = options.Seed,
            WorkOrder = Work,
            LogSink = Hear,
        });
        entered = Run.Enter();
    }

    public AppRun Run { get; }
    public Stage Stage => Run.Stage;

    /// <summary>The backend takes its times from here too.</summary>
    public StepClock Clock { get; }
    public OrderedWork Work { get; }

    /// <summary>How long the last frame really took.</summary>
    public TimeSpan LastFrame { get; private set; }

    /// <summary>
    /// Lets what a test calls on the app go on in the app's frames. xunit has put a context of its own in that place, which waits at the end of a test
    /// until all has run that was left for a later frame: for ever, since there is none.
    /// </summary>
    internal void TakeThread()
    {
        if (Environment.CurrentManagedThreadId == thread && SynchronizationContext.Current != Run.Thread) SynchronizationContext.SetSynchronizationContext(Run.Thread);
    }

    /// <summary>
    /// Runs frames, each a sixtieth of a second of app time after the one before. First everything ends that the last frame has asked of other
    /// threads and of the backend, so its results are there in the next frame.
    /// </summary>
    public void Step(int frames = 1)
    {
        if (Environment.CurrentManagedThreadId != thread)
            throw new AppTestException("A test of the app is a plain method, not an asynchronous one: wait with Until or Await.");
        TakeThread();
        for (; frames > 0; frames--)
        {
            Settle(FrameTime.StepLength);
            using (Run.Enter())
            {
                var from = Stopwatch.GetTimestamp();
                Stage.Step();
                LastFrame = Stopwatch.GetElapsedTime(from);
                if (!WatchesCelebrations) RedemptionCelebrationManager.Instance?.Skip();
                if (!FollowsGuides) GuideManager.Instance?.LetGo();
            }
            FailOnErrors();
        }
    }

    // Results and timers must find the scene's queue, not run right here as if this were the middle of a frame.
    void Settle(TimeSpan time)
    {
        SynchronizationContext.SetSynchronizationContext(null);
        try
        {
            Work.Finish();
            Clock.Advance(time);
        }
        finally
        {
            // What the test itself calls between two frames comes back to the scene thread too. The test framework's own context would wait for it forever.
            SynchronizationContext.SetSynchronizationContext(Run.Thread);
        }
    }

    /// <summary>Lets app time pass.</summary>
    public void Wait(double seconds) => Step((int)Math.Ceiling(seconds / FrameTime.StepLength.TotalSeconds));

    /// <summary>Runs frames until something is true. Gives up after seconds of app time, however long they take.</summary>
    public void Until(Func<bool> condition, double seconds = 10, string? what = null)
    {
        if (!TryUntil(condition, seconds))
            throw new AppTestException($"{what ?? "What the test waits for"} did not come true within {seconds} s of app time. {Describe()}");
    }

    internal bool TryUntil(Func<bool> condition, double seconds)
    {
        var end = Clock.GetUtcNow().AddSeconds(seconds);
        while (!condition())
        {
            if (Clock.GetUtcNow() >= end) return false;
            Step();
        }
        return true;
    }

    /// <summary>Calls the app's own asynchronous code and runs frames until it has ended.</summary>
    public T Await<T>(Func<Task<T>> call, double seconds = 10)
    {
        Task<T> task;
        using (Run.Enter()) task = call();
        Until(() => task.IsCompleted, seconds, "The end of an asynchronous call");
        return task.GetAwaiter().GetResult();
    }

    public void Await(Func<Task> call, double seconds = 10) => Await(async () =>
    {
        await call();
        return true;
    }, seconds);

    /// <summary>Loads a registered scene and runs its first frame.</summary>
    public Scene Open(string scene)
    {
        var load = Stage.Scenes.Load(scene);
        Until(() => load.IsDone, what: $"Loading scene '{scene}'");
        Step();
        return load.Task.Result ?? throw new AppTestException($"Scene '{scene}' could not be loaded.");
    }

    /// <summary>Opens a scene as the command line does: with the server, and the managers that any scene may ask for.</summary>
    public Scene OpenAlone(string scene)
    {
        EnsurePrepared();
        _ = Backend;
        var before = Stage.Scenes.All.Count(loaded => loaded.Name == scene);
        using (Run.Enter()) AppSetup.Open(scene);
        Until(() => Stage.Scenes.All.Count(loaded => loaded.Name == scene) > before, what: $"Opening scene '{scene}' alone");
        Step();
        return Stage.Scenes.All.Last(loaded => loaded.Name == scene);
    }

    /// <summary>Builds something on the stage and runs its first frame.</summary>
    public SceneObject Open(Action<SceneObject> build)
    {
        SceneObject made;
        using (Run.Enter()) made = Stage.Root.Build("test", root => build(root.Fill()));
        Step();
        return made;
    }

    /// <summary>Ends the run, with its goodbyes and the work that they ask for. Fails on errors that the test did not announce.</summary>
    public void Dispose()
    {
        Run.Dispose();
        Settle(TimeSpan.Zero);
        if (backend is not null) OnOtherThread(() => backend.DisposeAsync().AsTask());
        entered.Dispose();
        if (ownFolder is not null) Directory.Delete(ownFolder, recursive: true);
        FailOnErrors();
        FailOnMissingErrors();
    }
}
