namespace Velkor.Backend.Queries;

/// <summary>
/// The members of a record that requests may filter and sort by, under their wire names; a member of a nested record is
/// named with a dot, as in "product.id". A value is a text, a number, a flag, a list of texts, or nothing. Times are texts
/// in the one form that also sorts.
/// </summary>
internal sealed class Fields<T>
{
    readonly Dictionary<string, Func<T, object?>> fields = [];

    public Fields<T> Add(string name, Func<T, object?> read)
    {
        fields.Add(name, read);
        return this;
    }

    public Func<T, object?>? Find(string name) => fields.GetValueOrDefault(name);
}
