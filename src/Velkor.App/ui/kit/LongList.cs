namespace Velkor.UI;

/// <summary>
/// A list or grid of any length, of which only the cells that are seen exist. It is given its things in one call: a cell never shows what was
/// there before.
/// </summary>
public sealed class LongList<T>
{
    const int NearEnd = 10;

    readonly List<T> things = [];
    readonly Action<SceneObject, T> fill;

    /// <param name="make">Makes the cells, which call the function that it is given with an index whenever one is to be filled.</param>
    internal LongList(Action<SceneObject, T> fill, Func<Action<SceneObject, int>, VirtualCells> make)
    {
        this.fill = fill;
        Cells = make(Fill);
    }

    /// <summary>Where the cells are, and how to scroll to one.</summary>
    public VirtualCells Cells { get; }

    public IReadOnlyList<T> Things => things;

    /// <summary>Called whenever one of the last things comes into view: the moment to fetch more.</summary>
    public Action? EndComesNear { get; set; }

    /// <summary>Shows these things from now on, and none of those before.</summary>
    public void Show(IEnumerable<T> all)
    {
        // somebody may filter the list's own things
        var next = all.ToList();
        things.Clear();
        things.AddRange(next);
        Cells.Show(things.Count);
    }

    /// <summary>Shows more things after those there are.</summary>
    public void ShowMore(IEnumerable<T> more)
    {
        var before = things.Count;
        things.AddRange(more);
        Cells.ShowMore(things.Count - before);
    }

    /// <summary>Shows another thing in one's place.</summary>
    public void Replace(int index, T thing)
    {
        things[index] = thing;
        Cells.Refresh(index);
    }

    void Fill(SceneObject cell, int index)
    {
        fill(cell, things[index]);
        if (index >= things.Count - NearEnd) EndComesNear?.Invoke();
    }
}
