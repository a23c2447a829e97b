namespace Velkor;

/// <summary>Covers the window while something runs, gives the cover back whatever comes of it, and the keyboard to where it was.</summary>
static class Busy
{
    /// <param name="isSeen">Whether the cover says that one has to wait. Without it, something else does.</param>
    public static async Task<T> While<T>(Func<Task<T>> work, bool isSeen = true)
    {
        var selection = AppRun.Current.Stage.Input.Selection;
        // the cover goes at the end of the frame: what is opened until then looks where the keyboard is
        var selected = selection.Current;
        LoadingManager.Instance?.ShowFullScreenLoadingScreen(showOverlay: isSeen, showAnimation: isSeen);
        try
        {
            return await work();
        }
        finally
        {
            LoadingManager.Instance?.HideFullScreenLoadingScreen();
            if (selection.Current.Live() is null && selected.Live() is { IsActive: true } before) selection.Return(before);
        }
    }

    /// <summary>Takes the cover away until the result is disposed, to ask something in between.</summary>
    public static IDisposable? Pause()
    {
        if (LoadingManager.Instance is not { } manager || !manager.IsFullScreenLoadingScreenDisplayed()) return null;
        manager.HideFullScreenLoadingScreen();
        return new Paused(manager);
    }

    sealed class Paused(LoadingManager manager) : IDisposable
    {
        public void Dispose() => manager.ShowFullScreenLoadingScreen();
    }
}
