using Velkor.Textures;

namespace Velkor.Collectibles;

/// <summary>
/// Gives a shader a picture: what the card's face shows, or one that the data names. Without any it is the default one. An effect whose picture is named
/// and cannot be had is not shown: without its mask it would lie over the whole card.
/// </summary>
public sealed class ShaderTextureSetter(string property) : BaseShaderSetter
{
    public enum TextureOptions
    {
        None,
        /// <summary>The face itself, always as it is now.</summary>
        RenderTexture,
        DataMask,
        DataSampler,
        DataAttribute,
    }

    (string Url, Picture Texture)? loaded;

    public TextureOptions TextureOption { get; init; }

    /// <summary>Which of the data's pictures.</summary>
    public VfxImageDataKey DataKey { get; init; }

    /// <summary>The option that names the picture.</summary>
    public string AttributeKey { get; init; } = "";
    public Picture? Value { get; init; }

    /// <summary>What lies beyond the picture's edge.</summary>
    public Wrap Wrap { get; init; }

    /// <summary>The option that says "Repeat", "Mirror" or "Clamp".</summary>
    public string WrapKey { get; init; } = "";

    public override async Task<(bool Success, string? Error)> Apply(IReadOnlyList<ShaderMaterial> materials, CollectibleVfxData groupData, CancellationToken token)
    {
        if (TextureOption == TextureOptions.RenderTexture)
        {
            foreach (var material in materials) material.SetSheet(property, groupData.View.Face);
            return (true, null);
        }
        var (url, texture) = Find(groupData.VfxDataModel);
        if (texture is null && !string.IsNullOrEmpty(url))
        {
            // one that was given up may end when the next card has its picture already
            if (await VfxPictures.Fetch(url, groupData, token) is not { } fetched) return (false, $"There is no picture for '{property}'");
            loaded = fetched;
            texture = fetched.Texture;
        }
        if ((texture ?? Value)?.Share() is not { } own) return (true, null);
        // a handle of its own: others wrap the same picture otherwise
        own.WrapX = own.WrapY = groupData.VfxDataModel.TryGetAttributeValue<string>(WrapKey, out var word) && Enum.GetNames<Wrap>().Contains(word) ? Enum.Parse<Wrap>(word!) : Wrap;
        foreach (var material in materials) material.SetPicture(property, own);
        own.Dispose();
        return (true, null);
    }

    VfxPicture Find(VfxDataModel data)
    {
        VfxPicture named = default;
        if (TextureOption == TextureOptions.DataMask) data.TryGetMask(DataKey, out named);
        else if (TextureOption == TextureOptions.DataSampler) data.TryGetImageSampler(DataKey, out named);
        else if (TextureOption != TextureOptions.DataAttribute) return named;
        // a template of the app brings the picture itself, the backend its name
        else if (data.TryGetAttributeValue<object>(AttributeKey, out var value) && value is Picture texture) named = new VfxPicture(null, texture);
        else if (data.TryGetAttributeTextureUrl(AttributeKey, out var url)) named = new VfxPicture(url, null);
        return named;
    }

    public override void Cleanup()
    {
        if (loaded is { } held) TextureManager.Existing.FreeTexture(held.Url, held.Texture);
        loaded = null;
    }
}

static class VfxPictures
{
    const int MostAttempts = 3;

    /// <summary>A picture to be given back. None, with a line in the log, when it cannot be had.</summary>
    public static async Task<(string Url, Picture Texture)?> Fetch(string url, CollectibleVfxData groupData, CancellationToken token)
    {
        var result = await TextureManager.Existing.FetchTextureAsync(url, token);
        // nobody asks for it again while the card is looked at
        for (var attempt = 1; attempt < MostAttempts && result.IsUnreachable; attempt++)
        {
            await Wait.RealSeconds(attempt);
            result = await TextureManager.Existing.FetchTextureAsync(url, token);
        }
        if (result.Texture is { } texture)
        {
            if (!token.IsCancellationRequested) return (url, texture);
            TextureManager.Existing.FreeTexture(url, texture);
        }
        else if (!token.IsCancellationRequested)
            GELog.LogError($"The effect '{groupData.VfxDataModel.Template}' of '{groupData.Model?.FullName}' goes without the picture at '{url}': {result.Error}");
        return null;
    }
}
