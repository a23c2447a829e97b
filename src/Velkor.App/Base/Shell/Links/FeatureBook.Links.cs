namespace Velkor;

/// <summary>Who follows the links to a host.</summary>
/// <param name="FeatureKey">The switch of the feature that is behind it; none for what is always there.</param>
/// <param name="ChecksSwitch">The link is followed only while the switch is on. Otherwise <paramref name="Follow"/> decides, which may say more about it.</param>
/// <param name="IsIn">Says which editions have the feature, where not all do.</param>
public sealed record LinkHost(string FeatureKey, bool ChecksSwitch, Func<DeepLink, Task<bool>> Follow, Func<GameConfig.BundleName, bool>? IsIn = null)
{
    public FeatureState State => IsIn?.Invoke(GameConfig.Bundle) == false ? FeatureState.Off
        : FeatureKey == "" ? FeatureState.On
        : FeatureStateSettings.GetFeatureState(FeatureKey);
}

public sealed partial class FeatureBook
{
    readonly Dictionary<string, LinkHost> links = [];

    public IReadOnlyDictionary<string, LinkHost> Links => links;

    /// <summary>Follows the links to a host. The answer tells whether they led anywhere.</summary>
    public void Link(string host, string featureKey, Func<DeepLink, Task<bool>> follow, bool checksSwitch = true, Func<GameConfig.BundleName, bool>? isIn = null) =>
        links.Add(host, new LinkHost(featureKey, checksSwitch, follow, isIn));

    /// <summary>Links to a host open a screen.</summary>
    public void LinkToScreen(string host, string featureKey, Func<DeepLink, LayoutTemplateData> screen) =>
        Link(host, featureKey, link => Task.FromResult(link.Open(screen(link))));
}
