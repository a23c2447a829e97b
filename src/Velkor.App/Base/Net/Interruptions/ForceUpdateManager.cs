using Velkor.Services;

namespace Velkor;

/// <summary>Shows that this version of the app is too old for the backend. That screen stays for the rest of the run.</summary>
public sealed class ForceUpdateManager : StartupSingleton<ForceUpdateManager>, IStartupSystemAsync
{
    /// <summary>From now on no popup opens.</summary>
    public bool ShowingForceUpdate { get; private set; }

    public Task<bool> StartupAsync() => Task.FromResult(true);

    public void EnableForceUpdate()
    {
        if (ShowingForceUpdate) return;
        ShowingForceUpdate = true;
        _ = Show();
    }

    static async Task Show()
    {
        var screen = await Takeover.Show(SceneNames.ForceUpdate);
        screen?.Root.GetBelow<Button>()?.Select();
    }
}

/// <summary>Notices on any answer that the backend no longer accepts this version.</summary>
sealed class ForceUpdateValidator : IValidator
{
    public Task<ValidationResult> ValidateRequestAsync(VelkorWebRequest request) => Task.FromResult(ValidationResult.Valid);

    public Task<ValidationResult> ValidateResponseAsync(VelkorWebRequest request, Response? response)
    {
        var isTooOld = request.Server == NetworkUtility.Server.Vorsane
            ? response?.Error?.QurelCode == ErrorCodes.FORCE_UPDATE
            : response is not null && request.Sending.ResponseCode == ErrorCodes.FORBIDDEN
                && request.Sending.Text.Contains("update", StringComparison.Ordinal);
        if (isTooOld) ForceUpdateManager.Instance?.EnableForceUpdate();
        return Task.FromResult(ValidationResult.Valid);
    }
}
