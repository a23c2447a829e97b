using SkiaSharp;
using Velkor.Engine.Text;

namespace Velkor.Engine;

public sealed partial class Label
{
    TextLinks? links;

    internal IReadOnlyList<TextLink> Links => content.Links;

    internal void GiveLinksTo(TextLinks? listener)
    {
        links = listener;
        CatchesPointer = listener is not null;
    }

    void DrawFocus(DrawPen pen)
    {
        if (links?.Focused is not { } link) return;
        foreach (var line in Laid.RangeBoxes(link.Start, link.End))
        {
            var box = SKRect.Inflate(line, 4, 0);
            box.Offset(0, Top);
            pen.Canvas.DrawRoundRect(box, 6, 6, pen.Stroke(Color, 2));
        }
    }
}

/// <summary>Makes the links of the label on its object work: by pointer, with a hand, and by keys.</summary>
public sealed class TextLinks : Clickable, IMoved
{
    Label? label;
    int chosen;

    /// <summary>Told with the name that the markup gives the link.</summary>
    public Signal<string> Clicked { get; } = new();

    public override Role Role => Role.Link;
    public override bool CanFocus => IsInteractable && label is { Links.Count: > 0 };
    protected override CursorShape Cursor => CursorShape.Hand;
    protected override string SpokenValue => Chosen?.Target ?? "";

    /// <summary>The link that the label draws a frame around.</summary>
    internal TextLink? Focused => CurrentState == ControlState.Selected ? Chosen : null;

    TextLink? Chosen => label is { Links: { Count: > 0 } all } ? all[Math.Min(chosen, all.Count - 1)] : null;

    protected internal override void OnEnable()
    {
        label = Owner.Get<Label>() ?? throw new InvalidOperationException($"'{Owner.Path}' has no label whose links could be pressed.");
        label.GiveLinksTo(this);
        base.OnEnable();
    }

    protected internal override void OnDisable()
    {
        base.OnDisable();
        label.Live()?.GiveLinksTo(null);
    }

    public override void OnClicked(PointerEvent e)
    {
        if (e.Button == PointerButton.Primary && Counts && IsInteractable && label?.LinkAt(e.Position) is { } link) Clicked.Invoke(link);
    }

    /// <summary>Follows the link that the keys have chosen, at first the first one.</summary>
    public override void Act()
    {
        if (IsInteractable && Chosen is { } link) Clicked.Invoke(link.Target);
    }

    public bool OnMoved(System.Numerics.Vector2 direction) => Choose(chosen + (direction.X > direction.Y ? 1 : -1));

    /// <summary>Tab stops at each link, then goes on.</summary>
    public override bool OnKey(KeyPress key)
    {
        if (key.Key != Key.Tab) return base.OnKey(key);
        var goesOn = !Choose(chosen + (key.Shift ? -1 : 1));
        if (goesOn) chosen = 0;
        return !goesOn;
    }

    bool Choose(int next)
    {
        if (label is null || next < 0 || next >= label.Links.Count) return false;
        chosen = next;
        label.MarkLook();
        return true;
    }

    protected override void ShowState(ControlState state, bool instantly)
    {
        base.ShowState(state, instantly);
        label?.MarkLook();
    }
}
