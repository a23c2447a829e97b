namespace Velkor;

public sealed partial class FeatureBook
{
    readonly Dictionary<PopupKind, Action<SceneObject>> popups = [];

    public IReadOnlyDictionary<PopupKind, Action<SceneObject>> Popups => popups;

    /// <summary>How a popup is built. The builder puts a component that derives from <see cref="Velkor.Popup"/> on the object it gets.</summary>
    public void Popup(PopupKind kind, Action<SceneObject> builder)
    {
        if (!popups.TryAdd(kind, builder)) throw new InvalidOperationException($"There are two popups of the kind '{kind}'.");
    }
}
