using Velkor.UI;

namespace Velkor.Home;

/// <summary>Places shelves one under another, or, where there is room, in the two halves of a table.</summary>
sealed class HomeTable : Component, ISizeWatcher
{
    /// <summary>Each half then has about the room of a phone.</summary>
    const float TwoHalvesFrom = 1440;

    readonly List<(SceneObject Shelf, HomePlace Place)> shelves = [];
    readonly SortedDictionary<HomePlace, Action<ButtonLook>> calls = [];
    SceneObject near = null!, far = null!;
    StackGroup halves = null!;

    public static HomeTable Make(SceneObject screen)
    {
        var content = screen.New("Scroll").Fill().Scrolls().Content!;
        content.GetOrAdd<ContentFitter>().Vertical = Fit.Preferred;
        var table = content.Add<HomeTable>();
        table.halves = content.GetOrAdd<StackGroup>();
        (table.halves.Spacing, table.halves.ExpandWidth) = (Space.Three, true);
        table.near = content.AddColumn(Space.Two, name: "Near").Asks(0, flexibleWidth: 1);
        table.far = content.AddColumn(Space.Two, name: "Far").Asks(0, flexibleWidth: 1);
        table.near.Get<StackGroup>()!.SkipsEmpty = table.far.Get<StackGroup>()!.SkipsEmpty = true;
        return table;
    }

    public SceneObject AddShelf(HomePlace place)
    {
        var shelf = near.AddColumn(Space.One, name: $"{place}");
        shelves.Add((shelf, place));
        return shelf;
    }

    /// <summary>
    /// Says that something on a shelf waits to be pressed, or no longer. Only the uppermost calls in lime: there is one next thing at a time.
    /// </summary>
    /// <param name="item">Something on the shelf. Elsewhere than at home nothing happens.</param>
    /// <param name="dress">Gives its button a look.</param>
    public static void Call(SceneObject item, HomePlace place, Action<ButtonLook>? dress)
    {
        if (item.GetAbove<HomeTable>() is not { } table) return;
        if (dress is null) table.calls.Remove(place);
        else table.calls[place] = dress;
        foreach (var (index, call) in table.calls.Values.Index()) call(index == 0 ? ButtonLook.Main : ButtonLook.Paper);
    }

    public void OnSizeChanged()
    {
        var hasHalves = Transform.Width >= TwoHalvesFrom;
        halves.Direction = hasHalves ? Axis.Horizontal : Axis.Vertical;
        var side = Math.Max(Space.Two, (Transform.Width - (hasHalves ? Space.Table : Space.Column)) / 2);
        halves.Padding = new Margins(side, Space.One, side, Space.Two);
        far.SetActive(hasHalves);
        // what comes on one half must not move the other
        Owner.GetAbove<ScrollView>()!.Column = hasHalves ? null : near;
        foreach (var (shelf, place) in shelves)
        {
            shelf.SetParent(hasHalves && !HomePlaces.IsOwn(place) ? far : near);
            shelf.MoveToFront();
        }
    }
}
