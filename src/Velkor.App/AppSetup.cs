namespace Velkor;

/// <summary>Reads, in their order, the things that all other code may ask for: settings, log filters, edition.</summary>
public static class AppSetup
{
    /// <summary>Makes the current run one of the app, in an edition. Scenes can be loaded afterwards.</summary>
    public static void Prepare(string edition)
    {
        IniSettings.LoadData(edition);
        GELog.Initialize();
        GameConfig.Initialize();
        foreach (var (name, build) in FeatureBook.Current.Scenes) AppRun.Current.Stage.Scenes.Register(name, build);
        PlaceholderScreen.RegisterMissing(AppRun.Current.Stage.Scenes);
    }
}
