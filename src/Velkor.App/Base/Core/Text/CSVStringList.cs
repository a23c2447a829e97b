namespace Velkor;

/// <summary>Texts that travel as one, with commas between them.</summary>
public sealed class CSVStringList : List<string>
{
    public CSVStringList(string item) => Add(item);
    public CSVStringList(IEnumerable<string> items) : base(items) { }

    public static CSVStringList Parse(string text) => new(text.Split(','));

    public override string ToString() => string.Join(',', this);
}
