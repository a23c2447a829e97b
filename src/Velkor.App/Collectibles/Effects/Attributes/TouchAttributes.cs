using System.Numerics;

namespace Velkor.Collectibles;

/// <summary>Where a finger is on a card: from the lower left corner of the face to the upper right one, each from 0 to 1.</summary>
public readonly record struct TouchPoint(Vector2 Place)
{
    /// <summary>The same place as seen from the middle of the face.</summary>
    public Vector2 FromMiddle => (Place - new Vector2(0.5f)) * new Vector2(CollectibleFactory.FaceWidth, CollectibleFactory.FaceHeight);
}

/// <summary>Something that answers a finger on a card.</summary>
public interface ITouchView
{
    void OnBeginTouch(TouchPoint point);
    void OnMovedTouch(TouchPoint point);
    void OnEndTouch(TouchPoint point);
}

/// <summary>Tells touch views of the finger that is drawn over their card, however that leans. A finger that leaves the card ends its touch there.</summary>
public sealed class TouchController : Component, IPressed, IDragged, IReleased
{
    TouchPoint? last;

    public required IReadOnlyList<ITouchView> Views { get; init; }

    public void OnPressed(PointerEvent e) => Move(e);
    public void OnDragged(PointerEvent e) => Move(e);
    public void OnReleased(PointerEvent e) => End();

    void Move(PointerEvent e)
    {
        if (Transform.PlanePoint(e.Position) is not { } point || (point - Transform.LowerLeft) / Transform.Size is not { X: >= 0 and <= 1, Y: >= 0 and <= 1 } place)
        {
            End();
            return;
        }
        var touch = new TouchPoint(place);
        var isNew = last is null;
        last = touch;
        foreach (var view in Views)
        {
            if (isNew) view.OnBeginTouch(touch);
            else view.OnMovedTouch(touch);
        }
    }

    void End()
    {
        if (last is not { } point) return;
        last = null;
        foreach (var view in Views) view.OnEndTouch(point);
    }

    protected override void OnDisable() => End();
}

/// <summary>Lets a surface of the effect be touched while people may play with the card.</summary>
public sealed class VfxAttributeTouchViewControl(Graphic surface) : CollectibleVfxAttribute
{
    public override Task<(bool Success, string? Error)> EvaluateAttributeAsync(CollectibleVfxData groupData, CancellationToken token) => Done;

    public override void EnableInteraction(bool enable) => surface.CatchesPointer = enable;

    public override void Cleanup() => surface.CatchesPointer = false;
}
