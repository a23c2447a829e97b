
namespace Velkor.Engine;

/// <summary>
/// Lays out what was marked, once in each frame after the last place that can mark it: first all widths from the outermost group inwards, then
/// all heights, since a text's height follows from its width.
/// </summary>
sealed class LayoutPass(Life life, RunLog log)
{
    const int MostRounds = 10;

    readonly List<Transform> roots = [];
    readonly List<Transform> current = [];
    readonly List<Transform> watched = [];
    readonly List<Transform> noticing = [];
    // one line in the log is enough for what comes back in every frame
    bool isRestless;

    /// <summary>Sizes measured for one pass count only for that pass.</summary>
    internal int Pass { get; private set; }
    internal bool IsArranging { get; private set; }

    internal void Mark(Transform root) => roots.Add(root);
    internal void WatchSize(Transform item)
    {
        if (item.IsWatched) return;
        item.IsWatched = true;
        watched.Add(item);
    }

    internal void Run()
    {
        for (var round = 0; roots.Count > 0 || watched.Count > 0; round++)
        {
            if (round == MostRounds)
            {
                if (!isRestless) log.Warning($"The layout does not settle; the last to change was '{(roots.Count > 0 ? roots[^1] : watched[^1]).Owner.Path}'.");
                isRestless = true;
                return;
            }
            current.AddRange(roots);
            roots.Clear();
            foreach (var root in current)
            {
                if (!root.IsLayoutMarked) continue;
                root.IsLayoutMarked = false;
                if (!root.Owner.IsDestroyed) Rebuild(root);
            }
            current.Clear();
            NoticeSizes();
        }
        isRestless = false;
    }

    internal void Rebuild(Transform root)
    {
        var outer = IsArranging;
        IsArranging = true;
        try
        {
            Pass++;
            root.Arrange(Axis.Horizontal);
            Pass++;
            root.Arrange(Axis.Vertical);
        }
        catch (Exception exception)
        {
            log.Exception(exception, $"'{root.Owner.Path}' could not be laid out.");
        }
        finally
        {
            IsArranging = outer;
        }
    }

    internal void NoticeSizes()
    {
        if (watched.Count == 0) return;
        noticing.AddRange(watched);
        watched.Clear();
        for (var i = 0; i < noticing.Count; i++)
        {
            var item = noticing[i];
            item.IsWatched = false;
            if (item.Owner.IsDestroyed || item.Size == item.NoticedSize) continue;
            item.NoticedSize = item.Size;
            item.RearrangeAfterSizeChange();
            // a watcher may add further components
            var components = item.Owner.ComponentList;
            for (var c = 0; c < components.Count; c++)
            {
                if (components[c] is not ISizeWatcher watcher) continue;
                if (components[c].IsRunning) life.Guard(watcher, static w => w.OnSizeChanged());
                else item.HasMissedSize = true;
            }
        }
        noticing.Clear();
    }
}
