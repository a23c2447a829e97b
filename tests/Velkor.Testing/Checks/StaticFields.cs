using System.Collections;
using System.Collections.Frozen;
using System.Collections.Immutable;
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;
using Velkor.Engine;

namespace Velkor.Testing;

/// <summary>
/// Finds static fields that can change and are not marked with <see cref="SharedByAllRunsAttribute"/>.
/// </summary>
public static class StaticFields
{
    // Classes that never change, although their fields do not show it, or that hold a value for each run, thread or flow.
    static readonly FrozenSet<Type> safe = new[]
    {
        typeof(string), typeof(Type), typeof(Assembly), typeof(Uri), typeof(Version), typeof(Encoding), typeof(CultureInfo), typeof(Regex), typeof(HttpMethod),
        typeof(JsonSerializerOptions), typeof(TimeZoneInfo), typeof(Lock), typeof(RunSlot<>), typeof(AsyncLocal<>), typeof(ThreadLocal<>),
        typeof(FrozenSet<>), typeof(FrozenDictionary<,>), typeof(ImmutableArray<>), typeof(ImmutableList<>), typeof(ImmutableDictionary<,>), typeof(ImmutableHashSet<>),
        typeof(IReadOnlyList<>), typeof(IReadOnlyCollection<>), typeof(IReadOnlyDictionary<,>), typeof(IReadOnlySet<>), typeof(IEnumerable<>), typeof(IComparer<>), typeof(IEqualityComparer<>),
    }.ToFrozenSet();

    public static List<string> FindChangeable(Assembly assembly) =>
    [
        .. from type in assembly.GetTypes()
           where !IsMadeByCompiler(type)
           from field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
           let reason = WhyChangeable(field)
           where reason is not null
           select $"{type.FullName}.{field.Name} {reason}",
    ];

    static bool IsMadeByCompiler(Type? type)
    {
        for (; type is not null; type = type.DeclaringType)
            if (type.IsDefined(typeof(CompilerGeneratedAttribute), false)) return true;
        return false;
    }

    static string? WhyChangeable(FieldInfo field)
    {
        if (field.IsLiteral || field.IsDefined(typeof(ThreadStaticAttribute)) || field.IsDefined(typeof(SharedByAllRunsAttribute))) return null;
        if (!field.IsInitOnly) return "is not readonly";
        // a private array is a table that the class itself could write to, which its readers would see
        var type = field.IsPrivate && field.FieldType.IsArray ? field.FieldType.GetElementType()! : field.FieldType;
        return CanChange(type, []) ? $"is a {field.FieldType.Name}, which can change" : null;
    }

    static bool CanChange(Type type, HashSet<Type> above)
    {
        if (type.IsPrimitive || type.IsEnum || type.IsPointer || type.IsFunctionPointer || typeof(Delegate).IsAssignableFrom(type) || !above.Add(type)) return false;
        for (var at = type; at is not null; at = at.BaseType)
            if (safe.Contains(at.IsGenericType ? at.GetGenericTypeDefinition() : at)) return type.GetGenericArguments().Any(part => CanChange(part, above) && !IsSlot(at));
        if (type.IsArray || type.IsInterface || typeof(IList).IsAssignableFrom(type)) return true;
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        for (var at = type; at is not null && at != typeof(object) && at != typeof(ValueType); at = at.BaseType)
            foreach (var field in at.GetFields(own))
                // a readonly field holds its value type whole, so only what that refers to could change
                if ((!type.IsValueType && !field.IsInitOnly && !IsParameter(field)) || CanChange(field.FieldType, above)) return true;
        return false;
    }

    // The compiler cannot mark a constructor's parameter that the class goes on using as readonly; nobody writes to one.
    static bool IsParameter(FieldInfo field) => field.Name.EndsWith(">P", StringComparison.Ordinal);

    // What belongs to one run, thread or flow may change as it likes.
    static bool IsSlot(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() is var open
        && (open == typeof(RunSlot<>) || open == typeof(AsyncLocal<>) || open == typeof(ThreadLocal<>));
}
