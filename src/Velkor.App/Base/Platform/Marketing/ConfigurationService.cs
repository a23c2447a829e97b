using Velkor.Services;

namespace Velkor.Marketing;

/// <summary>The values by which the backend tunes the app.</summary>
sealed class ConfigurationService : Service<ConfigurationService>
{
    /// <summary>Texts by section and key.</summary>
    public Task<ServiceResult<Dictionary<string, Dictionary<string, string>>>> GetResources(CancellationToken token = default) =>
        Get<Dictionary<string, Dictionary<string, string>>>("configuration://resources/get", token);
}
