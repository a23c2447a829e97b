using System.Numerics;

namespace Velkor.UI;

/// <summary>
/// A carousel: it always comes to rest with one of its things in the middle. It is turned by drags, by the wheel, by the arrow keys, and by a press on
/// a neighbour that looks in. Only the cells that are seen exist, and a few beside them.
/// </summary>
public sealed partial class SnapScrollView : ScrollView
{
    const float NoThing = -1;

    // by place: in a ring the places go on for ever, and the things come round again
    readonly SortedDictionary<int, SceneObject> shown = [];
    readonly Stack<SceneObject> free = new();
    int selected = -1;
    Vector2 arrangedFor;

    /// <summary>Builds an empty cell, once for each that can be seen.</summary>
    public required Action<SceneObject> BuildCell { get; init; }

    /// <summary>Shows a thing, given by its index, in a cell that may have shown another one before.</summary>
    public required Action<SceneObject, int> Fill { get; init; }

    /// <summary>Told when a cell is put aside, so that it can give back what it holds.</summary>
    public Action<SceneObject>? Emptied { get; init; }

    /// <summary>Told how many steps each cell is from the middle, whenever it has moved: for those that shrink, fade or turn on their way.</summary>
    public Action<SceneObject, float>? Placed { get; init; }

    public Axis Direction { get; init; }

    /// <summary>How long a cell is in the carousel's direction. Without a length it fills the window.</summary>
    public Func<Vector2, float>? CellLength { get; init; }
    public float Spacing { get; init; }

    /// <summary>How many cells are ready on either side before they are seen.</summary>
    public int OutsideCellCount { get; init; } = 1;

    /// <summary>Shows where one is, and can be used to go elsewhere.</summary>
    public SectionBar? Bar
    {
        get;
        init
        {
            field = value;
            value?.ValueChanged.Add(index => JumpToIndex(index, smoothly: true));
        }
    }

    /// <summary>Told with the thing that has come into the middle, or is on its way there.</summary>
    public Signal<int> CellSelected { get; } = new();

    public int ItemCount { get; private set; }

    /// <summary>Whether the first thing follows the last.</summary>
    public bool IsRing { get; private set; }

    /// <summary>The thing in the middle; −1 when there is none.</summary>
    public int CurrentIndex => selected;

    /// <summary>The middle of the window, in steps from the first thing. Between two things it is between their numbers.</summary>
    public float Position => step > 0 ? Offset / step : 0;

    /// <summary>Shows so many things. All cells are filled anew.</summary>
    /// <param name="isRing">Two things and more can follow each other in a ring.</param>
    public void Init(int numItems, int startIndex = 0, bool isRing = false)
    {
        ItemCount = Math.Max(0, numItems);
        IsRing = isRing && ItemCount > 1;
        Movement = IsRing ? ScrollMovement.Unrestricted : ScrollMovement.Elastic;
        target = Math.Clamp(startIndex, 0, Math.Max(0, ItemCount - 1));
        foreach (var place in shown.Keys.ToList()) TakeAway(place);
        (Bar as NotchedScrollbar)?.Init(ItemCount, target);
        arrangedFor = new Vector2(NoThing);
        Arrange();
        Select(ItemCount == 0 ? -1 : target);
    }

    /// <summary>The cell of a thing, when it has one. In a small ring it may have several: then the one that is nearest to the middle.</summary>
    public SceneObject? CellOf(int index) => shown.Where(pair => ItemAt(pair.Key) == index).OrderBy(pair => Math.Abs(pair.Key - target)).FirstOrDefault().Value;

    int ItemAt(int place) => IsRing ? (place % ItemCount + ItemCount) % ItemCount : place;

    public override void OnSizeChanged() => Arrange();

    /// <summary>With another size all things have other places; the one in the middle stays there.</summary>
    void Arrange()
    {
        var window = Viewport.Transform.Size;
        if (window == arrangedFor || Content is null) return;
        arrangedFor = window;
        var room = Viewport.Transform.Length(Direction);
        length = CellLength?.Invoke(window) ?? room;
        step = length + Spacing;
        var whole = room + Math.Max(0, ItemCount - 1) * step;
        if (Direction == Axis.Horizontal) Content.Transform.SetWidth(whole);
        else Content.Transform.SetHeight(whole);
        Offset = target * step;
        Rest();
        foreach (var (place, cell) in shown) Put(cell, place);
        ShowCells();
    }

    public override void OnLateUpdate()
    {
        base.OnLateUpdate();
        if (toldOffset != Offset) ShowCells();
        TakeFocusAlong();
    }

    void ShowCells()
    {
        toldOffset = Offset;
        if (step <= 0) return;
        var reach = (Viewport.Transform.Length(Direction) + length) / 2;
        var first = (int)MathF.Floor((Offset - reach) / step) + 1 - OutsideCellCount;
        var last = (int)MathF.Ceiling((Offset + reach) / step) - 1 + OutsideCellCount;
        if (!IsRing) (first, last) = (Math.Max(first, 0), Math.Min(last, ItemCount - 1));
        foreach (var place in shown.Keys.Where(place => place < first || place > last).ToList()) TakeAway(place);
        for (var place = first; place <= last; place++)
            if (!shown.ContainsKey(place)) Add(place);
        foreach (var (place, cell) in shown)
        {
            var parts = cell.Get<SnapScrollCell>()!;
            parts.LetsFocusIn = place == target;
            parts.Shield.SetActive(place != target && length < Viewport.Transform.Length(Direction));
            Placed?.Invoke(parts.Thing, place - Position);
        }
    }

    void Add(int place)
    {
        if (!free.TryPop(out var cell)) cell = SnapScrollCell.Make(Content!, BuildCell, pressed => TurnTo(shown.First(pair => pair.Value == pressed).Key));
        shown[place] = cell;
        cell.SetActive(true);
        // the keyboard goes by the order of the tree
        foreach (var one in shown.Values) one.MoveToFront();
        Put(cell, place);
        Fill(cell.Get<SnapScrollCell>()!.Thing, ItemAt(place));
    }

    void Put(SceneObject cell, int place)
    {
        var across = Direction == Axis.Horizontal ? Axis.Vertical : Axis.Horizontal;
        cell.Transform.SetInset(Direction, (Viewport.Transform.Length(Direction) - length) / 2 + place * step, length);
        cell.Transform.SetInset(across, 0, Viewport.Transform.Length(across));
    }

    void TakeAway(int place)
    {
        if (!shown.Remove(place, out var cell)) return;
        free.Push(cell);
        // a focus that is still on its way to the middle would leave the keys to others
        if (takesFocusAlong && Stage.Input.Selection.Current.Live()?.IsBelow(cell) == true) Stage.Input.Selection.Set(Owner);
        cell.SetActive(false);
        Emptied?.Invoke(cell.Get<SnapScrollCell>()!.Thing);
    }

    void Select(int index)
    {
        if (selected == index) return;
        selected = index;
        Bar?.SetValue(index, silent: true);
        CellSelected.Invoke(index);
    }
}
