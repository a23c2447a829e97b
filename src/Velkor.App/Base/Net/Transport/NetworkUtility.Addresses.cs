namespace Velkor;

/// <summary>Turns a call of a service into a request for the right generation of the backend, and its answer into a result.</summary>
public static partial class NetworkUtility
{
    /// <summary>The generations of the backend. All but a handful of account routes are served by the last.</summary>
    public enum Server { Legacy, Morvex, Vorsane }

    const string RouteSeparator = "://";

    /// <summary>The domain below which every service of the current backend has its host.</summary>
    static string ServicesDomain => ConfigManager.Get(ConfigSection.API, "ServicesDomain", "");

    /// <summary>
    /// The address of a route: "users://profiles/report" for the current backend, "profile/show" for the older ones. None, with a line in
    /// the log, when there is no such address.
    /// </summary>
    public static string? CreateUri(string route, Server server)
    {
        if (server != Server.Vorsane) return GameConfig.URLWithEndPoint(route, legacyAPI: server == Server.Legacy);
        if (route.Split(RouteSeparator) is [var service, var path])
        {
            var environment = GameConfig.Env == GameConfig.Environment.Prod ? "" : $"-{GameConfig.EnvStringLower}";
            return $"https://{service}{environment}.{ServicesDomain}/{path}";
        }
        AppRun.Current.Log.Error($"The route '{route}' names no service.");
        return null;
    }
}
