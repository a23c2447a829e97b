namespace Velkor;

/// <summary>Where a configured value stands: a section of the settings file, a resource of the remote configuration.</summary>
public enum ConfigSection
{
    Cache, Config, Contests, Application, API, Facebook, Google, HelpShift, TapJoy, IronSource, Store, DeepLinking, UI, Font, Color, FTUE, Scenes,
    Notifications, FeatureStates, Celebrations, URLs, Ads, Privacy, OneTrust, Guide, ContentPacks, WebSockets, Performance, Settings, None,
}
