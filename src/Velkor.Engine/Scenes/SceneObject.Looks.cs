namespace Velkor.Engine;

public sealed partial class SceneObject
{
    // Found once, since drawing asks for them on every object.
    internal Graphic? Graphic { get; private set; }
    internal Canvas? Canvas { get; private set; }
    internal Group? Group { get; private set; }
    internal Mask? Mask { get; private set; }

    /// <summary>The list that this object is drawn in: that of the sheet it lies on, or the stage's.</summary>
    internal DrawList Drawing
    {
        get
        {
            for (var above = parent; above is not null; above = above.parent)
                if (above.Sheet is { } sheet) return sheet.Content;
            return Stage.Drawing;
        }
    }

    /// <summary>The sheet that this object makes of all below it.</summary>
    internal Sheet? Sheet => Graphic is Sheet { IsRunning: true } sheet ? sheet : null;

    /// <summary>Says that this object looks different as a whole, or that other things are seen below it.</summary>
    internal void MarkTree()
    {
        Drawing.MarkTree();
        Sheet?.Content.MarkTree();
    }

    internal void AdoptLook(Component component)
    {
        switch (component)
        {
            case Graphic graphic:
                if (Graphic.Live() is { } held)
                    throw new InvalidOperationException($"'{Path}' shows a {held.GetType().Name} already: give the {graphic.GetType().Name} an object of its own.");
                Graphic = graphic;
                break;
            case Canvas canvas: Canvas = canvas; break;
            case Group group: Group = group; break;
            case Mask mask: Mask = mask; break;
            default: return;
        }
        MarkTree();
    }

    internal void ForgetLook(Component component)
    {
        if (component == Graphic) Graphic = null;
        else if (component == Canvas) Canvas = null;
        else if (component == Group) Group = null;
        else if (component == Mask) Mask = null;
        else return;
        MarkTree();
    }
}
