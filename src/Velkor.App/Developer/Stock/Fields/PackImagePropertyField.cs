using Velkor.Packs;
using Velkor.UI;

namespace Velkor.Core.PropertyField;

/// <summary>Shows a pack: the picture at an address, or the <see cref="PicturePart"/> of one.</summary>
public sealed class PackImagePropertyField : PropertyField
{
    /// <summary>Stands on the image that shows the pack.</summary>
    public required TextureFetchAsync Pack { get; init; }

    public override async Task<(bool Success, string? Error)> SetValue(object? value)
    {
        var part = value as PicturePart;
        var url = part?.Url ?? value as string;
        Pack.Init(string.IsNullOrEmpty(url) ? null : url);
        // a pack without a picture is no fault
        if (string.IsNullOrEmpty(url)) return (true, null);
        // it counts from below, and images from above
        Pack.Owner.Get<Image>()!.Part = part is null ? new(0, 0, 1, 1) : new(part.X, 1 - part.Y - part.Height, part.X + part.Width, 1 - part.Y);
        var result = await Pack.FetchAsync();
        return (result.Texture is not null, result.Error);
    }

    public override void Cleanup()
    {
        Pack.Cleanup();
        base.Cleanup();
    }
}
