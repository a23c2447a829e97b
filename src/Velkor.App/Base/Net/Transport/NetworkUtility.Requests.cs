using System.Globalization;
using System.Reflection;

namespace Velkor;

public static partial class NetworkUtility
{
    public enum HttpVerb { None = -1, Create, Delete, Get, Head, Post, Put }

    const int DefaultServiceTimeoutSeconds = 15;
    const string ServerTimeoutSwrveAttributeName = "ServerTimeout";

    /// <summary>
    /// Makes a call that is not sent yet. None, with a line in the log, when it cannot be made.
    /// </summary>
    /// <param name="request">The record to send, as JSON. The oldest backend gets the fields of a form instead.</param>
    /// <param name="timeout">In seconds, 0 for no limit; without one, or with a negative one, the configured time-out holds.</param>
    public static VelkorWebRequest<TResponse>? CreateWebRequest<TResponse>(
        string route, HttpVerb verb, object? request = null, Server server = Server.Vorsane, int? timeout = null)
    {
        if (verb == HttpVerb.Get && request is not null)
        {
            AppRun.Current.Log.Error("A Get cannot take a request!");
            return null;
        }
        if (verb == HttpVerb.None || server == Server.Legacy && request is not null && verb != HttpVerb.Post)
        {
            AppRun.Current.Log.Error($"Method Type ({verb}) has not been implemented!");
            return null;
        }
        if (CreateUri(route, server) is not { } address) return null;
        var made = server == Server.Legacy && request is not null
            ? WebRequest.Form(address, ReadFields(request))
            : new WebRequest(verb.ToString().ToUpperInvariant(), address, request is null ? null : JsonMapper.Write(request));
        made.Timeout = timeout is >= 0 and var seconds
            ? seconds
            : ConfigManager.Get(ConfigSection.UI, ServerTimeoutSwrveAttributeName, DefaultServiceTimeoutSeconds);
        return new VelkorWebRequest<TResponse>(made, server, route);
    }

    public static VelkorWebRequest<TResponse>? CreateGetWebRequest<TResponse>(string route, Server server = Server.Vorsane) =>
        CreateWebRequest<TResponse>(route, HttpVerb.Get, server: server);

    // A form's fields are called exactly as in the record.
    static IEnumerable<KeyValuePair<string, string>> ReadFields(object request) =>
        from property in request.GetType().GetProperties(BindingFlags.Public | BindingFlags.Instance)
        let value = property.GetValue(request)
        where value is not null
        select KeyValuePair.Create(property.Name, Convert.ToString(value, CultureInfo.InvariantCulture)!);
}
