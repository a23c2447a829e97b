using Velkor.Textures;
using Velkor.UI;

namespace Velkor.Core.PropertyField;

/// <summary>An address whose picture is not worth keeping in memory.</summary>
public sealed record PictureAddress(string? Url, bool IsCached = true)
{
    public static PictureAddress Of(object? value) => value as PictureAddress ?? new PictureAddress(value as string);
}

/// <summary>Shows the picture at an address, or the default one when there is none. Only the newest value is ever seen.</summary>
public sealed class TextureFetchPropertyField : PropertyField
{
    CancellationTokenSource? fetch;
    string url = "";
    Picture? loadedTexture;

    public required IReadOnlyList<Image> TextureSetters { get; init; }
    public Picture? DefaultTexture { get; init; }

    /// <summary>Shares a picture that was fetched from another address when it is the same.</summary>
    public bool CheckHash { get; init; }

    public override async Task<(bool Success, string? Error)> SetValue(object? value)
    {
        Release();
        url = TextOf(value);
        var error = "";
        if (url != "")
        {
            var (token, asked) = ((fetch = new CancellationTokenSource()).Token, url);
            var result = await TextureManager.Existing.FetchTextureAsync(asked, token, enableCaching: true, CheckHash);
            if (token.IsCancellationRequested)
            {
                if (result.Texture is { } late) TextureManager.Existing.FreeTexture(asked, late);
                return (false, null);
            }
            if ((loadedTexture = result.Texture) is not null)
            {
                Apply(loadedTexture);
                return (true, null);
            }
            error = result.Error ?? "";
        }
        return UseDefault(error);
    }

    public override void Cleanup()
    {
        Release();
        base.Cleanup();
    }

    protected override void OnDestroy() => Release();

    (bool Success, string? Error) UseDefault(string error)
    {
        if (DefaultTexture is not null)
        {
            Apply(DefaultTexture);
            return (true, $"Invalid texture URL [{url}], using default texture{(error == "" ? "" : $", error: '{error}'")}");
        }
        return (false, error == ""
            ? $"Invalid texture URL [{url}] and no default specified"
            : $"Failed to fetch texture at URL [{url}] and no default specified, error: '{error}'");
    }

    void Apply(Picture? picture)
    {
        // an image gives back what it is given
        foreach (var image in TextureSetters) image.Picture = picture?.Share();
    }

    void Release()
    {
        fetch?.Cancel();
        fetch = null;
        if (loadedTexture is null) return;
        // nobody may go on drawing what is given back
        Apply(null);
        TextureManager.Instance?.FreeTexture(url, loadedTexture);
        loadedTexture = null;
    }
}

/// <summary>Hands an address to a loader that owns the picture.</summary>
public sealed class TextureFetchAsyncPropertyField : PropertyField
{
    public required TextureFetchAsync TextureFetchAsync { get; init; }
    public IReadOnlyList<Image> AdditionalRawImages { get; init; } = [];

    public override async Task<(bool Success, string? Error)> SetValue(object? value)
    {
        var (url, isCached) = PictureAddress.Of(value);
        TextureFetchAsync.Init(url);
        var result = await TextureFetchAsync.FetchAsync(isCached);
        if (result.Texture is null)
            return (false, $"'{Owner.Name}' {GetType().Name} error - {(string.IsNullOrEmpty(result.Error) ? $"Could not load '{url}' texture because of an unknown error" : result.Error)}");
        foreach (var image in AdditionalRawImages) image.Picture = result.Texture.Share();
        return (true, null);
    }

    public override void Cleanup()
    {
        foreach (var image in AdditionalRawImages) image.Picture = null;
        TextureFetchAsync.Cleanup();
        base.Cleanup();
    }
}

/// <summary>Gives the picture at an address to a shader.</summary>
public sealed class MaterialTextureFetchPropertyField : PropertyField
{
    public required ShaderMaterial Material { get; init; }
    public required string ShaderPropertyName { get; init; }
    public required TextureFetchAsync TextureFetchAsync { get; init; }

    public override async Task<(bool Success, string? Error)> SetValue(object? value)
    {
        var (url, isCached) = PictureAddress.Of(value);
        TextureFetchAsync.Init(url);
        var result = await TextureFetchAsync.FetchAsync(isCached);
        if (result.Texture is null) return (false, $"'{Owner.Name}' {GetType().Name} error - {result.Error ?? $"Could not load '{url}' texture because of an unknown error"}");
        Material.SetPicture(ShaderPropertyName, result.Texture);
        return (true, null);
    }

    public override void Cleanup()
    {
        Material.SetPicture(ShaderPropertyName, null);
        TextureFetchAsync.Cleanup();
        base.Cleanup();
    }
}
