using System.Text;

namespace Velkor;

public static class ListExtensions
{
    public static void AddIfNotNull<T>(this List<T> list, T? value)
    {
        if (value is not null) list.Add(value);
    }

    /// <summary>Adds what is there of a list that may be missing.</summary>
    public static void AddIfNotNull<T>(this List<T> list, IEnumerable<T?>? values)
    {
        foreach (var value in values ?? []) list.AddIfNotNull(value);
    }

    /// <summary>A value as the backend would get it; an empty object for none.</summary>
    public static string ToJsonString(object? value) => value is null ? "{}" : Encoding.UTF8.GetString(JsonMapper.Write(value));
}
