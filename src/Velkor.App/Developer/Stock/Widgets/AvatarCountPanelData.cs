/*
 * Loads the avatar definitions for a batch of entries with one request, then fills each entry's
 * row from its own definition.
 */
using Velkor.UI;
using Velkor.UI.CountCollection;

namespace Velkor.Customization;

/// <summary>A face that something asks for.</summary>
public sealed class AvatarCountPanelData(string itemId, int totalCount) : CountPanelData(itemId, totalCount)
{
    public AvatarCustomizationDefinition? AvatarDefinition { get; private set; }

    /// <summary>
    /// One call serves all of ofKind, not just this entry, and the cast throws if an entry of
    /// another type is among them.
    /// </summary>
    protected internal override async Task Fetch(IReadOnlyList<CountPanelData> ofKind, string? cacheTag, CancellationToken token)
    {
        if (CustomizationManager.Instance is not { } manager || await manager.FetchOptionsWith(IdsOf(ofKind), token) is not { } options) return;
        foreach (var one in ofKind.Cast<AvatarCountPanelData>())
            if (options.TryGet<AvatarCustomizationDefinition>(one.ItemId, out var found)) one.AvatarDefinition = found;
    }

    protected internal override void InitPanelItem(CollectibleCountItem row, CollectibleCountPanel panel)
    {
        // An entry whose definition was not found leaves its row untouched.
        if (AvatarDefinition is not { } avatar) return;
        row.AddPicture(avatar.GetPropertyFieldValue(AvatarCustomizationDefinition.Property.Image_Small) as string, PictureCategory.Person);
        row.SetOptionalTitle(avatar.Name ?? "");
        // The popup's list is built on the press, not here, and OfType drops the entries that have
        // no definition.
        row.Leads(avatar.Name ?? "", () => AvatarDetailPopup.Open(new(avatar, [.. panel.DataOf<AvatarCountPanelData>().Select(static one => one.AvatarDefinition).OfType<AvatarCustomizationDefinition>()])));
    }
}
