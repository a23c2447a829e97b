namespace Velkor.Engine;

/// <summary>A control that acts when it is clicked, and when Enter or Space is pressed while it is selected.</summary>
public abstract class Clickable : Selectable, IClicked, IKeyWatcher
{
    public virtual void OnClicked(PointerEvent e)
    {
        if (e.Button == PointerButton.Primary) Act();
    }

    public virtual bool OnKey(KeyPress key)
    {
        // keys also come from controls below, as in a row that can be pressed and holds a button
        if (!IsSelected || !key.IsActivation) return false;
        if (!key.IsRepeat) Act();
        return true;
    }
}
