namespace Velkor;

public static partial class GameConfig
{
    /// <summary>The base of content addresses for an end point, in lower case; none without an edition.</summary>
    public static string? URLForS3WithEndPoint(string? endPoint) =>
        string.IsNullOrEmpty(endPoint) || !IsIdentified ? null : $"https://{AppStringLower}.{ROOT_DOMAIN}/{endPoint}/".ToLowerInvariant();

    /// <summary>The address of an end point of the two older backends.</summary>
    public static string? URLWithEndPoint(string? endPoint, bool legacyAPI)
    {
        if (endPoint is null || !IsIdentified) return null;
        if (!legacyAPI) return $"https://apigateway-{EnvStringLower}.{ROOT_DOMAIN}/{endPoint}";
        var revision = ConfigManager.Get(ConfigSection.API, "UriRevision", "");
        return $"https://{AppStringLower}{EnvStringLower}.{ROOT_DOMAIN}/{AppStringLower}{yearString}{revision}/{endPoint}";
    }

    static bool IsIdentified => App != AppName.Unknown && Env != Environment.Unknown;
}
