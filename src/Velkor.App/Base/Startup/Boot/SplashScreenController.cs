namespace Velkor;

/// <summary>
/// The first thing that is seen: the edition's sign and a bar. While content is downloaded it also asks, shows how far it is, and says what
/// went wrong.
/// </summary>
public sealed class SplashScreenController : ComponentSingleton<SplashScreenController>
{
    public enum UIState { Default, DownloadPrepare, DownloadPrompt, DownloadError, Downloading }

    LoadingBar loadingBar = null!, downloadingBar = null!;
    Label message = null!;
    Button confirmationButton = null!;
    Animator? animator;
    float completion, animationProgress;
    Action? confirm;

    public UIState Status { get; private set; }

    internal void Use(Group table, LoadingBar loading, LoadingBar downloading, Label text, Button button, Animator sign)
    {
        (loadingBar, downloadingBar, message, confirmationButton, animator) = (loading, downloading, text, button, sign);
        button.Clicked.Add(Confirm);
        // only while the button is seen: afterwards the key must not start the download again
        button.Owner.Add<BackButtonTrigger>();
        SetStatus(UIState.Default);
        // a driver makes a program for each way of drawing, and nobody sees anything meanwhile: the first picture needs only a few
        table.Alpha = 0;
        Run(async token =>
        {
            await Wait.Drawn(token);
            table.Alpha = 1;
        });
    }

    /// <summary>The start-up's progress in percent.</summary>
    public void SetProgress(float percentage)
    {
        completion = Math.Clamp(percentage / 100, 0, 1);
        loadingBar.SetPercent(completion);
    }

    /// <summary>How much of a download is there, as a fraction, and its size where it is known.</summary>
    public void IncrementDownloadingBar(float fraction, long totalBytes)
    {
        completion = Math.Clamp(fraction, 0, 1);
        downloadingBar.SetDownloadPercent(completion, ConfigManager.Get(ConfigSection.UI, "ShowSplashDownloadedBytes", true) ? totalBytes : 0);
    }

    /// <summary>Asks before content is downloaded over a connection that costs money.</summary>
    public void ShowDownloadConfirmation(Action download) => Ask(UIState.DownloadPrompt, download);

    public void ShowRetryConfirmation(Action retry) => Ask(UIState.DownloadError, retry);

    void Ask(UIState state, Action action)
    {
        confirm = action;
        SetStatus(state);
        confirmationButton.Select();
    }

    void Confirm()
    {
        // once only: a second press or key must not start it again
        var action = confirm;
        confirm = null;
        action?.Invoke();
    }

    public void SetStatus(UIState state)
    {
        Status = state;
        var asks = state is UIState.DownloadPrompt or UIState.DownloadError;
        loadingBar.Owner.SetActive(!asks);
        downloadingBar.Owner.SetActive(state == UIState.Downloading);
        message.Owner.SetActive(asks);
        confirmationButton.Owner.SetActive(asks);
        if (!asks) return;
        message.Localized(state == UIState.DownloadPrompt ? "Common/DOWNLOAD_PROMPT" : "Common/DOWNLOAD_FAIL");
        confirmationButton.Localized(state == UIState.DownloadPrompt ? "Common/Continue" : "Error/Try Again");
    }

    protected override void OnEnable() => RunWhileActive(async token =>
    {
        const float fractionPerSecond = 0.5f, usualPause = 5;
        var (seen, seenAt) = ((completion, Status), Stage.Time.RealSeconds);
        while (true)
        {
            animationProgress = Math.Min(animationProgress + Stage.Time.Delta * fractionPerSecond, completion);
            animator?.SetFloat("progress", animationProgress);
            // whoever takes their time over a question is not kept waiting
            if (seen != (completion, Status)) (seen, seenAt) = ((completion, Status), Stage.Time.RealSeconds);
            var isSlow = Stage.Time.RealSeconds - seenAt > usualPause;
            (loadingBar.IsSlow, downloadingBar.IsSlow) = (isSlow && Status == UIState.Default, isSlow && Status == UIState.Downloading);
            await Wait.NextFrame(token);
        }
    });

    /// <summary>Takes itself off the window at once, for where something else covers it.</summary>
    public void Hide() => Owner.SetActive(false);

    /// <summary>Fades away. Whoever presses meanwhile means what comes into sight.</summary>
    public async Task HideAsync()
    {
        Owner.GetOrAdd<Group>().BlocksPointer = false;
        if (Owner.IsActive) await Owner.FadeTo(0, 0.25f).Ended(Alive);
        Hide();
    }
}
