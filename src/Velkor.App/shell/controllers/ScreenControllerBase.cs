namespace Velkor;

/// <summary>
/// A screen that shows data from the backend. It fetches anew each time that it comes into sight, gives up what it fetches when it goes out of
/// sight, and shows at most one popup of its own.
/// </summary>
public abstract partial class ScreenControllerBase : Component, ILateUpdated
{
    CancellationTokenSource? update;

    /// <summary>Off for a screen that begins its first fetch itself.</summary>
    public bool UpdateOnCanvasBecomeVisible { get; set; } = true;

    /// <summary>Whether the person sees the screen.</summary>
    protected bool IsVisible { get; private set; }

    protected bool IsUpdating => update is not null;

    /// <summary>Fetches and shows the data. Look at the token after each wait. Answers whether it went well.</summary>
    protected virtual Task<bool> UpdateDataAsync(CancellationToken token) => Task.FromResult(true);

    /// <summary>Puts a sign in the place of data that is not there yet, or too old to be shown.</summary>
    protected abstract void ShowDataLoading();

    protected virtual void OnCanvasVisible() { }
    protected virtual void OnCanvasInvisible() { }

    /// <summary>The person has closed a popup for which nobody had asked to be told.</summary>
    protected virtual void OnPopupClosed() { }

    // after whatever switched the canvas in this frame
    public void OnLateUpdate()
    {
        if (Owner.GetAbove<Canvas>() is not { } canvas || canvas.Enabled == IsVisible) return;
        if (canvas.Enabled) ComeIntoSight();
        else GoOutOfSight();
    }

    void ComeIntoSight()
    {
        IsVisible = true;
        ClosePopup();
        OnCanvasVisible();
        if (UpdateOnCanvasBecomeVisible) StartUpdateData(isFirst: true);
    }

    void GoOutOfSight()
    {
        IsVisible = false;
        StopUpdateData();
        OnCanvasInvisible();
    }

    protected override void OnDisable()
    {
        if (IsVisible) GoOutOfSight();
    }

    protected override void OnDestroy()
    {
        StopUpdateData();
        ClosePopup();
    }

    /// <summary>Fetches the data anew, in the place of a fetch that is under way.</summary>
    /// <param name="isFirst">What the screen showed before counts no more.</param>
    protected void StartUpdateData(bool isFirst = false) => Run(async _ =>
    {
        StopUpdateData();
        if (isFirst || HasOldData) ShowDataLoading();
        OnUpdateStarts();
        var own = update = new CancellationTokenSource();
        var isDone = false;
        try
        {
            isDone = await UpdateDataAsync(own.Token);
        }
        catch (OperationCanceledException) when (own.IsCancellationRequested)
        {
            // nobody waits for it any more
        }
        finally
        {
            if (update == own)
            {
                update = null;
                OnUpdateEnded(isDone);
            }
        }
    });

    private protected virtual bool HasOldData => false;
    private protected virtual void OnUpdateStarts() { }

    /// <summary>Not called for a fetch that was given up.</summary>
    private protected virtual void OnUpdateEnded(bool isDone) { }

    protected void StopUpdateData()
    {
        update?.Cancel();
        update = null;
    }

    /// <summary>Goes back to the screen before; home, where there is none.</summary>
    protected static void NavigateBack(string? transitionIn = null, string? transitionOut = null)
    {
        if (NavigationManager.Existing.CanNavigateBack) Navigator.NavigateBack(transitionIn, transitionOut);
        else NavigationManager.Existing.NavigateHome();
    }
}
