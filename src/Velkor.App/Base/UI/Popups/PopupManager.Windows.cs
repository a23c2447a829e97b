namespace Velkor;

public sealed partial class PopupManager
{
    /// <inheritdoc cref="AttachWindowPopup.Initialize"/>
    public AttachWindowPopup? InstantiateAttachWindowPopup(SceneObject? objectToAttach, float timeToResize, Action<SceneObject?>? exitCb = null)
    {
        var popup = Open<AttachWindowPopup>(PopupKind.AttachWindow);
        popup?.Initialize(objectToAttach, timeToResize, exitCb);
        return popup;
    }

    /// <summary>Shows a copy of a template in a window above everything.</summary>
    public AttachWindowPopup? InstantiateAttachTemplateWindowPopup(SceneObject objectToInstantiate, float timeToResize) =>
        InstantiateAttachWindowPopup(objectToInstantiate.Copy(Owner), timeToResize, static copy => copy?.Destroy());

    /// <summary>Shows one thing alone, as large as the window.</summary>
    /// <param name="build">Puts it into its place.</param>
    public TheaterModePopup? InstantiateTheaterModePopup(Action<SceneObject> build) =>
        Open<TheaterModePopup>(PopupKind.TheaterMode, popup => build(popup.Place));
}
