using Velkor.UI;

namespace Velkor.Profile;

/// <summary>Places the panels of a page: the shelf over all of its width, the others one under another, or in two halves where there is room.</summary>
sealed class ProfileTable : Component, ISizeWatcher
{
    const float TwoHalvesFrom = 1500;

    SceneObject top = null!, near = null!, far = null!;
    SceneObject? sheet, numbers;
    StackGroup halves = null!;

    /// <summary>The window that all of it scrolls in.</summary>
    public SceneObject Room { get; private set; } = null!;

    public static ProfileTable Make(SceneObject parent)
    {
        var room = parent.New("Scroll").Fill();
        var content = room.Scrolls().Content!;
        content.GetOrAdd<ContentFitter>().Vertical = Fit.Preferred;
        var column = content.GetOrAdd<StackGroup>();
        (column.Spacing, column.ExpandWidth) = (0, true);
        var table = content.Add<ProfileTable>();
        table.Room = room;
        table.top = content.AddColumn(0, name: "Top");
        var row = content.AddRow(Space.Two, name: "Halves");
        table.halves = row.Get<StackGroup>()!;
        (table.halves.ExpandWidth, table.halves.Align) = (true, Point.TopLeft);
        table.near = row.AddColumn(Space.OneAndHalf, name: "Near").Asks(0, flexibleWidth: 1);
        table.far = row.AddColumn(Space.OneAndHalf, name: "Far").Asks(0, flexibleWidth: 1);
        return table;
    }

    public SceneObject AddPanel(ProfilePlace place)
    {
        if (place == ProfilePlace.Showcase) return top.AddColumn(0, name: $"{place}");
        if (place != ProfilePlace.People && !ProfilePlaces.IsNumber(place))
        {
            (sheet, numbers) = (null, null);
            return (ProfilePlaces.IsFar(place) ? far : near).AddColumn(Space.One, name: $"{place}");
        }
        if (sheet is null)
        {
            sheet = near.AddPaper(PaperCut.Sheet, 14);
            sheet.Stacked(Axis.Vertical, Space.Half, new Margins(Space.Half, Space.One, Space.Half, Space.One));
        }
        else if (place == ProfilePlace.People || numbers is null) sheet.AddLine(0.4f);
        if (place == ProfilePlace.People)
        {
            numbers = null;
            return sheet.AddRow(0, name: $"{place}");
        }
        numbers ??= sheet.AddRow(0, name: "Numbers");
        return numbers.New($"{place}").Asks(0, flexibleWidth: 1);
    }

    public void OnSizeChanged()
    {
        var hasHalves = Transform.Width >= TwoHalvesFrom && far.Children.Any(static panel => panel.ActiveSelf);
        halves.Direction = hasHalves ? Axis.Horizontal : Axis.Vertical;
        halves.Spacing = hasHalves ? Space.Three : Space.OneAndHalf;
        var side = Math.Max(Space.One, (Transform.Width - (hasHalves ? Space.Table : Space.Column)) / 2);
        halves.Padding = new Margins(side, 0, side, Space.Two);
    }
}
