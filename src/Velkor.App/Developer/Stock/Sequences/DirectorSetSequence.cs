namespace Velkor.UI;

/// <summary>
/// The base of shows that are put together from timelines. A plan names the timelines wanted; their templates are copied, spread over the
/// layers of a scene, and removed again after the show.
/// </summary>
public abstract class DirectorSetSequence : Component
{
    readonly Dictionary<string, Group> groups = [];
    Action? onComplete;

    sealed class Group
    {
        public Dictionary<string, DirectorSet> Sets { get; } = [];
        /// <summary>All that was made for the group.</summary>
        public List<SceneObject> Objects { get; } = [];
    }

    public required DirectorSetScene Scene { get; init; }

    /// <summary>The templates by group, or by "group_theme". The first one of a group that has a timeline serves it.</summary>
    public required IReadOnlyDictionary<string, IReadOnlyList<DirectorSetSequenceGroup>> GroupMap { get; init; }

    /// <summary>Called when somebody takes the show one step on.</summary>
    protected Action? OnIterate { get; private set; }

    public virtual void Init(DirectorSetSequenceData data, Action completed, Action iterated)
    {
        (onComplete, OnIterate) = (completed, iterated);
        foreach (var (key, group) in data.DirectorySetGroups)
            GenerateDirectorSetGroup(string.IsNullOrEmpty(group.Theme) ? key : $"{key}_{group.Theme}", group.Keys, key);
    }

    public abstract void Play();
    public abstract void Skip();

    /// <summary>Told of each view that was made for a group, while the timeline of a key was sought.</summary>
    protected virtual void ViewAdded(SceneObject view, string groupKey, string setKey) { }

    /// <summary>Stops everything and removes what was made.</summary>
    public virtual void Reset()
    {
        foreach (var group in groups.Values)
        {
            foreach (var set in group.Sets.Values) set.Stop();
            foreach (var item in group.Objects) item.Destroy();
        }
        groups.Clear();
        onComplete = null;
    }

    /// <summary>Clears the stage, and then says that the show is over.</summary>
    public void Complete()
    {
        var completed = onComplete;
        Reset();
        completed?.Invoke();
    }

    /// <summary>A timeline that was made for a group.</summary>
    protected DirectorSet? Find(string groupKey, string key) => groups.GetValueOrDefault(groupKey)?.Sets.GetValueOrDefault(key);

    protected void StopDirectors(params IEnumerable<string> keys)
    {
        foreach (var key in keys)
            foreach (var group in groups.Values) group.Sets.GetValueOrDefault(key)?.Stop();
    }

    /// <summary>Gives a group another name, so that a further copy of it can be made under the old one.</summary>
    protected void ChangeGroupKey(string originalKey, string newKey)
    {
        if (groups.Remove(originalKey, out var group)) groups[newKey] = group;
    }

    /// <summary>Makes the timelines of some keys from the templates of a group.</summary>
    protected void GenerateDirectorSetGroup(string groupMapKey, IReadOnlySet<string> keys, string groupKey)
    {
        if (!groups.TryGetValue(groupKey, out var group)) groups[groupKey] = group = new Group();
        foreach (var key in keys)
        {
            if (group.Sets.ContainsKey(key)) continue;
            if (GroupMap[groupMapKey].FirstOrDefault(one => one.DirectorSetMap.DirectorSets.ContainsKey(key)) is { } template)
                Spread(template.Owner.Copy(Scene.Owner).Get<DirectorSetSequenceGroup>()!, group, keys, groupKey, key);
            else GELog.LogWarning($"Could not find and create director set [{key}] in [{groupMapKey}] group! GroupKey : {groupKey}"
                + " - This is not breaking functionality, but was it intended?");
        }
    }

    // One copy serves all wanted keys that it has; what nobody wanted goes with the rest of it.
    void Spread(DirectorSetSequenceGroup copy, Group group, IReadOnlySet<string> keys, string groupKey, string soughtKey)
    {
        copy.DirectorSetMap.StopAll();
        foreach (var (key, set) in copy.DirectorSetMap.DirectorSets)
        {
            if (keys.Contains(key) && group.Sets.TryAdd(key, set)) Keep(set.Owner);
        }
        foreach (var layer in copy.Layers)
        {
            foreach (var child in layer.Children.ToArray())
            {
                group.Objects.Add(child);
                Scene.AttatchToLayer(child, layer.Name);
            }
        }
        foreach (var view in copy.ViewObjects)
        {
            Keep(view);
            ViewAdded(view, groupKey, soughtKey);
        }
        copy.Owner.Destroy();

        void Keep(SceneObject item)
        {
            group.Objects.Add(item);
            item.SetParent(Owner, keepWorldPlace: true);
        }
    }
}
