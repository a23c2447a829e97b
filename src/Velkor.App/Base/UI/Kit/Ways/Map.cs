using System.Numerics;

namespace Velkor.UI;

/// <summary>A folded map with a way on it, and a mark for each station. It fills its room; what is written on it stands in the upper half.</summary>
public sealed class Map : Component
{
    const float Small = 72, Large = 92;

    readonly List<(SceneObject Place, Waymark Mark, SceneObject Flag)> stations = [];
    MapLook look = null!;

    /// <summary>Told which station somebody has pressed.</summary>
    public Signal<int> Chosen { get; } = new();

    internal static Map Make(SceneObject item, int count, bool canChoose)
    {
        var made = item.Themed(Theme.Paper).Add<Map>();
        item.Add(new Panel { Color = Color.Clear, Radius = MapLook.Corner, Shadow = 12 });
        made.look = item.AddDrawnOnce().New("Land").Fill().Add(new MapLook { Stations = count });
        for (var i = 0; i < count; i++) made.AddStation(i, canChoose);
        return made;
    }

    void AddStation(int index, bool canChoose)
    {
        var (x, y) = look.At(index);
        var place = Owner.New($"Station {index + 1}");
        place.Add<LayoutElement>().IgnoreLayout = true;
        place.Transform.AnchorMin = place.Transform.AnchorMax = new Vector2(x, 1 - y);
        place.Transform.SizeDelta = new Vector2(Large, Large);
        var flag = place.AddThing(URLs.GetPropImageUrl("pennant"), 96, 96, Point.Centre, 24, 34, above: 8).Owner;
        var mark = place.AddWaymark(Small);
        mark.Owner.At(Point.Centre, Small, Small);
        stations.Add((place, mark, flag));
        if (!canChoose) return;
        place.Pressable(() => Chosen.Invoke(index)).Label = $"{index + 1}";
        place.Get<FocusRing>()!.Corner = Large / 2;
    }

    /// <summary>How far from the left a station stands, from 0 to 1: there the tip of its note belongs.</summary>
    public float AlongOf(int station) => look.At(station).X;

    /// <param name="chosen">The station whose note is open; below zero for none.</param>
    /// <param name="reached">How far along the way somebody is, counted in stations.</param>
    public void Show(IReadOnlyList<WaymarkState> states, int chosen, float reached)
    {
        look.Reached = reached;
        // after a failure the way is there still, but the light is gone
        look.Color = states.Contains(WaymarkState.Failed) ? new Color(0.8f, 0.78f, 0.82f) : Color.White;
        for (var i = 0; i < stations.Count; i++)
        {
            var (place, mark, flag) = stations[i];
            mark.Show(i + 1, states[i]);
            mark.Transform.Scale = new Vector3(i == chosen ? Large / Small : 1);
            flag.SetActive(states[i] == WaymarkState.Done);
            place.Get<Button>()?.Value = i == chosen ? "selected" : "";
        }
    }
}

public static partial class Kit
{
    /// <summary>A map with so many stations. All on it is ink.</summary>
    /// <param name="canChoose">Whether stations can be pressed: see <see cref="Map.Chosen"/>.</param>
    public static Map AddMap(this SceneObject parent, int stations, bool canChoose = true) => Map.Make(parent.New("Map"), stations, canChoose);
}
