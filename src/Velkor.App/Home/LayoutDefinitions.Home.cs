namespace Velkor;

/// <summary>Home.</summary>
public static partial class LayoutDefinitions
{
    static ScreenEntry homeData => new(Navigator.HomeMain, "NavMenu/HOME");

    public static LayoutTemplateData GetHomeScreen() => Plain(homeData) with
    {
        Top = GameConfig.Bundle == GameConfig.BundleName.Pellan ? LayoutTemplate.DisplayMode.Small : LayoutTemplate.DisplayMode.Full,
        ShowsBackButton = false,
    };
}
