using System.Numerics;
using SkiaSharp;

namespace Velkor.Engine;

/// <summary>Something seen: it draws itself into the rectangle of its object. An object carries at most one.</summary>
public abstract partial class Graphic : Component
{
    Color color = Color.White;
    ShaderMaterial? material;
    bool catchesPointer, oneSided;
    Blend blend;
    internal DrawnState Drawn;
    internal Blend BlendDrawn => material?.Blend ?? blend;

    /// <summary>Multiplies what is drawn.</summary>
    public Color Color { get => color; set => Set(ref color, value); }

    /// <summary>A shader that draws in place of the plain look. It may be shared.</summary>
    public ShaderMaterial? Material
    {
        get => material;
        set
        {
            if (material == value) return;
            material?.Leave(this);
            material = value;
            material?.Join(this);
            MarkLook();
        }
    }

    /// <summary>How it goes together with what lies below. A material may have a word in it.</summary>
    public Blend Blend { get => blend; set => Set(ref blend, value); }

    /// <summary>Seen and pressed from the front alone, as a face of a card that turns.</summary>
    public bool OneSided
    {
        get => oneSided;
        set
        {
            if (oneSided == value) return;
            oneSided = value;
            Owner?.MarkTree();
        }
    }

    /// <summary>Whether the pointer can hit this; otherwise it falls through to what lies below.</summary>
    public bool CatchesPointer
    {
        get => catchesPointer;
        set
        {
            if (catchesPointer == value) return;
            catchesPointer = value;
            Owner?.MarkTree();
        }
    }

    /// <summary>Whether some of it lies where it could be seen, as of the last frame.</summary>
    internal bool IsInSight => IsRunning && Drawn.List == Owner.Drawing.Version && Owner.Drawing.IsInSight;

    /// <summary>Draws into <see cref="DrawPen.Box"/>, whose origin is the upper left corner; y goes down.</summary>
    protected internal abstract void Draw(DrawPen pen);

    /// <summary>Whether all is drawn by one paint of the pen, which then blends it. Otherwise it is put together first.</summary>
    protected internal virtual bool IsOneStroke => false;

    /// <summary>How far the look reaches beyond the rectangle, as for a shadow.</summary>
    protected internal virtual float Bleed => 0;

    /// <summary>The part of the object's plane that the look covers.</summary>
    internal virtual (Vector2 From, Vector2 To) Extent => (Transform.LowerLeft - new Vector2(Bleed), Transform.LowerLeft + Transform.Size + new Vector2(Bleed));

    /// <summary>What the look needs around that, however it is turned.</summary>
    internal virtual float Margin => 0;

    /// <summary>Whether there is anything to see at all.</summary>
    protected internal virtual bool IsVisible => color.A > 0;

    /// <summary>Whether a point, as seen from the upper left corner, belongs to this graphic.</summary>
    protected internal virtual bool Holds(SKPoint point) => true;

    /// <summary>Sets a value that is seen; an equal one changes nothing.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        MarkLook();
    }

    /// <summary>Has it drawn anew.</summary>
    protected internal void MarkLook()
    {
        ForgetPlainLook();
        MarkMaterial();
    }

    /// <summary>Only what the material makes of the look has changed.</summary>
    internal void MarkMaterial()
    {
        Owner?.Drawing.MarkLook(this);
    }

    protected internal override void OnDestroy() => Material = null;
}

/// <summary>How a graphic stood when it was last drawn.</summary>
struct DrawnState
{
    public int List, Index, Clip;
    /// <summary>Goes up with every change of the look.</summary>
    public int Looks;
    /// <summary>In which round it was last drawn ahead.</summary>
    public int Round;
    /// <summary>The number of the list that knows already of a change. The list itself would keep all alive that has lain beside it.</summary>
    public int MarkedIn;
    public Matrix4x4 Matrix;
    public Vector2 Size;
    public SKRect Area;
    public float Alpha;
}
