namespace Velkor;

/// <summary>
/// Through this every feature shows its popups. Each request is served at once by a popup of its own, above those that are open; only the
/// popup about failed requests is a single one.
/// </summary>
public sealed partial class PopupManager : ComponentSingleton<PopupManager>
{
    /// <summary>How long short notices stay, in seconds.</summary>
    public const float PASSIVE_POPUP_DEFAULT_DURATION = 1.5f;

    Task<bool>? asking;

    /// <summary>How the popups of this run are built.</summary>
    public IReadOnlyDictionary<PopupKind, Action<SceneObject>> Builders { get; set; } = new Dictionary<PopupKind, Action<SceneObject>>();

    /// <summary>
    /// The generic popup stays away before it is known whether there is maintenance, during it, and when the app is too old.
    /// </summary>
    static bool MayShow =>
        MaintenanceModeManager.Instance is not { ShowingMaintenanceMode: not false }
        && ForceUpdateManager.Instance is not { ShowingForceUpdate: true };

    public static void BuildScene(SceneObject scene)
    {
        scene.Add<Canvas>().Order = Layer.Popups;
        scene.Add<PopupManager>().Builders = FeatureBook.Current.Popups;
    }

    /// <summary>
    /// Opens a popup of any kind above all others. A kind that no feature has brought yet opens nothing and counts as cancelled.
    /// </summary>
    /// <param name="fill">Prepares the popup before it is seen and before its own creation hooks run.</param>
    public T? Open<T>(PopupKind kind, Action<T>? fill = null, Action? cancelled = null) where T : Popup
    {
        if (!Builders.TryGetValue(kind, out var builder))
        {
            GELog.LogWarning($"There is no popup '{kind}' yet: whoever asked for it goes on as if it had been cancelled.");
            cancelled?.Invoke();
            return null;
        }
        var made = Owner.Template(kind.ToString(), builder);
        try
        {
            var popup = made.Get<T>() ?? throw new InvalidOperationException($"The popup '{kind}' is no {typeof(T).Name}.");
            fill?.Invoke(popup);
            made.SetActive(true);
            return popup;
        }
        catch
        {
            made.DestroyNow();
            throw;
        }
    }

    /// <summary>Whether any popup is open.</summary>
    public bool IsShowing => Owner.Children.Any(static child => child.ActiveSelf);

    /// <summary>Whether one waits for an answer: a short notice doesn't.</summary>
    public bool HasQuestion => Owner.Children.Any(static child => child.ActiveSelf && child.Get<PopupPanel>() is not { IsPassive: true });

    /// <summary>Whether somebody has typed something into one that is not sent yet.</summary>
    public bool HasWords => Owner.GetAllBelow<Popup>().Exists(static popup => popup.HasWords);

    /// <summary>Whether all popups may go. Whoever has typed something is asked.</summary>
    public Task<bool> MayClear() => HasWords ? MayLoseWords() : Task.FromResult(true);

    /// <summary>Whether the app may end: then that is lost, too, which waits until somebody has signed in again.</summary>
    public Task<bool> MayEnd() =>
        Owner.GetAllBelow<Popup>(withInactive: true).Exists(static popup => popup.HasWords) ? MayLoseWords() : Task.FromResult(true);

    /// <summary>Asks whether what somebody has typed may be lost. Whoever wants to know meanwhile waits for the same answer.</summary>
    public Task<bool> MayLoseWords() => asking is { IsCompleted: false } ? asking : asking = AskAboutWords();

    async Task<bool> AskAboutWords()
    {
        var asked = Instantiate(I2Loc.Get("Popups/WORDS_LOST"), I2Loc.Get("Common/ARE_YOU_SURE"), I2Loc.Get("Common/Yes"), I2Loc.Get("Common/Cancel"));
        return asked is null || await asked.Ended == PopupEnd.Confirmed;
    }

    /// <summary>Takes every popup away, unless somebody wants to keep what they have typed into one.</summary>
    public async Task<bool> TryClear()
    {
        // whoever presses a link twice is asked once, and the second press must not take the question away
        if (NavigationManager.Existing.IsAsking || !await MayClear()) return false;
        ClearAllPopups();
        return true;
    }

    /// <summary>Takes every popup away. Those who wait for one learn that it was removed.</summary>
    public void ClearAllPopups() => Clear(keepsWords: false);

    /// <summary>The same, but for those into which somebody has typed something that is not sent yet.</summary>
    public void ClearAllButWords() => Clear(keepsWords: true);

    /// <summary>The same, and those wait out of sight until <see cref="TakeUpWords"/>.</summary>
    public void LayWordsAside()
    {
        ClearAllButWords();
        foreach (var popup in Owner.Children) popup.SetActive(false);
    }

    /// <summary>Shows what was laid aside to whoever has typed it. For anybody else it is gone.</summary>
    /// <returns>Whether somebody goes on writing.</returns>
    public bool TakeUpWords(bool areTheirs)
    {
        var aside = Owner.Children.Where(static child => !child.ActiveSelf).ToList();
        foreach (var popup in aside)
        {
            popup.SetActive(areTheirs);
            if (areTheirs) popup.Get<Popup>()?.TakeKeyboard();
            else popup.Destroy();
        }
        return areTheirs && aside.Count > 0;
    }

    void Clear(bool keepsWords)
    {
        foreach (var popup in Owner.Children.Where(child => child.ActiveSelf && !(keepsWords && child.Get<Popup>() is { HasWords: true })).ToList())
        {
            popup.SetActive(false);
            popup.Destroy();
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (StartupManager.Instance is not { } startup) return;
        startup.AskToTryAgain = AskToTryAgain;
        startup.ShowFailure = () => DisplayServerErrorPopup();
    }
}
