using Velkor.Authorization;
using Velkor.Services;
using Velkor.UI;

namespace Velkor;

/// <summary>Told whenever a popup about a failed request is seen.</summary>
public sealed class ErrorPopupEvent : Event;

/// <summary>
/// The popup about failed requests. There is at most one: what matters more replaces it, anything else only adds its callback, and its one button
/// runs all callbacks in the order in which they came.
/// </summary>
public sealed partial class PopupManager
{
    readonly Queue<Action> serverErrorPopupCallbacks = [];
    PopupPanel? serverErrorPopup;
    GeneralResponseCode currentServerError;
    bool currentServerErrorIsTryAgain;

    /// <summary>
    /// Off for a system that is being started: the start-up tries again by itself and asks in the end. What failed meanwhile is remembered.
    /// </summary>
    public bool IsServerErrorPopupEnabled =>
        AuthorizationManager.Instance is not { IsTellingOfExpiry: true } && StartupManager.Instance is not { HoldsErrorPopups: true };

    /// <summary>Says that something failed, and why as far as the last call tells.</summary>
    public void DisplayServerErrorPopup(Action? confirmCallback = null) => ShowServerError(LastError, confirmCallback, isTryAgain: false);

    /// <summary>Asks to try again, and says why as far as it is known.</summary>
    public void DisplayTryAgainServerErrorPopup(Action? confirmCallback = null) =>
        ShowServerError(LastError == GeneralResponseCode.NO_INTERNET ? LastError : currentServerError, confirmCallback, isTryAgain: true);

    static GeneralResponseCode LastError => NetworkUtility.IsInternetReachable ? NetworkUtility.LastOutcome : GeneralResponseCode.NO_INTERNET;

    /// <summary>Says what the failure of a call means to the person, and logs what it was. Nobody hears of a call that was given up.</summary>
    public void DisplayServerErrorPopup(ServiceResult result, string? description = null, Action? confirmCallback = null)
    {
        if (result.Code == GeneralResponseCode.CANCELLED) return;
        GELog.LogError(string.IsNullOrEmpty(description) ? result.Message : $"{description}: {result.Message}");
        ShowServerError(result.Code, confirmCallback, isTryAgain: false);
    }

    /// <summary>Says what the backend has against it, where there are words for that, and otherwise what the failure means.</summary>
    /// <param name="terms">By the backend's numbers.</param>
    public void DisplayServerErrorPopup(ServiceResult result, IReadOnlyDictionary<int, string>? terms, string? title = "Common/Error")
    {
        if (result.ServerCode is { } code && terms?.GetValueOrDefault(code) is { } term) Instantiate(I2Loc.Get(term), title is null ? null : I2Loc.Get(title));
        else DisplayServerErrorPopup(result);
    }

    /// <summary>A step of the start-up begins: what was remembered of an earlier failure counts no more.</summary>
    internal void ForgetServerErrors()
    {
        if (serverErrorPopup.Live() is null) currentServerError = default;
    }

    bool IsServerErrorShown => serverErrorPopup.Live() is { Owner.IsActive: true };

    void ShowServerError(GeneralResponseCode reason, Action? callback, bool isTryAgain)
    {
        // what the last call does not tell is a failure like any other
        if (reason < GeneralResponseCode.UNKNOWN_ERROR) reason = GeneralResponseCode.UNKNOWN_ERROR;
        if (!IsServerErrorPopupEnabled)
        {
            if (reason > currentServerError) currentServerError = reason;
            return;
        }
        if (reason > currentServerError || (isTryAgain && !currentServerErrorIsTryAgain) || !IsServerErrorShown)
        {
            serverErrorPopup.Live()?.Close();
            serverErrorPopup = MakeServerErrorPopup(reason, isTryAgain);
            Sounds.Play(Sound.Error);
            (currentServerError, currentServerErrorIsTryAgain) = (reason, isTryAgain);
        }
        if (serverErrorPopup is null) return;
        if (callback is not null) serverErrorPopupCallbacks.Enqueue(callback);
        GlobalEventDispatcher.Instance?.dispatcher?.Dispatch(new ErrorPopupEvent());
    }

    PopupPanel? MakeServerErrorPopup(GeneralResponseCode reason, bool isTryAgain)
    {
        var words = FailureWords.For(reason);
        return Instantiate(new PopupData
        {
            title = words.Title, message = words.Text, confirmText = isTryAgain ? I2Loc.Get("Error/Try Again") : null,
            confirmCallback = CloseServerError,
        });
    }

    void CloseServerError()
    {
        var callbacks = serverErrorPopupCallbacks.ToArray();
        serverErrorPopupCallbacks.Clear();
        serverErrorPopup = null;
        currentServerError = default;
        var answered = new Engine.Signal();
        foreach (var callback in callbacks) answered.Add(callback);
        answered.Invoke();
    }

    /// <summary>
    /// The question of the start-up. It goes on as well when the popup is taken away without an answer, as maintenance does, since otherwise
    /// the app would never start. Once the server can be reached again, nobody has to answer.
    /// </summary>
    bool AskToTryAgain(Action again)
    {
        DisplayTryAgainServerErrorPopup(again);
        if (!IsServerErrorShown) return false;
        var question = serverErrorPopup!;
        var lookout = Run(async token =>
        {
            // where a server answers and only can't help, the question would come and go without end
            if (await IsReached()) return;
            await NetworkUtility.InsistLater(IsReached, token);
            question.Live()?.Close();

            async Task<bool> IsReached() => (await DiscoveryService.Instance.DoOnAppFocusAsync(token)).IsSuccess;
        });
        Run(async token =>
        {
            await Wait.Until(() => serverErrorPopup.Live() is null, token);
            lookout.Stop();
            again();
        });
        return true;
    }
}
