using Velkor.UI;

namespace Velkor;

/// <summary>One screen of a container: a tab of it, or all of it.</summary>
/// <param name="Url">Its address, one of those that <see cref="Navigator"/> lists.</param>
/// <param name="FeatureKey">The switch that turns it on and off; without one it is on.</param>
public readonly record struct ScreenEntry(string Url, string TitleKey = "", string FeatureKey = "")
{
    /// <summary>Handed to the screen's <see cref="IInitializer"/>.</summary>
    public object? InitializerData { get; init; }
    public ActivityType? Activity { get; init; }

    /// <summary>Names the hint about this screen, where the scene's name does not tell enough.</summary>
    public string? TooltipKey { get; init; }

    /// <summary>Makes a title that is no term, such as one with a person's name. It counts while there is no <see cref="TitleKey"/>.</summary>
    public Func<string>? LiteralTitle { get; init; }

    /// <summary>In the language of the moment.</summary>
    public string Title => string.IsNullOrEmpty(TitleKey) ? LiteralTitle?.Invoke() ?? "" : I2Loc.Get(TitleKey);

    public string SceneName => Url[..Url.IndexOf('/')];
    public FeatureState State => string.IsNullOrEmpty(FeatureKey) ? FeatureState.On : FeatureStateSettings.GetFeatureState(FeatureKey);

    public ScreenEntry With(object? initializerData, string? titleKey = null) =>
        this with { InitializerData = initializerData, TitleKey = titleKey ?? TitleKey };
}
