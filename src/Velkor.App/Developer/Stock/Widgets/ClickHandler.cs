namespace Velkor.UI;

/// <summary>
/// A button that tells a click, a double click and being held apart, by pointer and by key. It is clicked a little late: only when no second click has
/// followed.
/// </summary>
public sealed class ClickHandler : Button
{
    Routine? holding, waiting;
    double lastClick;
    bool wasHeld;

    /// <summary>For how many seconds a second click makes a double click.</summary>
    public float DoubleClickWaitTime { get; set; } = 0.3f;
    public float ClickAndHoldWaitTime { get; set; } = 0.5f;

    public Signal OnDoubleClick { get; } = new();

    /// <summary>Told while it is still held. Letting go afterwards is no click.</summary>
    public Signal OnClickAndHold { get; } = new();

    protected override void OnEnable()
    {
        base.OnEnable();
        lastClick = double.NegativeInfinity;
    }

    public override void OnPressed(PointerEvent e)
    {
        base.OnPressed(e);
        if (e.Button == PointerButton.Primary) Hold();
    }

    public override void OnReleased(PointerEvent e)
    {
        base.OnReleased(e);
        holding?.Stop();
    }

    public override void OnPointerExited(PointerEvent e)
    {
        base.OnPointerExited(e);
        holding?.Stop();
    }

    public override void OnClicked(PointerEvent e)
    {
        if (e.Button == PointerButton.Primary) LetGo();
    }

    public override bool OnKey(KeyPress key)
    {
        if (!IsSelected || !key.IsActivation) return false;
        if (key.IsRepeat) return true;
        Hold();
        RunWhileActive(async token =>
        {
            await Wait.Until(() => !IsSelected || !Stage.Input.Keyboard.IsDown(key.Key), token);
            holding?.Stop();
            if (IsSelected) LetGo();
        });
        return true;
    }

    void Hold()
    {
        wasHeld = false;
        RestartWhileActive(ref holding, async token =>
        {
            await Wait.RealSeconds(ClickAndHoldWaitTime, token);
            if (!IsInteractable) return;
            wasHeld = true;
            OnClickAndHold.Invoke();
        });
    }

    void LetGo()
    {
        if (wasHeld || !IsInteractable) return;
        var now = Stage.Time.UnscaledNow;
        var isSecond = now < lastClick + DoubleClickWaitTime;
        lastClick = now;
        if (isSecond)
        {
            waiting?.Stop();
            OnDoubleClick.Invoke();
            return;
        }
        // one that has waited long enough is told in this very frame: it is not restarted
        waiting = RunWhileActive(async token =>
        {
            await Wait.RealSeconds(DoubleClickWaitTime, token);
            Act();
        });
    }
}
