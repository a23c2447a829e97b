namespace Velkor.Engine;

public sealed partial class SceneObject
{
    Action<SceneObject>? build;


    /// <summary>
    /// Makes an inactive child from a builder and remembers the builder, so that the object can be kept, asked for its size and copied. A
    /// builder reads only its arguments and the theme.
    /// </summary>
    public SceneObject Template(string templateName, Action<SceneObject> builder)
    {
        var made = new SceneObject(Stage, templateName, null) { activeSelf = false };
        made.Attach(this);
        made.Build(builder);
        return made;
    }

    /// <summary>Makes a child from a builder, active at once. All its creation hooks run before any enable hook.</summary>
    public SceneObject Build(string childName, Action<SceneObject> builder)
    {
        using (Stage.Life.Batch())
        {
            var made = New(childName);
            made.Build(builder);
            return made;
        }
    }

    /// <summary>
    /// Makes the object anew, as it was authored, under a parent (by default the original's) and active unless said otherwise. An inactive
    /// copy can be filled before its creation hooks run.
    /// </summary>
    public SceneObject Copy(SceneObject? under = null, string? copyName = null, bool active = true)
    {
        if (build is null) throw new InvalidOperationException($"'{Path}' cannot be copied: it was not made by a template's builder.");
        var target = under ?? parent ?? throw new InvalidOperationException($"'{Path}' has no parent: say where the copy belongs.");
        using (Stage.Life.Batch())
        {
            var copy = new SceneObject(Stage, copyName ?? name, null) { activeSelf = active };
            copy.Attach(target);
            copy.Build(build);
            return copy;
        }
    }

    void Build(Action<SceneObject> builder)
    {
        build = builder;
        builder(this);
    }
}
