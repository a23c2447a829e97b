using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor;

/// <summary>A place as a tile: its thing on its colour, its name, and how much waits there.</summary>
static class PlaceTile
{
    public const float Height = 190;
    const float Thing = 118;

    public static Button Make(SceneObject parent, MenuEntry entry) => Make(parent, entry, () => entry.Open());

    public static Button Make(SceneObject parent, MenuEntry entry, Action open)
    {
        var tile = parent.AddTile(entry.Term, Color.Parse(entry.Color));
        var button = tile.Pressable(open);
        tile.Get<FocusRing>()!.Corner = Kit.TileCorner;
        var thing = tile.AddThing(URLs.GetPropImageUrl(entry.ShownThing), Thing, Thing, Point.Top, 0, -14, above: 6);
        thing.StandIn = entry.Icon;
        button.StateChanged += (state, _) => thing.Grey = state == ControlState.Disabled ? 1 : 0;
        var name = tile.AddText("", TypeSize.Small, align: TextAlign.Centre, weight: Kit.Bold).OneLine().Localized(entry.Term);
        name.SmallestFontSize = 20;
        name.Owner.Bottom(40, 10, 6, 6);
        if (entry.Activity is { } activity)
        {
            var count = tile.AddRow(0, name: "Count").At(Point.TopRight, 88, 44, 10, 12);
            ActivityRooster.Make(count).SetRoosterType(activity);
            // what waits where nobody can go now says nothing
            button.StateChanged += (state, _) => count.SetActive(state != ControlState.Disabled);
        }
        entry.Decorate?.Invoke(tile);
        return button;
    }
}
