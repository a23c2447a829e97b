using System.Numerics;
using SkiaSharp;

namespace Velkor.UI;

/// <summary>The side of a note at which its tip stands out.</summary>
public enum TipSide { Top, Bottom, Left, Right }

/// <summary>A note that points at what it is about.</summary>
public sealed class TipNote : Graphic, ILateUpdated
{
    /// <summary>How far the tip stands out.</summary>
    public const float Reach = 30;

    const float Corner = 16, Half = 24, Width = 480, Above = 16, Gap = 8, MovesIn = 0.2f;
    static readonly MotionProperty<TipNote, float> tip = new(static note => note.along, static (note, along) => note.Along = along);

    TipSide side;
    float along = 0.5f;
    SceneObject? target;

    public TipSide Side { get => side; set => Set(ref side, value); }

    /// <summary>Where along that side the tip stands, from 0 at the left or above to 1.</summary>
    public float Along { get => along; set => Set(ref along, value); }

    /// <summary>The tip glides along its side.</summary>
    public void MoveTip(float to) => Owner.GetOrAdd<Motions>().Start(this, tip, to, MovesIn);

    /// <summary>
    /// Hangs the note above or below something in its parent, wherever there is more room, and follows it. It hangs beside what stands at an edge, or where
    /// it would fit nowhere else.
    /// </summary>
    public void PointAt(SceneObject thing)
    {
        target = thing;
        Owner.At(Point.Centre, Width, Transform.Height).Fits(width: false);
        OnLateUpdate();
    }

    public void OnLateUpdate()
    {
        if (target.Live() is not { IsActive: true } thing) return;
        var room = Owner.Parent!;
        var place = SeenPlace.Of(thing, room);
        // as far from the middle as the note may stand
        var most = Vector2.Max(Vector2.Zero, (room.Transform.Size - Transform.Size) / 2 - new Vector2(Space.OneAndHalf));
        var away = (place.Size + Transform.Size) / 2 + new Vector2(Gap + Reach);
        var isBeside = away.X - Math.Abs(place.Middle.X) <= most.X && (Math.Abs(place.Middle.X) > most.X || away.Y - Math.Abs(place.Middle.Y) > most.Y);
        // it keeps to the half of the room in which the thing stands, so that it lies on no neighbour in the other one
        var lean = Math.Abs(place.Middle.X) < 1 ? 0 : Math.Sign(place.Middle.X) * Math.Max(0, Transform.Width - place.Size.X) / 2;
        // ties go to the right, and up
        var (right, up) = (place.Middle.X <= 0, place.Middle.Y <= 0);
        var at = isBeside
            ? new Vector2(place.Middle.X + (right ? away.X : -away.X), Math.Clamp(place.Middle.Y, -most.Y, most.Y))
            : new Vector2(Math.Clamp(place.Middle.X + lean, -most.X, most.X), Math.Clamp(place.Middle.Y + (up ? away.Y : -away.Y), -most.Y, most.Y));
        Side = isBeside ? right ? TipSide.Left : TipSide.Right : up ? TipSide.Bottom : TipSide.Top;
        Along = Transform.Width <= 0 || Transform.Height <= 0 ? 0.5f : isBeside ? 0.5f - (place.Middle.Y - at.Y) / Transform.Height : (place.Middle.X - at.X) / Transform.Width + 0.5f;
        Transform.AnchoredPosition = at;
    }

    protected override float Bleed => Reach + 2 * Above;

    protected override void Draw(DrawPen pen)
    {
        var box = pen.Box;
        pen.CastShadow(box, Corner, Above);
        pen.Canvas.DrawRoundRect(box, Corner, Corner, pen.Fill(Color));
        using var builder = new SKPathBuilder();
        var length = side is TipSide.Top or TipSide.Bottom ? box.Width : box.Height;
        var at = Math.Clamp(length * along, Corner + Half, Math.Max(Corner + Half, length - Corner - Half));
        builder.MoveTo(On(at - Half, -1));
        builder.LineTo(On(at, Reach));
        builder.LineTo(On(at + Half, -1));
        builder.Close();
        using var point = builder.Detach();
        pen.Canvas.DrawPath(point, pen.Fill(Color));

        SKPoint On(float where, float beyond) => side switch
        {
            TipSide.Top => new(where, -beyond),
            TipSide.Bottom => new(where, box.Height + beyond),
            TipSide.Left => new(-beyond, where),
            _ => new(box.Width + beyond, where),
        };
    }
}

public static partial class Kit
{
    /// <summary>A note of paper that points at something: in a column with a side and a place along it, or with <see cref="TipNote.PointAt"/>. It is a column.</summary>
    public static TipNote AddTip(this SceneObject parent, TipSide side = TipSide.Top, float along = 0.5f)
    {
        var item = parent.New("Tip").Themed(Theme.Paper);
        item.Stacked(Axis.Vertical, Space.One, new Margins(28, Space.OneAndHalf, 28, 28));
        return item.Add(new TipNote { Side = side, Along = along, Color = Theme.Paper.Background });
    }

    /// <summary>Makes something as large as what is on it, wherever it hangs.</summary>
    public static SceneObject Fits(this SceneObject item, bool width = true, bool height = true)
    {
        var fitter = item.GetOrAdd<ContentFitter>();
        if (width) fitter.Horizontal = Fit.Preferred;
        if (height) fitter.Vertical = Fit.Preferred;
        return item;
    }
}
