namespace Velkor;

public abstract partial class PopupTray
{
    /// <summary>How far the pointer must go for more than a look: a shorter drag falls back.</summary>
    const float LeastWay = 50;

    /// <summary>How far the sheet must have gone since it last turned round.</summary>
    const float LeastTurn = 2;

    /// <summary>This near to the edge a drag closes it without waiting for the end.</summary>
    const float NearEdge = 30;

    float? begun;
    float turnedAt;
    bool goesUp;

    void OnHeadPressed()
    {
        if (AllowClose) Hide();
        else Resize(!isLarge);
    }

    void Resize(bool large)
    {
        if (isLarge != large)
        {
            isLarge = large;
            if (large) OnMaximizeSelected();
            else OnMinimizeSelected();
        }
        Settle();
    }

    void OnDragging(PointerEvent e)
    {
        isMoving = false;
        if (begun is null) (begun, turnedAt) = (margin, margin);
        var lowest = AllowClose ? ClosedMargin : SmallMargin;
        var next = Math.Clamp(begun.Value - (e.Position.Y - e.PressPosition.Y), MaxMargin, lowest);
        if (next != margin && next < margin != goesUp) (turnedAt, goesUp) = (margin, next < margin);
        margin = next;
        Place();
        if (!AllowClose || ClosedMargin - Head - margin > NearEdge || goesUp) return;
        head.CancelDragging();
        OnDragged(e);
    }

    void OnDragged(PointerEvent e)
    {
        if (begun is not { } from) return;
        begun = null;
        var way = e.Position.Y - e.PressPosition.Y;
        var turned = margin - turnedAt;
        if (e.IsCancelled) MoveTo(from);
        else if (way >= LeastWay && turned <= -LeastTurn) Resize(large: true);
        else if (way > -LeastWay || turned < LeastTurn) MoveTo(from);
        else if (AllowClose) Hide();
        else Resize(large: false);
    }
}
