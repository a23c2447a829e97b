using Velkor.Services;
using Velkor.Services.Authorization;

namespace Velkor.Authorization;

/// <summary>The three ways in. Each ends with the person's profile loaded, or with the reason why they are not in.</summary>
public sealed partial class AuthorizationManager
{
    TaskCompletionSource? loginFlow;

    /// <summary>The name that somebody new has asked for last, if no answer came.</summary>
    string? unanswered;

    /// <summary>Ends when somebody has signed in. Attempts that fail do not end it, and everybody who waits is told.</summary>
    public Task WaitForLoginFlow() => (loginFlow ??= new(TaskCreationOptions.RunContinuationsAsynchronously)).Task;

    public async Task<ServiceResult> SignIn(VorsaneLoginRequest request) => await Enter(AuthorizationService.Instance.SignIn(request));

    public async Task<ServiceResult> RegisterGuest() => await Enter(ReturnAsGuest());

    /// <summary>Makes an account. A guest becomes a member with it and keeps everything.</summary>
    /// <param name="withGuestWhoLeft">Whether the account is for the guest whose collection waits on this device.</param>
    public async Task<ServiceResult> RegisterUser(VorsaneRegisterUserRequest request, bool withGuestWhoLeft = false)
    {
        // anybody else who was signed in before is no guest to be converted
        var guest = ProfileManager.Existing.Current is { IsGuest: true } current ? current.Id : null;
        if (guest is null && withGuestWhoLeft && HasGuestLeft) return await RegisterGuestWhoLeft(request);
        var answer = await Enter(AuthorizationService.Instance.RegisterUser(request with { ProfileId = guest }));
        return await Own(request, answer, guest is null ? () => SignIn(request) : () => FindOwn(request.Username, answer));
    }

    /// <summary>Whether a name that is taken may be the person's own: they have asked for it, and no answer came.</summary>
    public bool MayBeOwn(string? name) => unanswered is not null && unanswered.Equals(name, StringComparison.OrdinalIgnoreCase);

    /// <summary>The answer to an attempt before may have been lost on its way: then it is the person's own account that has the name.</summary>
    /// <param name="enter">Goes on with that account, if it is theirs.</param>
    async Task<ServiceResult> Own(VorsaneRegisterUserRequest request, ServiceResult answer, Func<Task<ServiceResult>> enter)
    {
        if (answer.ServerCode == ErrorCodes.USERNAME_TAKEN && (ProfileManager.Existing.Current is { IsGuest: true } || MayBeOwn(request.Username)))
        {
            var own = await enter();
            // on a bad line nobody knows yet whose it is
            if (own.IsSuccess || own.ServerCode is null) return own;
        }
        unanswered = answer.IsSuccess || answer.ServerCode is not null ? null : request.Username;
        return answer;
    }

    /// <summary>Only the guest can say that the collection shall belong to the account: they speak for a moment, and are not signed in.</summary>
    async Task<ServiceResult> RegisterGuestWhoLeft(VorsaneRegisterUserRequest request)
    {
        var renewed = await RenewGuest();
        if (!renewed.HasData) return HasGuestLeft ? renewed : await RegisterUser(request);
        Use(new Tokens(renewed.Data.Jwt, renewed.Data.JwtRefreshToken));
        var answer = await Enter(AuthorizationService.Instance.RegisterUser(request with { ProfileId = renewed.Data.ProfileId }));
        if (answer.IsSuccess) guestLeft.Clear();
        else tokens.Value = null;
        return await Own(request, answer, async () =>
        {
            var own = await SignIn(request);
            if (own.IsSuccess) guestLeft.Clear();
            return own;
        });
    }

    /// <summary>The new account may be there all the same. Whoever knows its password is the one who has made it.</summary>
    Task<ServiceResult> SignIn(VorsaneRegisterUserRequest made)
    {
        var (identifier, access) = made is VorsaneRegisterOutsideUserRequest outside
            ? (outside.Access, outside.AccessToken)
            : (made.Username, made.Access);
        return SignIn(new VorsaneLoginRequest { AuthType = made.AuthType, Identifier = identifier, Access = access });
    }

    /// <summary>A guest has become a member by now, or somebody else has the name.</summary>
    static async Task<ServiceResult> FindOwn(string? name, ServiceResult taken)
    {
        // whoever could not be told has read why
        if (!await ProfileManager.Existing.FetchBundleCurrentProfile()) return ServiceResult.Cancelled;
        return ProfileManager.Existing.Current is { IsGuest: false } own && own.Username.Equals(name, StringComparison.OrdinalIgnoreCase) ? ServiceResult.Success : taken;
    }

    async Task<ServiceResult> Enter(Task<ServiceResult<JwtData>> request)
    {
        var answer = await request;
        if (!answer.IsSuccess) return answer;
        // an answer without tokens lets nobody in
        if (answer.Data is not { Jwt.Length: > 0 } data)
            return new ServiceResult(GeneralResponseCode.UNKNOWN_ERROR, "The sign-in was answered without tokens");
        Accept(data);
        // the one before may have left from another edition
        if (Collectibles.CollectibleManager.Instance is { } cards) await cards.FollowEdition();
        // where faces can be won was told to that one
        if (Customization.CustomizationManager.Instance is { Options: not null } looks) await looks.FetchOptions();
        await LoadProfile();
        HasJwtExpired = false;
        var waiting = loginFlow;
        loginFlow = null;
        waiting?.TrySetResult();
        return answer;
    }

    static async Task LoadProfile()
    {
        var manager = ProfileManager.Existing;
        while (true)
        {
            var loads = await Task.WhenAll(manager.FetchBundleCurrentProfile(), manager.GetPreferences(tellsFailure: false));
            if (loads is [true, false]) await manager.GetPreferences();
            // while the app starts, its own step tries again and asks; afterwards nobody else would
            if (loads[0] || StartupManager.Instance is not { IsStarted: true } startup) return;
            await AskToTryAgain(startup);
        }
    }

    static async Task AskToTryAgain(StartupManager startup)
    {
        using var open = Busy.Pause();
        var answered = new TaskCompletionSource();
        if (startup.AskToTryAgain?.Invoke(() => answered.TrySetResult()) == true) await answered.Task;
        else await Wait.RealSeconds(1);
    }
}
