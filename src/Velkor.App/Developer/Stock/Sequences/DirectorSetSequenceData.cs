namespace Velkor.UI;

/// <summary>The timelines that a show needs of one group.</summary>
public sealed class DirectorSetGroupData
{
    /// <summary>Another look of the group, where there is one.</summary>
    public string? Theme { get; set; }
    public HashSet<string> Keys { get; } = [];
}

/// <summary>What a show consists of: the timelines it needs by their groups.</summary>
public class DirectorSetSequenceData
{
    public Dictionary<string, DirectorSetGroupData> DirectorySetGroups { get; } = [];

    /// <summary>Adds a timeline to the plan.</summary>
    public void AttemptToAddKey(string groupKey, string directorKey)
    {
        if (!DirectorySetGroups.TryGetValue(groupKey, out var group)) DirectorySetGroups[groupKey] = group = new DirectorSetGroupData();
        group.Keys.Add(directorKey);
    }

    /// <summary>Adds timelines of one group, in a look of their own where there is one.</summary>
    protected void AddGroup(string groupKey, string? theme, params ReadOnlySpan<string> directorKeys)
    {
        foreach (var key in directorKeys) AttemptToAddKey(groupKey, key);
        DirectorySetGroups[groupKey].Theme = theme;
    }
}
