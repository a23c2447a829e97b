namespace Velkor;

/// <summary>The kinds of things that a snapshot tells apart.</summary>
public enum ObjectType { SceneObject, Component, Texture2D, AudioClip, Material }

/// <summary>Everything that was on the stage at one moment, also what was switched off. It keeps none of it alive.</summary>
public sealed class MemorySnapshot
{
    readonly List<Entry> entries = [];
    readonly HashSet<object> noted = new(ReferenceEqualityComparer.Instance);

    /// <param name="Bytes">Zero for what has no size of its own worth naming.</param>
    public sealed record Entry(ObjectType Type, string Text, long Bytes, WeakReference Thing)
    {
        public bool IsAlive => Thing.Target is not (null or ILiving { IsDestroyed: true });
    }

    /// <param name="except">Left out with all that is below: whoever looks is not to be seen.</param>
    public MemorySnapshot(SceneObject root, SceneObject? except = null)
    {
        Add(root, except);
        noted.Clear();
    }

    /// <summary>What is still there.</summary>
    public IEnumerable<Entry> Alive => entries.Where(entry => entry.IsAlive);

    /// <summary>What is still there and was not yet when an earlier snapshot was taken.</summary>
    public List<Entry> Since(MemorySnapshot earlier)
    {
        var known = earlier.entries.Select(entry => entry.Thing.Target).ToHashSet(ReferenceEqualityComparer.Instance);
        return [.. Alive.Where(entry => !known.Contains(entry.Thing.Target))];
    }

    /// <summary>Whole kilobytes, or whole megabytes from the first one on.</summary>
    public static string GetSizeText(long bytes) => bytes < 1 << 20 ? $"{bytes >> 10}kb" : $"{bytes >> 20}Mb";

    void Add(SceneObject item, SceneObject? except)
    {
        if (item == except) return;
        var path = item.Path;
        Note(ObjectType.SceneObject, item, path);
        foreach (var component in item.Components)
        {
            Note(ObjectType.Component, component, $"{component.GetType().Name} on {path}");
            if (component is Image { Picture: { } picture })
                Note(ObjectType.Texture2D, picture.Identity, $"{picture.Width}x{picture.Height} ({GetSizeText(picture.Bytes)}) on {path}", picture.Bytes);
            if (component is Graphic { Material: { } material }) Note(ObjectType.Material, material, $"Material on {path}");
            if (component is SoundSource { Clip: { } clip }) Note(ObjectType.AudioClip, clip, $"{clip.Name} ({GetSizeText(clip.Bytes)}) on {path}", clip.Bytes);
        }
        foreach (var child in item.Children) Add(child, except);
    }

    void Note(ObjectType type, object thing, string text, long bytes = 0)
    {
        // pictures, sounds and materials are shared
        if (noted.Add(thing)) entries.Add(new Entry(type, text, bytes, new WeakReference(thing)));
    }
}
