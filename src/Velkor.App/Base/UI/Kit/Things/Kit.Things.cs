using System.Numerics;
using Material.Icons;
using Velkor.Engine.Text;

namespace Velkor.UI;

public static partial class Kit
{
    /// <summary>The light of the lamp above the table.</summary>
    internal static readonly Color LampLight = Color.Parse("#FFB25E");

    static readonly Color tapeColor = Color.Parse("#F3D98B");

    /// <summary>Something that lies on the ground at a point of the parent, turned by so many degrees to the right.</summary>
    /// <param name="address">Where its picture is, as <see cref="URLs"/> says.</param>
    /// <param name="above">How far it is above what it lies on: 4 to 8 on a tile, 14 to 24 on the table, 30 in the hand.</param>
    public static Thing AddThing(this SceneObject parent, string? address, float width, float height, Vector2 point, float x = 0, float y = 0, float turn = 0, float above = 14) =>
        Thing.Make(parent.New("Thing").Laid(point, width, height, x, y, turn), address, above);

    /// <summary>The same in a row or column.</summary>
    public static Thing AddThing(this SceneObject parent, string? address, float width, float height, float turn = 0, float above = 6)
    {
        var item = parent.New("Thing").Sized(width, height).Asks(width, height);
        item.Transform.EulerDegrees = new Vector3(0, 0, -turn);
        return Thing.Make(item, address, above);
    }

    /// <summary>Hangs an object on a point of its parent and turns it to the right, about its own middle.</summary>
    public static SceneObject Laid(this SceneObject item, Vector2 point, float width, float height, float x = 0, float y = 0, float turn = 0)
    {
        item.At(point, width, height, x, y);
        item.Transform.AnchoredPosition += (new Vector2(0.5f) - point) * item.Transform.Size;
        item.Transform.Pivot = new Vector2(0.5f);
        item.Transform.EulerDegrees = new Vector3(0, 0, -turn);
        return item;
    }

    /// <summary>What something costs or brings: the coin itself and the number.</summary>
    /// <param name="thing">"coin", "gem" or "ticket"; empty for money.</param>
    public static SceneObject AddCost(this SceneObject parent, string thing, string amount, float size = TypeSize.Body)
    {
        var row = parent.AddRow(6, name: "Cost");
        row.Get<StackGroup>()!.Align = Point.Centre;
        if (thing != "") row.AddThing(URLs.GetPropImageUrl(thing), size * 1.25f, size * 1.25f, above: 0).StandIn = thing switch
        {
            "gem" => MaterialIconKind.DiamondStone,
            "ticket" => MaterialIconKind.Ticket,
            _ => MaterialIconKind.StarCircle,
        };
        // a number is never cut off
        row.AddText(amount, size, weight: Bold).MaxLines = 1;
        return row;
    }

    /// <summary>A word stuck on by hand, so never straight: red for "new" and "last chance".</summary>
    /// <param name="turn">8 to 14 degrees to either side.</param>
    public static SceneObject AddSticker(this SceneObject parent, string text, float size, Vector2 point, float x = 0, float y = 0, float turn = -10)
    {
        var item = parent.New("Sticker").Laid(point, size, size, x, y, turn);
        item.Add<Sticker>();
        var label = item.AddHeadline(text, size * 0.28f, Color.White, TextAlign.Centre);
        label.Owner.Fill(size * 0.13f, size * 0.2f, size * 0.13f, size * 0.2f);
        label.SmallestFontSize = size * 0.14f;
        return item;
    }

    /// <summary>A strip of tape over the edge of what is stuck onto a page.</summary>
    /// <param name="turn">Never quite straight.</param>
    public static SceneObject AddTape(this SceneObject parent, Vector2 point, float width, float x = 0, float y = 0, float turn = -5)
    {
        var tape = parent.AddPanel("Tape", tapeColor.WithAlpha(0.82f), 2, 2).Laid(point, width, width * 0.36f, x, y, turn);
        tape.GetOrAdd<LayoutElement>().IgnoreLayout = true;
        return tape;
    }

    /// <summary>In a column: a large thing in the middle of its room, and the rays of the lamp behind it.</summary>
    internal static Thing AddThingInLight(this SceneObject column, string? address, float size, float room)
    {
        var place = column.New("Place").Asks(height: room);
        place.AddGlow(LampLight.WithAlpha(0.45f), 900, 900, Point.Centre).Rays = 16;
        return place.AddThing(address, size, size, Point.Centre, turn: -4, above: size / 16);
    }

    /// <summary>Light behind something. Give it rays with <see cref="Glow.Rays"/>.</summary>
    public static Glow AddGlow(this SceneObject parent, Color color, float width, float height, Vector2 point, float x = 0, float y = 0)
    {
        var item = parent.New("Glow").Laid(point, width, height, x, y);
        item.GetOrAdd<LayoutElement>().IgnoreLayout = true;
        return item.Add(new Glow { Color = color });
    }
}
