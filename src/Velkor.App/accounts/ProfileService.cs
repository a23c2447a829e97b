using Velkor.Services;

namespace Velkor.Profile;

/// <summary>People's profiles at the backend.</summary>
public sealed class ProfileService : Service<ProfileService>
{
    /// <summary>Says that the person is here now.</summary>
    public Task<ServiceResult> SetProfileStatusAsActive(CancellationToken token = default) => Get("users://profiles/active", token);
}
