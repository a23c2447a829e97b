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

    /// <summary>
    /// Leads everything that is meant for the app's backend and its content to a server on this machine. The app goes on seeing the addresses
    /// of the real ones.
    /// </summary>
    /// <param name="fingerprint">Of the server's certificate: SHA-256, hexadecimal.</param>
    /// <param name="signingKey">The key that this server checks signatures with.</param>
    public static void UseLocalServer(int port, string fingerprint, string signingKey)
    {
        WebClient.Current.LocalServer = new LocalServer(port, fingerprint, IsOwnHost);
        SigningKey = signingKey;
    }

    static bool IsOwnHost(string host) => IsBelow(host, GameConfig.ROOT_DOMAIN) || IsBelow(host, ServicesDomain);

    static bool IsBelow(string host, string domain) => domain != "" && host.EndsWith("." + domain, StringComparison.OrdinalIgnoreCase);
}
