using Velkor.Services;

namespace Velkor;

public enum ValidationResult
{
    Valid,
    /// <summary>The other validators are not asked. The call goes on and its caller sees its outcome.</summary>
    Invalid,
    /// <summary>The other validators are not asked, and the call is sent (again) with new headers.</summary>
    Resend,
}

/// <summary>Looks at every call of the backend before it is sent and after its answer has come, and may act on the app.</summary>
public interface IValidator
{
    Task<ValidationResult> ValidateRequestAsync(VelkorWebRequest request);

    /// <param name="response">The answer's envelope; none when there is no answer with one.</param>
    Task<ValidationResult> ValidateResponseAsync(VelkorWebRequest request, Response? response);
}

/// <summary>Asks the validators in their order.</summary>
public sealed class ValidationManager : StartupSingleton<ValidationManager>, IStartupSystemAsync
{
    readonly List<IValidator> validators = [new JWTValidator(), new MaintenanceModeValidator(), new ForceUpdateValidator()];

    public Task<bool> StartupAsync() => Task.FromResult(true);

    public Task<ValidationResult> ValidateRequestAsync(VelkorWebRequest request) =>
        Ask(validator => validator.ValidateRequestAsync(request));

    public Task<ValidationResult> ValidateResponseAsync(VelkorWebRequest request, Response? response) =>
        Ask(validator => validator.ValidateResponseAsync(request, response));

    async Task<ValidationResult> Ask(Func<IValidator, Task<ValidationResult>> question)
    {
        try
        {
            foreach (var validator in validators)
                if (await question(validator) is not ValidationResult.Valid and var result) return result;
            return ValidationResult.Valid;
        }
        catch (Exception exception)
        {
            AppRun.Current.Log.Exception(exception, "A validator failed.");
            return ValidationResult.Invalid;
        }
    }
}
