namespace Velkor.Engine;

/// <summary>
/// A control that acts when it is clicked, and when Enter or Space is pressed while it is selected. Many people press everything twice: that is one
/// press.
/// </summary>
public abstract class Clickable : Selectable, IClicked, IKeyWatcher
{
    /// <summary>Whether each press counts however quickly they follow, as on a plus sign.</summary>
    public bool TakesEveryPress { get; set; }

    /// <summary>Whether the press that is told just now is meant.</summary>
    protected bool Counts => TakesEveryPress || !Stage.Input.Pointers.IsSecondClick;

    public virtual void OnClicked(PointerEvent e)
    {
        if (e.Button == PointerButton.Primary && Counts) Act();
    }

    public virtual bool OnKey(KeyPress key)
    {
        // keys also come from controls below, as in a row that can be pressed and holds a button
        if (!IsSelected || !key.IsActivation) return false;
        if (!key.IsRepeat && Counts) Act();
        return true;
    }
}
