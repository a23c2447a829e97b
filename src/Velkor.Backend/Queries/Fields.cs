namespace Velkor.Backend.Queries;

/// <summary>
/// The members of a record that requests may filter and sort by, under their wire names; a member of a nested record is named with a dot, as in
/// "product.id". A value is a text, any number, a flag, a time, a list of texts, or nothing.
/// </summary>
internal sealed class Fields<T>
{
    readonly Dictionary<string, Field<T>> fields = [];

    /// <param name="emptyIsNobody">
    /// An empty list in a filter leaves nothing over, as for the people whom somebody follows. Usually it asks for nothing.
    /// </param>
    public Fields<T> Add(string name, Func<T, object?> read, bool emptyIsNobody = false)
    {
        fields.Add(name, new Field<T>(name, read, emptyIsNobody));
        return this;
    }

    public Field<T>? Find(string name) => fields.GetValueOrDefault(name);
}

internal sealed record Field<T>(string Name, Func<T, object?> Reader, bool EmptyIsNobody)
{
    /// <summary>The value in the form in which values are compared: all numbers are of one kind.</summary>
    public object? Read(T record) => Reader(record) switch
    {
        int number => (double)number,
        long number => (double)number,
        float number => (double)number,
        decimal number => (double)number,
        var value => value,
    };
}
