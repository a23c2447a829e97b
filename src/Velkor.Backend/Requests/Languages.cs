using Microsoft.AspNetCore.Http;

namespace Velkor.Backend.Requests;

/// <summary>The languages that the server writes in. Whoever reads another one gets English.</summary>
internal static class Languages
{
    public const string English = "en";
    public const string German = "de";

    public static string Of(IHeaderDictionary headers) => Known(headers.AcceptLanguage.ToString().Split('-', ',', ';')[0]);

    public static string Known(string name) => name == German ? German : English;
}
