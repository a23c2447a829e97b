namespace Velkor;

/// <summary>
/// The way to every screen. An address names a scene, the canvas in it and the object that is the screen:
/// <c>Navigator.Open(LayoutDefinitions.GetStoreScreen())</c> opens one inside the frame.
/// </summary>
public static partial class Navigator
{
    /// <summary>A fresh address, to be sent on its way with <see cref="UrlBuilder.NavigateToUrl"/>.</summary>
    public static UrlBuilder Url => new();

    /// <summary>Opens a screen inside the frame.</summary>
    /// <param name="callback">Gets the screen's container once it stands.</param>
    /// <param name="clearStack">Makes it the first screen: there is no way back from it.</param>
    /// <param name="removeCurrent">Puts it in the place of the present screen.</param>
    public static void Open(LayoutTemplateData screen, Action<SceneObject>? callback = null, bool clearStack = false,
        string? transitionIn = null, string? transitionOut = null, bool removeCurrent = false) =>
        Url.NavigateToUrl(LayoutMiddleMain, screen, callback, clearStack, transitionIn, transitionOut, removeCurrent);

    /// <summary>Goes back to the screen before.</summary>
    public static void NavigateBack(string? transitionIn = null, string? transitionOut = null) => _ = TryNavigateBackAsync(transitionIn, transitionOut);

    /// <summary>Answers false when the screen does not want to be left.</summary>
    public static Task<bool> TryNavigateBackAsync(string? transitionIn = null, string? transitionOut = null) =>
        NavigationManager.Existing.TryNavigateBackAsync(transitionIn, transitionOut);

    public static bool isMailScene(string url) =>
        url.Contains(NotificationsMain, StringComparison.Ordinal) || url.Contains(ThreadsInbox, StringComparison.Ordinal)
        || (GameConfig.HasArticlesInMailFor(GameConfig.Bundle) && url.Contains(Articles, StringComparison.Ordinal));
}
