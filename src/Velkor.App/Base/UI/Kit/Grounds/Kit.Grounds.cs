using System.Numerics;

namespace Velkor.UI;

public static partial class Kit
{
    /// <summary>
    /// A place behind everything else in the parent for what does not change, such as a ground. Whatever is made in it is drawn once and from then
    /// on costs as much as a picture.
    /// </summary>
    public static SceneObject AddDrawnOnce(this SceneObject parent)
    {
        var item = parent.New("Ground").Fill();
        item.MoveToBack();
        item.Add<LayoutElement>().IgnoreLayout = true;
        item.Add<Sheet>();
        return item;
    }

    /// <summary>The table that things lie on.</summary>
    /// <param name="lampAt">Where the light falls, as fractions from the upper left.</param>
    public static Wood AddWood(this SceneObject parent, Vector2? lampAt = null) =>
        parent.AddDrawnOnce().New("Wood").Fill().Add(new Wood { LampAt = lampAt ?? new Vector2(0.7f, 0.2f) });

    /// <summary>A wall in the two colours of a place.</summary>
    /// <param name="lamp">The light on it; its transparency is its strength.</param>
    public static Wall AddWall(this SceneObject parent, Color upper, Color lower, Color? lamp = null) =>
        parent.AddDrawnOnce().New("Wall").Fill().Add(new Wall { Color = upper, Lower = lower, Lamp = lamp ?? Color.Clear });

    /// <summary>The dark room in which something is opened or celebrated.</summary>
    /// <param name="colorsOf">The address of the picture whose colours its lights take.</param>
    /// <param name="lampY">How high the lamp shines, from 0 above to 1 below.</param>
    public static Room AddRoom(this SceneObject parent, string? colorsOf = null, Color? lamp = null, float lampY = 0.42f) =>
        parent.AddDrawnOnce().Add(new Room { ColorsOf = colorsOf, LampColor = lamp, LampY = lampY });

    /// <summary>The cloth over a shop's front, along the upper edge.</summary>
    public static Awning AddAwning(this SceneObject parent, float from = 0) => parent.New("Awning").Top(Awning.Height, from).Add<Awning>();

    /// <summary>A ground that is drawn once and lies a little above what is below it. Words on it are light.</summary>
    static SceneObject AddPainted(this SceneObject parent, string name, float corner, float above, out SceneObject ground)
    {
        var item = parent.New(name).Themed(Theme.Painted);
        // the sheet that draws it once cuts off what stands out, as its shadow would
        item.Add(new Panel { Color = Color.Clear, Radius = corner, Shadow = above });
        ground = item.AddDrawnOnce().New("Look").Fill();
        return item;
    }
}
