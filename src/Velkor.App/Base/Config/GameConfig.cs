namespace Velkor;

/// <summary>Which edition of the app this is, which app it acts as now, and what belongs to it.</summary>
public static partial class GameConfig
{
    public enum BundleName { Unknown = -1, Pellan, Zorbick, Frostel, Mivoro, Quonel, Sarvik, Zenquo, Halvue, Brimet }
    public enum AppName { Unknown = -1, Pellan, Zorbick, Drumal, Frostel, Mivoro, Quonel, Sarvik, Tolmar, Zenquo, Halvue, Brimet }
    public enum Environment { Unknown = -1, Dev, QA, Prod }
    public enum Platform { All = -1, iOS, Android }

    public const string ApplicationVersion = "19.20.0";
    public const int BuildNumber = 500674;
    public const string SCHEME = "https";

    static readonly RunSlot<Identity> identity = new();

    sealed class Identity
    {
        public required BundleName Bundle;
        public required Environment Env;
        public required int Year;
        public required List<AppName> SupportedApps;
        public required string RootDomain;
        public AppName App = AppName.Unknown;
    }

    static Identity Current => identity.Value ?? throw new InvalidOperationException("The edition is asked for before the app has read its settings.");

    /// <summary>Reads the edition from the settings. It then stays for the whole run.</summary>
    public static void Initialize()
    {
        identity.Value = new Identity
        {
            Bundle = ConfigManager.Get(ConfigSection.Application, "BundleName", BundleName.Unknown),
            Env = ConfigManager.Get(ConfigSection.Application, "Environment", Environment.Unknown),
            SupportedApps = ConfigManager.GetArray<AppName>(ConfigSection.Application, "SupportedApps") ?? [],
            Year = ConfigManager.Get(ConfigSection.Application, "Year", 0),
            RootDomain = ConfigManager.Get(ConfigSection.Application, "RootDomain", ""),
        };
        SetApp(DefaultApp);
    }

    public static BundleName Bundle => Current.Bundle;
    public static string BundleString => Bundle.ToString();
    public static string BundleStringLower => BundleString.ToLowerInvariant();
    public static string BundleStringUpper => BundleString.ToUpperInvariant();
    public static Environment Env => Current.Env;
    public static string EnvString => Env.ToString();
    public static string EnvStringLower => EnvString.ToLowerInvariant();
    public static string EnvStringUpper => EnvString.ToUpperInvariant();

    /// <summary>The scheme of addresses that lead into the app.</summary>
    public static string URLScheme => Env == Environment.Prod ? BundleStringLower : $"{BundleStringLower}-{EnvStringLower}";

    public static int year => Current.Year;
    public static string yearString => year.ToString(System.Globalization.CultureInfo.InvariantCulture);
    public static IReadOnlyList<AppName> SupportedApps => Current.SupportedApps;

    /// <summary>The host under which all services and content stand.</summary>
    public static string ROOT_DOMAIN => Current.RootDomain;

    /// <summary>The app that this one acts as now.</summary>
    public static AppName App => Current.App;
    public static string AppString => App.ToString();
    public static string AppStringLower => AppString.ToLowerInvariant();
    public static string AppStringUpper => AppString.ToUpperInvariant();

    public static AppName DefaultApp => GetAppNameFromBundleName(Bundle);
    public static bool IsDefaultAppSet => App == DefaultApp;

    /// <summary>The two lists number the same editions differently: they meet by name.</summary>
    public static AppName GetAppNameFromBundleName(BundleName bundle) => Enum.TryParse<AppName>(bundle.ToString(), out var app) ? app : AppName.Unknown;
    public static bool IsAppBundle(AppName app) => app.ToString() == BundleString;

    /// <summary>Makes an app the current one. False, with nothing changed, when this build cannot act as it.</summary>
    public static bool SetApp(AppName app)
    {
        if (app == AppName.Unknown)
        {
            AppRun.Current.Log.Error("Cannot set current app to Unknown!");
            return false;
        }
        var isSupported = SupportedApps.Contains(app);
        if (isSupported) Current.App = app;
        else AppRun.Current.Log.Error($"Attempting to set app to unsupported app={app}");
        URLs.InitURLs();
        return isSupported;
    }

    public static string ForceUpdateUrl => ConfigManager.Get(ConfigSection.Store, "ForceUpdateUrl", "");
    public static string RateAppUrl => ConfigManager.Get(ConfigSection.Store, "RateAppUrl", "");
    public static string SocialSharingUrl => ConfigManager.Get(ConfigSection.Store, "SocialSharingUrl", "");
}
