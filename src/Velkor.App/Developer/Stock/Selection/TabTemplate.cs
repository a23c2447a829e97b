namespace Velkor;

/// <summary>A tab inside a screen: what its button says and how its view is made.</summary>
/// <param name="BuildView">Fills the view's object, on which it puts an <see cref="ITabViewController"/>.</param>
public sealed record TabTemplate(string Text, Action<SceneObject> BuildView)
{
    /// <summary>What the view is about, such as a season. Other views find the tab by it.</summary>
    public object? Data { get; init; }

    /// <summary>Without content the tab goes away, rather than being switched off.</summary>
    public bool HideIfEmpty { get; init; }
}

/// <summary>Finds out which tabs there are, and the one to begin with, counted over all tabs of the screen.</summary>
public delegate Task<(IReadOnlyList<TabTemplate> Tabs, int Start)> TabSource(CancellationToken token);

/// <summary>The view of one tab. Its tab stays out of sight until it has told whether it has content.</summary>
public interface ITabViewController
{
    /// <summary>Called once, before anything else. What the view has to tell goes to the tab.</summary>
    void TabSetUp(TabContainer tab);
    void ShowView();
    void HideView();

    /// <summary>The screen has come back into sight, with this tab open or not.</summary>
    void OnSceneFocus() { }
}

/// <summary>A tab, as its view knows it.</summary>
public sealed class TabContainer(BaseTabBarIntegrationController bar, TabTemplate template, int index, ITabViewController view)
{
    internal TabTemplate Template => template;
    internal ITabViewController View => view;

    /// <summary>No value before the view has told.</summary>
    internal bool? HasContent { get; set; }

    public int Index => index;
    public object? Data => template.Data;

    /// <summary>Tells whether there is anything to see, and how many things if people want to know.</summary>
    public void SetState(bool hasContent, int? counter = null) => bar.SetStateOfTab(index, hasContent, counter);

    /// <summary>Opens the tab that is about something else.</summary>
    public void ChangeToTabOfType(object data) => bar.ChangeToTabOfType(data);

    /// <summary>Hands something to whoever owns the tabs.</summary>
    public void Transfer(object data) => bar.DataTransferCallback(data);
}
