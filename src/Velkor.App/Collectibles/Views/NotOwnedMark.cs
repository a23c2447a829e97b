namespace Velkor.Collectibles;

/// <summary>Lies over a card that somebody lacks, in a colour that the settings can change; they can also say that its faces are seen as through frosted glass.</summary>
sealed class NotOwnedMark : Component
{
    ShaderMaterial? soft;

    /// <summary>What is seen through it.</summary>
    public required SceneObject Faces { get; init; }

    protected override void OnEnable()
    {
        if (!ConfigManager.TryGet<float>(ConfigSection.Config, "UnownedCollectiblesMarkBlur", out var blur) || blur <= 0) return;
        soft ??= new ShaderMaterial(UI.Shaders.Get("Soften"));
        soft.SetFloat("_blurX", blur);
        soft.SetFloat("_blurY", blur);
        var sheet = Faces.GetOrAdd<Sheet>();
        (sheet.Material, sheet.Enabled) = (soft, true);
    }

    protected override void OnDisable()
    {
        if (Faces.Live()?.Get<Sheet>() is { } sheet) sheet.Enabled = false;
    }

    protected override void OnDestroy() => soft?.Dispose();
}
