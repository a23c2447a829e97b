using System.Text.Json.Serialization;
using Velkor.Services;

namespace Velkor;

/// <summary>Tells the backend that the app was opened or is looked at again, and learns what time it is there.</summary>
public sealed class DiscoveryService : Service<DiscoveryService>
{
    public sealed record ServerTime([property: JsonPropertyName("current_ts")] DateTime? CurrentDateTime);

    public Task<ServiceResult<ServerTime>> DoOnAppOpenedAsync(CancellationToken token = default) =>
        Get<ServerTime>("discovery://on_app_opened", token);

    public Task<ServiceResult<ServerTime>> DoOnAppFocusAsync(CancellationToken token = default) =>
        Get<ServerTime>("discovery://on_app_focus", token);
}
