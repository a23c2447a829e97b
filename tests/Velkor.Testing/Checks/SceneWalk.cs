using System.Reflection;
using Velkor.Engine;

namespace Velkor.Testing;

/// <summary>Opens scenes and says what is wrong with them.</summary>
public static class SceneWalk
{
    const int SideBySide = 4;

    static readonly BindingFlags fields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>
    /// Opens every registered scene, each in a run of its own and several side by side, and lets it run for a while. Reports failures to load, error
    /// lines, and fields that a builder must fill but has left empty.
    /// </summary>
    public static List<string> OpenAll(Func<AppDriver> start, Func<AppDriver, string, Scene> open, double seconds = 1)
    {
        List<string> names;
        using (var app = start()) names = [.. app.Stage.Scenes.Names.Order(StringComparer.Ordinal)];
        var problems = new List<string>[names.Count];
        Parallel.For(0, names.Count, new ParallelOptions { MaxDegreeOfParallelism = SideBySide }, i => problems[i] = Open(start, open, names[i], seconds));
        return [.. names.Zip(problems).SelectMany(pair => pair.Second.Select(problem => $"{pair.First}: {problem}"))];
    }

    static List<string> Open(Func<AppDriver> start, Func<AppDriver, string, Scene> open, string name, double seconds)
    {
        var problems = new List<string>();
        try
        {
            using var app = start();
            problems.AddRange(EmptyFields(open(app, name).Root));
            app.Wait(seconds);
        }
        catch (AppTestException exception)
        {
            problems.Add(exception.Message);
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
