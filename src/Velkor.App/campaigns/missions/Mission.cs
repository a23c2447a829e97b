using Velkor.Redemption;

namespace Velkor.Missions;

public enum MissionStatus { InProgress, Claimable, Claimed, NotAvailable, Achieved }

public enum MissionPeriodicity { None, Daily, Weekly, Monthly, Yearly, Foreverly }

/// <summary>Something that the person is asked to do.</summary>
public sealed class Mission(QuestInstanceData data)
{
    QuestDefinitionData? Definition => data.QuestDefinition;
    IReadOnlyList<QuestTaskData> Tasks => data.TaskInstances ?? [];

    public string InstanceId => data.Id;
    public bool IsFtue => Definition?.IsFtue == true;

    /// <summary>Where it can be done.</summary>
    public string? Deeplink => Definition?.DeepLink;

    public Redeemable Redeemable { get; } = new(data.QuestDefinition?.Redeemable, null);

    public MissionStatus Status => data.Status switch
    {
        "in_progress" => MissionStatus.InProgress,
        "claimable" => MissionStatus.Claimable,
        "claimed" => MissionStatus.Claimed,
        "achieved" => MissionStatus.Achieved,
        _ => MissionStatus.NotAvailable,
    };

    public MissionPeriodicity Periodicity => Definition?.Periodicity switch
    {
        "daily" => MissionPeriodicity.Daily,
        "weekly" => MissionPeriodicity.Weekly,
        "monthly" => MissionPeriodicity.Monthly,
        "yearly" => MissionPeriodicity.Yearly,
        _ => MissionPeriodicity.Foreverly,
    };

    // a task that names several things is done with each of them
    public int CurrentCount => Tasks.Sum(static task => task.CompletedCount * TimesOf(task));
    public int TotalCount => Tasks.Sum(static task => (task.TaskDefinition?.RequiredCount ?? 0) * TimesOf(task));

    static int TimesOf(QuestTaskData task) => Math.Max(1, task.TaskDefinition?.TrackedIds?.Count ?? 0);

    /// <summary>What the backend calls it; otherwise what is to be done, in the language of the moment.</summary>
    public string Title => Definition?.Title is { Length: > 0 } title ? title
        : I2Loc.GetPlural($"Missions/DO_{Tasks.FirstOrDefault()?.TaskDefinition?.TrackedType?.ToUpperInvariant()}", TotalCount);
}
