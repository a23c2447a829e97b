using System.Runtime.CompilerServices;

namespace Velkor;

public static class ObjectExtensions
{
    /// <summary>Whether nothing is there: null, zero, or a value with only such members. A number that is held as an object counts by its value.</summary>
    public static bool IsNullOrDefault<T>(this T? argument)
    {
        if (argument is null || EqualityComparer<T>.Default.Equals(argument, default)) return true;
        return !typeof(T).IsValueType && argument.GetType() is { IsValueType: true } held && argument.Equals(RuntimeHelpers.GetUninitializedObject(held));
    }
}
