namespace Velkor.Guides;

/// <summary>Marks a button that a guide can light, and gives it the key by which steps name it.</summary>
sealed class GuideInteractionItem(string key) : Component
{
    public const string OpenAllPacks = "open all packs", ClaimAward = "claim award", Collection = "Collection";

    static readonly RunSlot<List<GuideInteractionItem>> shown = new();

    static List<GuideInteractionItem> Shown => shown.Get(static () => []);

    /// <summary>The button with a key, if there is one to be pressed now.</summary>
    public static Button? Find(string key) => Shown.Find(item => item.Key == key && item.Owner.Get<Button>() is { IsInteractable: true })?.Owner.Get<Button>();

    string Key => key;

    protected override void OnEnable() => Shown.Add(this);
    protected override void OnDisable() => Shown.Remove(this);
}

static class GuideInteractionItems
{
    /// <summary>Lets guides light this button.</summary>
    public static Button LitAs(this Button button, string key)
    {
        button.Owner.Add(new GuideInteractionItem(key));
        return button;
    }
}
