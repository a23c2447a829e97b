namespace Velkor.Engine;

/// <summary>
/// The number of a name, the same in every run: states and parameters are looked up by it. Text converts by itself, so callers write the name
/// and keep the number only where they ask in every frame.
/// </summary>
public readonly struct NameId(int value) : IEquatable<NameId>
{
    readonly string? text;

    public NameId(string name) : this(Number(name)) => text = name;

    public int Value => value;

    public static implicit operator NameId(string name) => new(name);
    public static implicit operator NameId(int value) => new(value);

    static int Number(string name)
    {
        var number = 2166136261;
        foreach (var letter in name) number = (number ^ letter) * 16777619;
        return (int)number;
    }

    public bool Equals(NameId other) => value == other.Value;
    public override bool Equals(object? other) => other is NameId id && Equals(id);
    public override int GetHashCode() => value;
    public static bool operator ==(NameId a, NameId b) => a.Equals(b);
    public static bool operator !=(NameId a, NameId b) => !a.Equals(b);
    public override string ToString() => text ?? $"#{value}";
}
