using Velkor.Redemption;

namespace Velkor.Missions;

public enum MissionStatus { InProgress, Claimable, Claimed, NotAvailable, Achieved }

public enum MissionPeriodicity { None, Daily, Weekly, Monthly, Yearly, Foreverly }

/// <summary>Something that the person is asked to do.</summary>
public sealed class Mission(QuestInstanceData data)
{
    QuestDefinitionData? Definition => data.QuestDefinition;

    internal QuestInstanceData Data => data;
    public string InstanceId => data.Id;

    /// <summary>What handing it in is called: see <see cref="RewardClaim"/>.</summary>
    public string Press => PressOf(data);

    internal static string PressOf(QuestInstanceData mission) => $"mission {mission.Id}";

    public string DefinitionId => data.QuestDefinitionId ?? "";

    /// <summary>One of the first steps of somebody new.</summary>
    public bool IsFtue => Definition?.IsFtue == true;

    public string Title => Definition?.Title ?? "";
    public string Description => Definition?.ShortDescription ?? "";

    /// <summary>What there is to say beyond a line.</summary>
    public string LongDescription => Definition?.LongDescription ?? "";

    /// <summary>Where it can be done.</summary>
    public string? Deeplink => Definition?.DeepLink;

    /// <summary>By when it must be done, where that is another time than the end of its period.</summary>
    public DateTime? CompletionDeadline => Definition?.CompletionDeadline;

    public DateTime? CompletedAt => data.CompletedAt;

    /// <summary>Until when the reward of an earlier day or week can still be had.</summary>
    public DateTime? ClaimableUntil => data.ClaimableUntil;

    public Redeemable Redeemable { get; } = new(data.QuestDefinition?.Redeemable, null);
    public IReadOnlyList<QuestTaskData> Requirements => data.TaskInstances ?? [];

    public MissionStatus Status => data.Status switch
    {
        "in_progress" => MissionStatus.InProgress,
        "claimable" => RewardClaim.IsTaken(Press) ? MissionStatus.Claimed : MissionStatus.Claimable,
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
    public int CurrentCount => Math.Min(TotalCount, Requirements.Sum(static task => task.CompletedCount * TimesOf(task)));
    public int TotalCount => Requirements.Sum(static task => (task.TaskDefinition?.RequiredCount ?? 0) * TimesOf(task));

    static int TimesOf(QuestTaskData task) => Math.Max(1, task.TaskDefinition?.TrackedIds?.Count ?? 0);
}

/// <summary>What the person was asked to do at a moment, and how long that counts.</summary>
public sealed class MissionList(QuestsData data)
{
    readonly DateTime fetchedAt = AppRun.Current.Clock.GetUtcNow().UtcDateTime;

    public IReadOnlyList<Mission> All { get; } = [.. (data.QuestInstances ?? []).Select(static quest => new Mission(quest))];

    /// <summary>When a period ends; none where that isn't known, or never.</summary>
    public DateTime? EndOf(MissionPeriodicity period) =>
        data.TimeLeft?.TryGetValue($"{period}".ToLowerInvariant(), out var seconds) == true ? fetchedAt.AddSeconds(Math.Max(1, seconds)) : null;

    /// <summary>In how many seconds there are other missions.</summary>
    public float? SecondsLeft => data.TimeLeft is { Count: > 0 } left ? Math.Max(1, left.Values.Min()) : null;
}
