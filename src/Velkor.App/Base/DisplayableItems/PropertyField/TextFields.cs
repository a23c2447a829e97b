using Velkor.Core.Art;

namespace Velkor.Core.PropertyField;

public sealed class TextPropertyField : PropertyField
{
    public required Label TextField { get; init; }

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        TextField.Text = TextOf(value);
        return Done;
    }
}

/// <summary>Cuts a text into pieces, one for each label. Labels without a piece keep their text.</summary>
public sealed class TextSplitterPropertyField : PropertyField
{
    public required string Delimeter { get; init; }
    public required IReadOnlyList<Label> TextFields { get; init; }

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        foreach (var (label, piece) in TextFields.Zip(TextOf(value).Split(Delimeter))) label.Text = piece;
        return Done;
    }
}

/// <summary>Breaks a long text over two lines.</summary>
public sealed class SplitLineTextPropertyField : PropertyField
{
    public required Label SingleLineTextField { get; init; }
    public required Label Line1TextField { get; init; }
    public required Label Line2TextField { get; init; }
    public required int SingleLineMaxCharacters { get; init; }
    public bool Line2Longer { get; init; }

    /// <summary>Types the lines instead of showing them at once.</summary>
    public TextTyper? TextTyper { get; init; }

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        var lines = UIUtility.SetSplitLineText(TextOf(value), SingleLineMaxCharacters, Line2Longer, SingleLineTextField, Line1TextField, Line2TextField);
        TextTyper?.SetText(lines);
        TextTyper?.Type();
        return Done;
    }
}

/// <summary>Shows each piece of a text on an object of its own, made when it is first needed.</summary>
public sealed class TextTemplatePropertyField : PropertyField
{
    readonly List<Label> made = [];

    public string Delimeter { get; init; } = " ";

    /// <summary>Makes the object for one more piece.</summary>
    public required Func<SceneObject, Label> Template { get; init; }

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        var pieces = TextOf(value).Split(Delimeter);
        while (made.Count < pieces.Length) made.Add(Template(Owner));
        for (var i = 0; i < made.Count; i++)
        {
            made[i].Owner.SetActive(i < pieces.Length);
            if (i < pieces.Length) made[i].Text = pieces[i];
        }
        return Done;
    }
}

/// <summary>Translates a value through a table.</summary>
public sealed class TextStringMapPropertyField : PropertyField
{
    public required Label Text { get; init; }
    public string DefaultValue { get; init; } = "";
    public KeyTable<string> Lookup { get; init; } = new();

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        var key = TextOf(value);
        if (!Lookup.Has(key) && DefaultValue == "") return MissedKey(value);
        Text.Text = Lookup.Has(key) ? Lookup[key]! : DefaultValue;
        return Done;
    }
}
