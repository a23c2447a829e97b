namespace Velkor;

/// <summary>Points between the steps at which features do what is no system of its own.</summary>
public enum StartupMoment
{
    /// <summary>The settings are there; whatever depends on them alone is set up.</summary>
    SettingsRead,
    /// <summary>Somebody is signed in and the features have started.</summary>
    FeaturesStarted,
    /// <summary>Everything stands: the first screen is opened.</summary>
    FirstScreen,
    /// <summary>The first screen is seen.</summary>
    Finished,
}

/// <summary>Work of a feature at a moment of the start-up.</summary>
public sealed record StartupWork(StartupMoment Moment, int Place, string Name, Func<Task> Do, float LoadingProgress);

/// <summary>Something of the start-up that is worth being counted, with the time at which it happened.</summary>
public sealed record StartupEvent(string Name, DateTime UtcTime, DateTime LocalTime, IReadOnlyDictionary<string, string> Details);

public sealed partial class FeatureBook
{
    readonly List<StartupWork> work = [];

    public IEnumerable<StartupWork> WorkAt(StartupMoment moment) => work.Where(row => row.Moment == moment).OrderBy(row => row.Place);

    /// <summary>Does something at a moment of the start-up, at a place among the others. A failure is logged and the start-up goes on.</summary>
    public void At(StartupMoment moment, int place, string name, Func<Task> work, float loadingProgress = 0) =>
        this.work.Add(new StartupWork(moment, place, name, work, loadingProgress));

    public void At(StartupMoment moment, int place, string name, Action work, float loadingProgress = 0) => At(moment, place, name, () =>
    {
        work();
        return Task.CompletedTask;
    }, loadingProgress);
}
