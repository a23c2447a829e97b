namespace Velkor;

/// <summary>Holds a profile for each level of performance and applies the one that is wanted.</summary>
public sealed class QualityManager : ComponentSingleton<QualityManager>
{
    /// <summary>How much the machine is asked for: pictures a second, and how finely shaders draw what moves.</summary>
    sealed record Profile(string Name, int TargetFrameRate, float ShaderDetail);

    // in the order of PerformanceState
    static readonly Profile[] performanceProfiles =
    [
        new("Poor", 15, 0.25f),
        new("Low", 20, 0.35f),
        new("Medium", 30, 0.5f),
        new("Good", 60, 0.7f),
        new("Full", 60, 1),
    ];

    /// <summary>The profile that was applied last.</summary>
    public int CurrentProfile { get; private set; }

    public static int GetMaxProfileIndex() => performanceProfiles.Length - 1;

    public void Initialize() => SetProfile(ConfigManager.Get(ConfigSection.Performance, "DefaultPerformanceProfileIndex", GetMaxProfileIndex()));

    /// <summary>Applies a profile. One that does not exist changes nothing.</summary>
    public void SetProfile(int index)
    {
        if (index < 0 || index > GetMaxProfileIndex()) return;
        var profile = performanceProfiles[index];
        CurrentProfile = index;
        (Stage.TargetFrameRate, Stage.ShaderDetail) = (profile.TargetFrameRate, profile.ShaderDetail);
        AppRun.Current.Log.Info($"[Quality Manager] {profile.Name} Mode Configured, level={index}");
    }
}
