using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Velkor;

/// <summary>Names the method that asks, for logs. Optimised code may have left out short methods between.</summary>
public static class StackTraceUtility
{
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static string GetCurrentMethodToString() => Describe(new StackFrame(1));

    /// <param name="methodsBack">Zero names the caller itself, one whoever called that.</param>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static string GetPreviousMethodToString(int methodsBack) => Describe(new StackFrame(methodsBack + 1));

    static string Describe(StackFrame frame)
    {
        if (frame.GetMethod() is not { } method) return "";
        var parameters = method.GetParameters().Select(parameter => $"{parameter.ParameterType.FullName} {parameter.Name}");
        return $"{method.DeclaringType?.Name}.{method.Name}({string.Join(", ", parameters)})";
    }
}
