namespace Velkor;

public sealed partial class FeatureBook
{
    readonly List<Action<SceneObject, SceneObject>> headerSigns = [];

    internal IReadOnlyList<Action<SceneObject, SceneObject>> HeaderSigns => headerSigns;

    /// <summary>Puts a sign beside the title of each screen. The builder gets the row of the title, and the screen.</summary>
    public void Header(Action<SceneObject, SceneObject> build) => headerSigns.Add(build);
}
