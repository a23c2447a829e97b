using System.Text.Json;

namespace Velkor.Backend.Requests;

/// <summary>
/// What a request asks for. Members that a route doesn't know are ignored, an absent member and null are the same.
/// A member of the wrong kind refuses the request.
/// </summary>
/// <param name="notes">Told of each member that the route looks for, by its path, such as "slots[].card_id".</param>
internal readonly struct Body(JsonElement root, Action<string>? notes = null, string path = "")
{
    /// <summary>Far more than anybody types, and little enough to be stored.</summary>
    const int LongestText = 10_000;

    /// <summary>More than anybody owns of one thing.</summary>
    const int LongestList = 10_000;

    /// <summary>Each entry is looked for among all.</summary>
    const int LongestMap = 2_000;

    public JsonElement Root => root;

    public string Text(string name) => TextOrNone(name) ?? throw Refusal.MissingField(name);

    public string? TextOrNone(string name) => Member(name) switch
    {
        null => null,
        { ValueKind: JsonValueKind.String } value when value.GetString() is { Length: <= LongestText } text => text,
        _ => throw Refusal.WrongField(name),
    };

    public bool Flag(string name) => FlagOrNone(name) ?? throw Refusal.MissingField(name);

    public bool? FlagOrNone(string name) => Member(name) switch
    {
        null => null,
        { ValueKind: JsonValueKind.True } => true,
        { ValueKind: JsonValueKind.False } => false,
        _ => throw Refusal.WrongField(name),
    };

    public int Number(string name) => NumberOrNone(name) ?? throw Refusal.MissingField(name);

    public int? NumberOrNone(string name) => Member(name) switch
    {
        null => null,
        { ValueKind: JsonValueKind.Number } value when value.TryGetInt32(out var number) => number,
        _ => throw Refusal.WrongField(name),
    };

    /// <summary>How many of something: at least one.</summary>
    public int Count(string name) => Number(name) is > 0 and var count ? count : throw Refusal.WrongField(name);

    public IReadOnlyList<string>? TextsOrNone(string name)
    {
        if (Member(name) is not { } list) return null;
        if (list.ValueKind != JsonValueKind.Array || list.GetArrayLength() > LongestList) throw Refusal.WrongField(name);
        var texts = new List<string>(list.GetArrayLength());
        foreach (var item in list.EnumerateArray())
        {
            if (item.ValueKind != JsonValueKind.String || item.GetString() is not { Length: <= LongestText } text) throw Refusal.WrongField(name);
            texts.Add(text);
        }
        return texts;
    }

    /// <summary>
    /// Reads a map, such as from card to count: <c>call.Body.Map("card_counts", static (map, card) => map.Count(card))</c>. Absent is empty.
    /// </summary>
    public IReadOnlyDictionary<string, T> Map<T>(string name, Func<Body, string, T> read)
    {
        var map = Part(name);
        var values = new Dictionary<string, T>();
        if (map.Root.ValueKind != JsonValueKind.Object) return values;
        foreach (var member in map.Root.EnumerateObject())
        {
            if (values.Count == LongestMap) throw Refusal.WrongField(name);
            values[member.Name] = read(map, member.Name);
        }
        return values;
    }

    /// <summary>Reads a list of objects. Absent is empty.</summary>
    public IReadOnlyList<T> Parts<T>(string name, Func<Body, T> read)
    {
        if (Member(name) is not { } list) return [];
        if (list.ValueKind != JsonValueKind.Array || list.GetArrayLength() > LongestList) throw Refusal.WrongField(name);
        var items = new List<T>(list.GetArrayLength());
        foreach (var item in list.EnumerateArray())
            items.Add(item.ValueKind == JsonValueKind.Object ? read(new Body(item, notes, $"{path}{name}[].")) : throw Refusal.WrongField(name));
        return items;
    }

    /// <summary>An object inside the body; an empty one when it is absent.</summary>
    public Body Part(string name) => Member(name) switch
    {
        null => default,
        { ValueKind: JsonValueKind.Object } value => new Body(value, notes, $"{path}{name}."),
        _ => throw Refusal.WrongField(name),
    };

    /// <summary>Which part of a list a query asks for, with its "page" and "page_count".</summary>
    public (int Start, int Size) Page(int usual, int largest, int smallest = 1)
    {
        var size = NumberOrNone("page_count") ?? usual;
        return size < smallest || size > largest ? throw Refusal.WrongField("page_count") : (StartOf(size), size);
    }

    /// <summary>Which part of a list a query asks for that may want all of it: with 0, or with more than there can be.</summary>
    public (int Start, int Size) PageOrAll(int usual, int largest)
    {
        var size = NumberOrNone("page_count") ?? usual;
        if (size < 0) throw Refusal.WrongField("page_count");
        if (size is 0 || size > largest) size = largest;
        return (StartOf(size), size);
    }

    int StartOf(int size)
    {
        var page = NumberOrNone("page") ?? 1;
        return page < 1 ? throw Refusal.WrongField("page") : (int)Math.Min((page - 1L) * size, int.MaxValue);
    }

    /// <summary>The first of the orders that a query asks for; none when it leaves that to us.</summary>
    public (string Field, bool Ascends)? SortOrNone()
    {
        if (Member("sorts") is not { ValueKind: JsonValueKind.Array } sorts || sorts.GetArrayLength() == 0) return null;
        if (sorts[0].ValueKind == JsonValueKind.Object)
            foreach (var sort in sorts[0].EnumerateObject()) return (sort.Name, sort.Value.ValueKind == JsonValueKind.True);
        throw Refusal.WrongField("sorts");
    }

    public JsonElement? Member(string name)
    {
        notes?.Invoke(path + name);
        return root.ValueKind == JsonValueKind.Object && root.TryGetProperty(name, out var value) && value.ValueKind != JsonValueKind.Null ? value : null;
    }
}
