namespace Velkor.UI;

/// <summary>A panel that opens and closes, by a button where it has one.</summary>
public sealed class EnhanceablePanel : Component
{
    Button? toggleButton;

    /// <summary>Its level shows the state.</summary>
    public required Enhanceable Controller { get; init; }

    public bool Minimized { get; set; } = true;

    /// <summary>The panel begins to close.</summary>
    public Signal OnMinimize { get; } = new();
    public Signal OnMinimizeComplete { get; } = new();

    /// <summary>The panel begins to open.</summary>
    public Signal OnMaximize { get; } = new();
    public Signal OnMaximizeComplete { get; } = new();

    public Button? ToggleButton
    {
        get => toggleButton;
        set
        {
            toggleButton?.Clicked.Remove(Toggle);
            toggleButton = value;
            toggleButton?.Clicked.Add(Toggle);
        }
    }

    public void Minimize() => SetState(true);
    public void Maximize() => SetState(false);
    public void Toggle() => SetState(!Minimized);

    public void SetState(bool isMinimized)
    {
        Minimized = isMinimized;
        (isMinimized ? OnMinimize : OnMaximize).Invoke();
        if (isMinimized) Controller.Minimize(OnMinimizeComplete.Invoke);
        else Controller.Maximize(OnMaximizeComplete.Invoke);
    }

    /// <summary>Closes at once and tells nobody.</summary>
    public void Reset()
    {
        Minimized = true;
        Controller.Reset();
    }

    /// <summary>Takes the button away where there is nothing to open.</summary>
    public void ChangeButtonVisibility(bool showButton) => toggleButton?.Owner.SetActive(showButton);

    protected override void OnCreate() => SetState(Minimized);
    protected override void OnDestroy() => ToggleButton = null;
}
