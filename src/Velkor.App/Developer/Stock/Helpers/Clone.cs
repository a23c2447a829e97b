using System.Reflection;

namespace Velkor;

/// <summary>Copies an object with everything that it holds, so that people can change the copy and throw it away.</summary>
public static class Clone
{
    /// <summary>
    /// The copy shares nothing with its source. What the source holds twice, the copy holds twice as well. Every class in it must be marked as
    /// [Serializable]: a window or a manager would not survive being copied. Keys of maps and sets must be equal by content, as texts are.
    /// </summary>
    public static T? DeepClone<T>(T? source)
    {
        if (!IsMarked(typeof(T))) throw Refusal();
        return (T?)new Copier().Copy(source);
    }

    static ArgumentException Refusal() => new("The type must be serializable.", "source");

    static bool IsMarked(Type type) => type.IsValueType || type.IsArray || type.IsDefined(typeof(SerializableAttribute), inherit: false);

    sealed class Copier
    {
        const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

        static readonly MethodInfo shallowCopy = typeof(object).GetMethod(nameof(MemberwiseClone), BindingFlags.Instance | BindingFlags.NonPublic)!;

        readonly Dictionary<object, object> copies = new(ReferenceEqualityComparer.Instance);

        public object? Copy(object? source)
        {
            // maps of texts hold a comparer, which nobody changes
            if (source is null or string or IEqualityComparer<string> || IsPlain(source.GetType())) return source;
            if (copies.TryGetValue(source, out var made)) return made;
            if (!IsMarked(source.GetType())) throw Refusal();
            var copy = shallowCopy.Invoke(source, null)!;
            copies.Add(source, copy);
            if (copy is Array array) CopyItems(array);
            else CopyFields(copy);
            return copy;
        }

        void CopyItems(Array array)
        {
            if (IsPlain(array.GetType().GetElementType()!)) return;
            for (var i = 0; i < array.Length; i++) array.SetValue(Copy(array.GetValue(i)), i);
        }

        void CopyFields(object copy)
        {
            for (var type = copy.GetType(); type is not null; type = type.BaseType)
                foreach (var field in type.GetFields(Own))
                    if (field.IsDefined(typeof(NonSerializedAttribute))) field.SetValue(copy, null);
                    else if (!IsPlain(field.FieldType)) field.SetValue(copy, Copy(field.GetValue(copy)));
        }

        static bool IsPlain(Type type) => type.IsPrimitive || type.IsEnum;
    }
}
