using Velkor.Backend.Worlds;

namespace Velkor.Backend.Requests;

/// <summary>
/// Tells from a request's host and path what is asked for. One listener serves every host that the app knows: a host for
/// each service ("users-dev.…"), the gateway ("apigateway-dev.…") and one for each edition ("pellandev.…" for its older
/// routes, "pellan.…" for its content). Domains are the app's settings, so only the first label counts.
/// </summary>
internal static class ServiceAddress
{
    public const string Gateway = "gateway://";
    public const string Edition = "edition://";
    public const string Content = "content://";
    public const string Documents = "documents://";
    public const string Controls = "controls://";
    public const string Events = "events://";

    /// <summary>The two older kinds of service take unsigned requests and answer with plain records instead of the envelope.</summary>
    public static bool IsOlder(string route) =>
        route.StartsWith(Gateway, StringComparison.Ordinal) || route.StartsWith(Edition, StringComparison.Ordinal);

    /// <summary>The route's name, such as "users://profiles/find_one".</summary>
    public static string RouteOf(string host, string path)
    {
        if (host is "localhost" or "127.0.0.1" or "[::1]") return Controls + path.TrimStart('/');
        var dot = host.IndexOf('.');
        var label = (dot < 0 ? host : host[..dot]).ToLowerInvariant();
        foreach (var edition in WorldCatalogue.Editions)
        {
            if (label.StartsWith(edition, StringComparison.Ordinal)) return RouteOfEdition(edition, path);
        }
        var dash = label.LastIndexOf('-');
        var service = dash < 0 ? label : label[..dash];
        return service == "apigateway" ? Gateway + path[1..] : $"{service}://{path.AsSpan(1)}";
    }

    // The older routes lie below the edition's name and year ("/pellan24/fan/check_email"), content below a folder.
    static string RouteOfEdition(string edition, string path)
    {
        var end = path.IndexOf('/', 1);
        var isRoute = end > 0 && path.AsSpan(1).StartsWith(edition, StringComparison.Ordinal);
        return isRoute ? Edition + path[(end + 1)..] : Content + path[1..];
    }
}
