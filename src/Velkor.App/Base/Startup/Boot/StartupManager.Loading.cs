namespace Velkor;

/// <summary>The loading bar's percentage. Shares that arrive before the bar is seen are not lost: the later ones count for more.</summary>
public sealed partial class StartupManager
{
    const float MostBeforeTheEnd = 95;

    float initialLoadingProgress;

    /// <summary>From 0 to 100.</summary>
    public float LoadingProgress { get; private set; }

    /// <summary>Shows the bar; none before the splash screen stands.</summary>
    public Action<float>? ShowLoadingProgress { get; set; }

    /// <summary>The rest of the start-up is longer for somebody who must sign in first.</summary>
    public float SystemsProgressScale => string.IsNullOrEmpty(QurelPlayerPrefs.p_VorsaneToken.p_Value)
        ? ConfigManager.Get(ConfigSection.Config, "UnauthorizedStartupSystemsProgressScale", 5f)
        : ConfigManager.Get(ConfigSection.Config, "StartupSystemsProgressScale", 2f);

    public void IncrementLoadingBar(float inc)
    {
        if (inc == 0) return;
        if (ShowLoadingProgress is null)
        {
            initialLoadingProgress = Math.Clamp(initialLoadingProgress + inc, 0, MostBeforeTheEnd);
            return;
        }
        var factor = 100 / (100 - initialLoadingProgress);
        SetLoadingBar(Math.Clamp(LoadingProgress + factor * inc, 0, MostBeforeTheEnd));
    }

    public void SetLoadingBar(float loadingPercent)
    {
        if (ShowLoadingProgress is null) return;
        LoadingProgress = Math.Clamp(loadingPercent, 0, 100);
        ShowLoadingProgress(LoadingProgress);
        ReportProgress();
    }
}
