using Velkor.Collectibles;
using Velkor.Textures;

namespace Velkor.Core.PropertyField;

/// <summary>Gives a colour of the card to effects that its face brings: one that the value names, or one from a table.</summary>
public sealed class EmbeddedVfxColorPropertyField : PropertyField
{
    public required IReadOnlyList<EmbeddedVfx> EmbeddedVfxList { get; init; }

    /// <summary>The value of the effect that takes the colour; its main colour without one.</summary>
    public string? AttributeName { get; init; }
    public KeyTable<Color>? Lookup { get; init; }

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        var text = TextOf(value);
        if (text == "") return Done;
        Color color;
        if (Lookup is not null)
        {
            if (!Lookup.Has(text)) return MissedKey(value);
            color = Lookup[text];
        }
        else if (!ColorUtil.TryParseHtmlString(text, out color)) return Warned($"could not parse color [{value}]");
        foreach (var effect in EmbeddedVfxList)
        {
            if (AttributeName is null) effect.SetColor(VfxColorDataKey.Primary, color);
            else effect.SetAttribute(AttributeName, color);
        }
        return Done;
    }
}

/// <summary>Gives the picture at an address to effects that a face brings: as their mask, or as a value of theirs.</summary>
public sealed class EmbeddedVfxPicturePropertyField : PropertyField
{
    CancellationTokenSource? fetch;
    (string Url, Picture Picture)? held;

    public required IReadOnlyList<EmbeddedVfx> EmbeddedVfxList { get; init; }

    /// <summary>The value of the effect that takes the picture; its mask without one.</summary>
    public string? AttributeName { get; init; }

    public override async Task<(bool Success, string? Error)> SetValue(object? value)
    {
        Release();
        var url = TextOf(value);
        var token = (fetch = new CancellationTokenSource()).Token;
        var (picture, error, _) = await TextureManager.Existing.FetchTextureAsync(url, token);
        if (picture is null) return (false, $"'{Owner.Name}' {GetType().Name} error - {error ?? $"Could not load '{url}' texture because of an unknown error"}");
        if (token.IsCancellationRequested)
        {
            TextureManager.Existing.FreeTexture(url, picture);
            return (false, "Cancelled");
        }
        held = (url, picture);
        foreach (var effect in EmbeddedVfxList)
        {
            if (AttributeName is null) effect.SetMask(VfxImageDataKey.Primary, picture);
            else effect.SetAttribute(AttributeName, picture);
        }
        return (true, null);
    }

    public override void Cleanup()
    {
        Release();
        base.Cleanup();
    }

    void Release()
    {
        fetch?.Cancel();
        if (held is { } given) TextureManager.Instance?.FreeTexture(given.Url, given.Picture);
        held = null;
    }
}

/// <summary>Chooses by key which effects a face brings; for an unknown key none.</summary>
public sealed class EmbeddedVfxMapPropertyField : PropertyField
{
    public required EmbeddedVfx EmbeddedVfx { get; init; }
    public required KeyTable<VfxDataModelInitializer> Lookup { get; init; }

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        EmbeddedVfx.SetData(Lookup[TextOf(value)] ?? new VfxDataModelInitializer([], [], []));
        return Done;
    }
}
