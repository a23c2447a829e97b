using System.Reflection;
using Velkor.Engine;

namespace Velkor.Testing;

/// <summary>Opens scenes one by one and says what is wrong with them.</summary>
public static class SceneWalk
{
    static readonly BindingFlags fields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>
    /// Opens every registered scene, lets it run for a while and closes it. Reports failures to load, error lines, and fields that a builder must
    /// fill but has left empty.
    /// </summary>
    public static List<string> OpenAll(AppDriver app, double seconds = 1)
    {
        var problems = new List<string>();
        foreach (var name in app.Stage.Scenes.Names.Order(StringComparer.Ordinal).ToList())
        {
            try
            {
                var scene = app.Open(name);
                problems.AddRange(EmptyFields(scene.Root).Select(field => $"{name}: {field}"));
                app.Wait(seconds);
                app.Await(() => app.Stage.Scenes.Unload(scene));
            }
            catch (AppTestException exception)
            {
                problems.Add($"{name}: {exception.Message}");
            }
        }
        return problems;
    }

    /// <summary>
    /// Fields of components that others fill (not private) and that are declared as never null, but are. A component on an inactive object has
    /// not been created yet: what it makes for itself may still be missing there.
    /// </summary>
    public static IEnumerable<string> EmptyFields(SceneObject root)
    {
        foreach (var component in root.GetAllBelow<Component>(withInactive: true))
            foreach (var field in RequiredFields(component.GetType()))
                if (field.GetValue(component) is null) yield return $"{component} has an empty field '{field.Name}'";
    }

    static IEnumerable<FieldInfo> RequiredFields(Type type)
    {
        var nullability = new NullabilityInfoContext();
        return type.GetFields(fields).Where(field => !field.IsPrivate && !field.FieldType.IsValueType && nullability.Create(field).ReadState == NullabilityState.NotNull);
    }
}
