namespace Velkor;

/// <summary>What covers what: the order of the canvases that lie above the screens.</summary>
public static class Layer
{
    public const int NavigationMenu = 10, Splash = 20, SignIn = 30, Tooltips = 40, Transition = 50, Celebration = 55, Toasters = 60, Inspection = 65, Popups = 70, Loading = 80,
        Browser = 90, Maintenance = 100, ForcedUpdate = 110, Debugger = 120;
}
