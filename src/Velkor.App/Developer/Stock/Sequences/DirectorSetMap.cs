namespace Velkor.UI;

/// <summary>The timelines of one object by their keys.</summary>
public sealed class DirectorSetMap : Component
{
    /// <summary>In the order in which they were authored.</summary>
    public OrderedDictionary<string, DirectorSet> DirectorSets { get; } = [];

    public void Play(string key)
    {
        if (DirectorSets.TryGetValue(key, out var found)) found.Play();
        else GELog.LogWarning($"Could not find director set with key: {key}");
    }

    public void StopAll()
    {
        foreach (var directorSet in DirectorSets.Values) directorSet.Stop();
    }
}
