namespace Velkor;

/// <summary>The steps of the start-up. The numbers are those that the log shows.</summary>
public enum StartupStep
{
    Relays = 1,
    Settings,
    Validators,
    ContentDownload,
    Content,
    Maintenance,
    Navigation,
    OnlineServices,
    DeepLinks,
    AttributedLinks,
    Shell,
    SignIn,
    Profile,
    Features,
    SecondFeatures,
    Notifications,
    PushNotifications,
    Activity,
}

/// <summary>One system's place in the start-up.</summary>
public sealed record StartupRow(StartupStep Step, int Place, string Name, Action<StartupManager, Task[]> Register, StartupStep? WaitsFor);
