namespace Velkor.Collectibles;

/// <summary>What a celebration is for: the card itself, or the version that it is printed in.</summary>
public enum CelebrationFxTemplateType { Reveal, Parallel }

/// <summary>Lends celebrations to cards that are revealed.</summary>
public sealed class CelebrationFxFactory : EffectFactory<CelebrationFxFactory, CelebrationFx, CelebrationFxTemplateGroup>
{
    public const string DEFAULT_CELEBRATION_KEY = "default";

    protected override string PoolSizeKey => "CelebrationFxPoolSize";

    public bool HasTemplate(CelebrationFxTemplateType type, string? templateId) => Find(type, templateId, "") is not null;

    /// <summary>A celebration around a card; none where there is no template for it.</summary>
    /// <param name="overrideKey">The kind of place: a template may look otherwise there.</param>
    public CelebrationFx? Create(CelebrationFxTemplateType type, string? templateId, string overrideKey, SceneObject parent) =>
        Find(type, templateId, overrideKey) is { } build ? Lend(build, parent) : null;

    Func<SceneObject, CelebrationFx>? Find(CelebrationFxTemplateType type, string? templateId, string overrideKey) =>
        string.IsNullOrEmpty(templateId) ? null : Find(group => group.Find(type, templateId, overrideKey) ?? group.Find(type, templateId, ""));

    protected override void Clean(CelebrationFx effect) => effect.Cleanup();
}

/// <summary>The templates of celebrations: those of cards by the keys that their data names, those of versions by their names.</summary>
public sealed class CelebrationFxTemplateGroup
{
    readonly Dictionary<(CelebrationFxTemplateType, string TemplateId, string PairingKey), Func<SceneObject, CelebrationFx>> celebrations = [];

    /// <param name="build">Makes it below its parent, which is as large as the card and lies behind it.</param>
    /// <param name="pairingKey">The kind of place that this look is for; without one it is for all others.</param>
    public CelebrationFxTemplateGroup Add(CelebrationFxTemplateType type, string templateId, Func<SceneObject, CelebrationFx> build, string pairingKey = "")
    {
        celebrations.Add((type, templateId, pairingKey), build);
        return this;
    }

    internal Func<SceneObject, CelebrationFx>? Find(CelebrationFxTemplateType type, string templateId, string pairingKey) =>
        celebrations.GetValueOrDefault((type, templateId, pairingKey));
}
