namespace Velkor.Marketing;

public static class SwrveOrderSetter
{
    /// <summary>
    /// Puts objects into a configured order, such as "store, home". Names that are not known are passed over; objects that are not named
    /// come last.
    /// </summary>
    public static void SetObjectOrder(IReadOnlyDictionary<string, SceneObject> objectsToOrder, string? order)
    {
        var index = 0;
        foreach (var name in (order ?? "").ToLowerInvariant().Split(',', StringSplitOptions.TrimEntries))
            if (objectsToOrder.TryGetValue(name, out var item)) item.SiblingIndex = index++;
    }
}
