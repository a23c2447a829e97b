namespace Velkor.Engine;

public sealed partial class SceneObject
{
    // Found once, since drawing asks for them on every object.
    internal Graphic? Graphic { get; private set; }
    internal Canvas? Canvas { get; private set; }
    internal Group? Group { get; private set; }
    internal Mask? Mask { get; private set; }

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
        Stage.Drawing.MarkTree();
    }

    internal void ForgetLook(Component component)
    {
        if (component == Graphic) Graphic = null;
        else if (component == Canvas) Canvas = null;
        else if (component == Group) Group = null;
        else if (component == Mask) Mask = null;
        else return;
        Stage.Drawing.MarkTree();
    }
}
