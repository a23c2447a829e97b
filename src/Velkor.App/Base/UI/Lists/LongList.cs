namespace Velkor.UI;

/// <summary>
/// A list or grid of any length, of which only the cells that are seen exist. It is given its things in one call, or page by page as they come
/// into view: places whose page is still on its way wait for it, and a page that failed says so where it belongs.
/// </summary>
public sealed partial class LongList<T>
{
    readonly Action<SceneObject> build;
    readonly Action<SceneObject, T> fill;
    readonly Action<SceneObject>? emptied;
    PagedListData<T> data = new([]);

    /// <param name="make">Makes the cells, which are built, filled and emptied by the functions that it is given.</param>
    internal LongList(Action<SceneObject> build, Action<SceneObject, T> fill, Action<SceneObject>? emptied,
        Func<Action<SceneObject>, Action<SceneObject, int>, Action<SceneObject>, VirtualCells> make)
    {
        (this.build, this.fill, this.emptied) = (build, fill, emptied);
        Cells = make(BuildCell, Fill, Empty);
        Cells.WindowChanged = FollowWindow;
        JumpBar.Add(Cells);
    }

    /// <summary>Where the cells are, and how to scroll to one.</summary>
    public VirtualCells Cells { get; }

    /// <summary>What is shown. Changes to it are seen at once.</summary>
    public PagedListData<T> Data => data;

    /// <summary>By what a thing is the same, also when it has changed. With it, nothing that comes or goes above moves what is seen.</summary>
    public Func<T, string?>? KnownBy { get; set; }

    /// <summary>Shows these things from now on, and none of those before.</summary>
    public void Show(IEnumerable<T> all) => Show(new PagedListData<T>(all));

    /// <summary>Shows a list whose pages come when they are needed.</summary>
    public void Show(PagedListData<T> next)
    {
        GiveUpRequests();
        data.Changed.Remove(OnDataChanged);
        data = next;
        data.Changed.Add(OnDataChanged);
        Cells.Show(Places);
    }

    // While nobody knows how long the list is, its end is a place for what comes next.
    int Places => data.TotalCount ?? data.KnownCount + Cells.Columns;

    void OnDataChanged((int First, int End) changed)
    {
        var move = FindMove();
        // pictures come in the order in which they are asked for: those of the places that wait already before those of new ones below
        if (move is null) Refresh(changed);
        Cells.Resize(Places);
        if (move is var (was, now)) KeepKeyboard(() => Cells.Follow(was, now, () => Refresh(changed)));
        else Refresh(changed);
        FollowWindow();
    }

    /// <summary>Moves things. The keyboard goes along with the one at which it is.</summary>
    void KeepKeyboard(Action move)
    {
        for (var index = Cells.Shown.First; index < Cells.Shown.End; index++)
        {
            if (Cells.CellOf(index) is not { } cell || Cells.Owner.Stage.Input.Selection.FindIn(cell) is null) continue;
            if (cell.Get<Place>() is not { IsFilled: true, Content: { } held } || data.IndexOf(thing => IsSame(thing, held)) is not { } now || now == index) break;
            ContentArea.KeepSelection(cell, move, () => Cells.CellOf(now));
            return;
        }
        move();
    }

    void Refresh((int First, int End) changed)
    {
        var (first, end) = Cells.Shown;
        for (var index = Math.Max(first, changed.First); index < Math.Min(end, changed.End); index++)
        {
            if (Cells.CellOf(index)?.Get<Place>() is not { } place || place.Shows(data, index)) continue;
            // what is filled anew may consist of other objects; the keyboard goes on to nothing else that is known to have come there
            if (KnownBy is null || (place.IsFilled && data.TryGetCachedData(index, out var thing) && IsSame(thing, place.Content!))) ContentArea.KeepSelection(place.Owner, () => Cells.Refresh(index));
            else Cells.Refresh(index);
        }
    }

    bool IsSame(T thing, T other) => KnownBy is { } id && id(thing) == id(other);

    /// <summary>Where one of the things that are seen was and is now. What has moved alone, such as to the top, is not followed.</summary>
    (int Was, int Now)? FindMove()
    {
        if (KnownBy is not { } id) return null;
        var moves = new List<(int Was, int Now)>();
        for (var index = Cells.Shown.First; index < Cells.Shown.End; index++)
            if (Cells.CellOf(index)?.Get<Place>() is { IsFilled: true, Content: { } seen } && data.IndexOf(thing => id(thing) == id(seen)) is { } now) moves.Add((index, now));
        return moves.GroupBy(static move => move.Now - move.Was).MaxBy(static group => group.Count()) is { Key: not 0 } moved ? moved.First() : null;
    }

    void BuildCell(SceneObject cell)
    {
        var thing = cell.New("Thing").Fill();
        build(thing);
        thing.SetActive(false);
        var waiting = cell.AddPanel("Waiting", corner: Space.SmallCorner).Fill();
        cell.Add(new Place { Thing = thing, Waiting = waiting });
        if (Cells is not VirtualList { IsMeasured: true } rows) return;
        waiting.Asks(height: rows.RowHeight);
        cell.Stacked(Axis.Vertical);
        cell.Add<ContentFitter>().Vertical = Fit.Preferred;
        cell.Add(new RowSize { Rows = rows });
    }

    void Fill(SceneObject cell, int index)
    {
        var place = cell.Get<Place>()!;
        var isThere = data.TryGetCachedData(index, out var thing);
        // a page may have come with fewer things than it should have
        place.Waiting.SetActive(!isThere && data.NeedsPageOf(index));
        if (!isThere) Empty(cell);
        place.Thing.SetActive(isThere);
        if (!isThere) return;
        (place.Content, place.IsFilled) = (thing, true);
        fill(place.Thing, thing!);
    }

    void Empty(SceneObject cell)
    {
        var place = cell.Get<Place>()!;
        if (!place.IsFilled) return;
        (place.Content, place.IsFilled) = (default, false);
        emptied?.Invoke(place.Thing);
    }

    /// <summary>A row may grow while it is seen: a text is unfolded, an answer comes below it.</summary>
    sealed class RowSize : Component, ISizeWatcher
    {
        public required VirtualList Rows { get; init; }
        public void OnSizeChanged() => Rows.Remeasure();
    }

    /// <summary>A cell, with what it shows and what is seen until then.</summary>
    sealed class Place : Component
    {
        public required SceneObject Thing { get; init; }
        public required SceneObject Waiting { get; init; }
        public T? Content { get; set; }
        public bool IsFilled { get; set; }

        public bool Shows(PagedListData<T> data, int index) => data.TryGetCachedData(index, out var thing) ? IsFilled && IsSame(thing) : !IsFilled;

        // things are equal by their ids, also when there is something new to say about them
        bool IsSame(T thing) => typeof(T).IsValueType ? EqualityComparer<T>.Default.Equals(thing, Content) : ReferenceEquals(thing, Content);
    }
}
