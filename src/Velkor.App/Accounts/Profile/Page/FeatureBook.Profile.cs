using Velkor.Profile;

namespace Velkor;

public sealed partial class FeatureBook
{
    readonly List<(ProfilePlace Place, Action<SceneObject, ProfilePage> Build)> profilePanels = [];

    /// <summary>
    /// Puts something of a feature on people's pages. It is built once for each page, and hears with <see cref="ProfilePage.Watch"/> who is shown. It may
    /// switch its object off while there is nothing to show.
    /// </summary>
    public void Profile(ProfilePlace place, Action<SceneObject, ProfilePage> build) => profilePanels.Add((place, build));

    internal IEnumerable<Action<SceneObject, ProfilePage>> ProfilePanelsAt(ProfilePlace place) =>
        profilePanels.Where(panel => panel.Place == place).Select(static panel => panel.Build);
}
