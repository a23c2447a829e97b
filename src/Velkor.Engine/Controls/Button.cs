namespace Velkor.Engine;

/// <summary>Something to press, by pointer, Enter or Space.</summary>
public class Button : Clickable
{
    /// <summary>The listeners may destroy the button, or all of its canvas.</summary>
    public Signal Clicked { get; } = new();

    public override Role Role => Role.Button;

    /// <summary>What the button stands at, such as a count, when its name does not say it.</summary>
    public string Value { get; set; } = "";
    protected override string SpokenValue => Value;

    /// <summary>Tells the listeners, whatever state the button is in.</summary>
    public void Click() => Clicked.Invoke();

    public override void Act()
    {
        if (IsInteractable) Click();
    }
}
