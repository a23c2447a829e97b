namespace Velkor.App.Tests;

public sealed class StagedStartTests : AppRunTest
{
    readonly StartupManager manager;

    public StagedStartTests() => manager = Stage.Root.New("startup").Add<StartupManager>();

    class Probe(Func<int, bool> start) : IStartupSystemAsync
    {
        public int Starts;
        public bool? Enabled { get; set; }
        public Task<bool> StartupAsync() => Task.FromResult(start(++Starts));
    }

    // the name of a system is that of its class
    sealed class Other(Func<int, bool> start) : Probe(start);

    [Fact]
    public void A_step_tries_again_with_pauses_then_asks_and_goes_on()
    {
        var critical = new Probe(start => start == 6);
        var sound = new Other(_ => true);
        manager.RegisterSystem(critical, SystemStartupType.CRITICAL);
        manager.RegisterSystem(sound);
        var asked = 0;
        Action? confirm = null;
        manager.AskToTryAgain = answer =>
        {
            asked++;
            confirm = answer;
            return true;
        };
        var step = manager.StartupRegisteredSystemsAsync(3, 2000);
        Step(2 * 60 * 3 + 10);
        Assert.Equal((4, 1), (critical.Starts, asked));
        confirm!();
        Step(30);
        Assert.Equal(4, critical.Starts);
        Step(60);
        Assert.Equal(5, critical.Starts);
        Step(130);
        Assert.True(step.IsCompletedSuccessfully);
        Assert.Equal(6, sound.Starts);
        Assert.Contains(Lines, line => line.Text.Contains("STARTING AGAIN system of type=Other"));
    }

    sealed class Late(Task<bool> second) : IStartupSystemAsync
    {
        int starts;
        public bool? Enabled => null;
        public Task<bool> StartupAsync() => ++starts == 1 ? Task.FromResult(false) : second;
    }

    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void A_failure_is_shown_when_no_attempt_is_left(bool comes, int told)
    {
        var second = new TaskCompletionSource<bool>();
        manager.RegisterSystem(new Late(second.Task), SystemStartupType.MAJOR);
        _ = manager.StartupRegisteredSystemsAsync();
        Step(3);
        _ = manager.StartupRegisteredSystemsAsync();
        Step(3);
        var shown = 0;
        manager.ShowFailure = () => shown++;
        manager.ReportFailedSystems();
        Step(3);
        Assert.Equal(0, shown);
        second.SetResult(comes);
        Step(3);
        Assert.Equal(told, shown);
    }

    [Fact]
    public void A_system_of_a_later_step_is_not_taken_along_during_maintenance()
    {
        var maintenance = MaintenanceModeManager.Create();
        maintenance.ShowingMaintenanceMode = true;
        var first = manager.StartupRegisteredSystemsAsync();
        var waiting = new Probe(_ => true);
        manager.RegisterSystem(waiting, SystemStartupType.CRITICAL, 0, first);
        var second = manager.StartupRegisteredSystemsAsync();
        Step(60);
        maintenance.ShowingMaintenanceMode = false;
        Step(30);
        Assert.True(first.IsCompletedSuccessfully && second.IsCompletedSuccessfully);
        Assert.Equal(1, waiting.Starts);
    }

    [Fact]
    public void The_start_is_counted_from_its_beginning()
    {
        var (began, told) = (Clock.Now.UtcDateTime, new List<StartupEvent>());
        Step(60);
        manager.ReportStart();
        manager.ReportTo(told.Add);
        Assert.Equal(began, Assert.Single(told).UtcTime);
    }

    [Fact]
    public void Failures_stay_their_own()
    {
        manager.RegisterSystem(new Probe(_ => throw new InvalidOperationException("broken")), SystemStartupType.MAJOR);
        manager.RegisterSystem(new Other(_ => true) { Enabled = false }, SystemStartupType.CRITICAL);
        manager.RegisterSystem(new Probe(_ => true), SystemStartupType.MINOR, 0, Task.FromException(new IOException("gone")));
        var step = manager.StartupRegisteredSystemsAsync();
        Step(5);
        Assert.True(step.IsCompletedSuccessfully);
        Assert.Equal([false, null, false], manager.RegisteredSystems.Select(system => system.Result));
        manager.Exec(() => throw new InvalidOperationException("work"), "work");
        Assert.Contains(Lines, line => line.Text == "FAILED to start 'work'.");
        Assert.Equal(["Probe"], manager.GetSystemsToStartup(2, 1).Select(system => system.Name));
    }
}
