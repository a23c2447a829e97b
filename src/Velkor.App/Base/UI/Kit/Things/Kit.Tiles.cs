using System.Numerics;
using Material.Icons;

namespace Velkor.UI;

public static partial class Kit
{
    internal const float TileCorner = 24;

    /// <summary>A tile in the colour of a place, for words at its left and a thing that stands out of it.</summary>
    public static SceneObject AddTile(this SceneObject parent, string name, Color color)
    {
        var tile = parent.AddPanel(name, color, TileCorner, 8);
        tile.Get<Panel>()!.LowerColor = Color.Lerp(color, Theme.Current.Background, 0.55f);
        return tile;
    }

    /// <summary>Rays on a tile, which come from behind the thing that lies on it.</summary>
    public static void AddRays(this SceneObject tile, Color color, Vector2 point, float x = 0, float y = 0)
    {
        const float reach = 1600;
        var area = tile.AddDrawnOnce();
        area.Add(new Mask { Radius = TileCorner });
        area.AddGlow(color, reach, reach, point, x + reach / 2 * (2 * point.X - 1), y - reach / 2 * (2 * point.Y - 1)).Rays = 22;
    }

    /// <summary>A grid for tiles of one height: two side by side, more where there is room.</summary>
    /// <param name="fewest">So many stand side by side in any window.</param>
    public static SceneObject AddTiles(this SceneObject parent, string name, float narrowest, float height, int fewest = 2)
    {
        var grid = parent.New(name).Asks(width: 0);
        // never too short at first: a page that is filled anew would lose the person's place
        var group = grid.Add(new GridGroup { Spacing = new(Space.One), Columns = fewest, Cell = new(0, height) });
        grid.Add(new TileColumns { Group = group, Narrowest = narrowest, Height = height, Fewest = fewest });
        return grid;
    }

    sealed class TileColumns : Component, ISizeWatcher
    {
        public required GridGroup Group { get; init; }
        public required float Narrowest { get; init; }
        public required float Height { get; init; }
        public required int Fewest { get; init; }

        public void OnSizeChanged()
        {
            Group.Columns = Math.Max(Fewest, (int)(Transform.Width / Narrowest));
            Group.Cell = new((Transform.Width - (Group.Columns - 1) * Group.Spacing.X) / Group.Columns, Height);
        }
    }

    /// <summary>The title of a shelf, and at its end the way to all that is on it.</summary>
    /// <param name="more">The term of what that way is called.</param>
    public static Label AddShelfTitle(this SceneObject parent, string title, string? more = null, Action? open = null)
    {
        const float height = 56;
        var row = parent.AddRow(Space.One, name: "Shelf title").Asks(height: height);
        var label = row.AddTitle(title).OneLine();
        label.Owner.Asks(0, flexibleWidth: 1);
        if (more is null || open is null) return label;
        var link = row.AddRow(4, new Margins(Space.One, 0, 0, 0), "More");
        link.AddText("", TypeSize.Small, weight: Bold).OneLine().Localized(more);
        link.AddIcon(MaterialIconKind.ChevronRight, 32);
        link.Reaches(height);
        link.Pressable(open);
        return label;
    }
}
