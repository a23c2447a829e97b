using System.Globalization;

namespace Velkor.Core.Art;

/// <summary>Types lines letter by letter into as many labels. For each number of lines there is a group of labels of its own.</summary>
public sealed class TextTyper : Component
{
    readonly List<string[]> lines = [];
    Routine? typing;
    float typeTime;

    /// <summary>The first group has one label, the second two, and so on.</summary>
    public required IReadOnlyList<IReadOnlyList<Label>> TextFieldGroups { get; init; }

    /// <summary>How long all lines take together; without a value each letter takes <see cref="CharacterTypeTime"/>.</summary>
    public float? FixedTime { get; init; } = 1;
    public float CharacterTypeTime { get; init; } = 0.1f;

    /// <summary>Stands behind what is typed so far, as a cursor.</summary>
    public string AppendText { get; init; } = "";

    /// <summary>Begins whenever its object is shown.</summary>
    public bool TypesWhenEnabled { get; init; }

    public bool IsTyping => typing?.IsRunning == true;

    IReadOnlyList<Label> Fields => lines.Count > 0 && lines.Count <= TextFieldGroups.Count ? TextFieldGroups[lines.Count - 1] : [];

    protected override void OnEnable()
    {
        if (TypesWhenEnabled) Type();
    }

    /// <summary>Takes other lines. None of them is seen until <see cref="Type"/>.</summary>
    public void SetText(params IEnumerable<string> texts)
    {
        typing?.Stop();
        lines.Clear();
        foreach (var text in texts) lines.Add([.. Letters(text)]);
        typeTime = FixedTime is { } all ? all / Math.Max(1, lines.Sum(static line => line.Length)) : CharacterTypeTime;
        foreach (var group in TextFieldGroups)
            foreach (var field in group) field.Owner.SetActive(group == Fields);
        ClearTextFields();
    }

    public void Stop()
    {
        typing?.Stop();
        ClearTextFields();
    }

    void ClearTextFields()
    {
        for (var i = 0; i < Fields.Count; i++) Fields[i].Text = i == 0 ? AppendText : "";
    }

    public void Type() => RestartWhileActive(ref typing, async token =>
    {
        ClearTextFields();
        var time = 0f;
        for (var line = 0; line < Fields.Count; line++)
        {
            var field = Fields[line];
            field.Text = AppendText;
            for (var count = 1; count <= lines[line].Length; count++)
            {
                // several letters in one slow frame
                while (time < typeTime)
                {
                    await Wait.NextFrame(token);
                    time += Stage.Time.Delta;
                }
                time -= typeTime;
                field.Text = string.Concat(lines[line].Take(count)) + (count < lines[line].Length ? AppendText : "");
            }
        }
    });

    static IEnumerable<string> Letters(string text)
    {
        for (var letters = StringInfo.GetTextElementEnumerator(text); letters.MoveNext();) yield return letters.GetTextElement();
    }
}
