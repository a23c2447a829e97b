using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Velkor;

public static class ComponentExtension
{
    /// <summary>Whether a part that a builder should have set is there; a warning names one that is not: <c>if (!this.Check(canvas)) return;</c></summary>
    public static bool Check<T>(this Component component, [NotNullWhen(true)] T? reference, [CallerArgumentExpression(nameof(reference))] string name = "") =>
        component.Check(reference is not null, name);

    /// <summary>Whether a setting is as it must be; a warning names one that is not.</summary>
    public static bool Check(this Component component, bool condition, string name)
    {
        if (!condition) component.Stage.Run.Log.Warning($"{component.GetType().Name} has invalid '{name}' value");
        return condition;
    }
}
