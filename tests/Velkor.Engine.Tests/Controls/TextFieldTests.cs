using Velkor.Engine.Text;

namespace Velkor.Engine.Tests;

public sealed class TextFieldTests : ControlTest
{
    readonly List<string> heard = [];

    TextField Make(string text = "", float width = 300, float height = 60)
    {
        var field = Area(Stage.Root, "field", 0, 0, width, height).Add<TextField>();
        field.Face = field.Owner.New("text").Fill().Add<FieldText>();
        field.Face.Style = new TextStyle { Size = 28 };
        field.Text = text;
        field.Changed.Add(changed => heard.Add($"changed {changed}"));
        field.Submitted.Add(submitted => heard.Add($"submitted {submitted}"));
        field.EditingEnded.Add(ended => heard.Add($"ended {ended}"));
        field.FocusGained.Add(() => heard.Add("gained"));
        field.FocusLost.Add(() => heard.Add("lost"));
        Step();
        return field;
    }

    void Type(string text)
    {
        Stage.Input.Text(text);
        Step();
    }

    /// <summary>Keys by name: "^" holds Control, "+" Shift. What stands in quotes is typed letter by letter, "_" for a space.</summary>
    void Do(string keys)
    {
        foreach (var word in keys.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (word[0] == '\'')
            {
                foreach (var letter in word.Trim('\'')) Type(letter == '_' ? " " : letter.ToString());
                continue;
            }
            var held = word.StartsWith('^') ? KeyModifiers.Control : KeyModifiers.None;
            var name = word.TrimStart('^');
            if (name.StartsWith('+')) held |= KeyModifiers.Shift;
            Press(Enum.Parse<Key>(name.TrimStart('+')), held);
        }
    }

    [Theory]
    [InlineData("one two", "Backspace 'x'", "one twx|")]
    [InlineData("one two", "^Left 'x'", "one x|two")]
    [InlineData("one two", "^Left ^Left ^Delete", "| two")]
    [InlineData("one two", "^Backspace Left Left 'x'", "onx|e ")]
    [InlineData("one two", "^+Left 'x'", "one x|")]
    [InlineData("one two", "^+Left Left 'x'", "one x|two")]
    [InlineData("one two", "Home +Right +Right ^X End ^V ^V", "e twoonon|")]
    [InlineData("one two", "^A ^C End ^V", "one twoone two|")]
    [InlineData("one two", "^A 'new' ^Z Right", "one two|")]
    [InlineData("", "'ab_cd' ^Z", "ab |")]
    [InlineData("", "'ab_cd' ^Z ^Z ^Z ^Z ^Y", "ab|")]
    [InlineData("", "'abc' Left Backspace ^Z ^Z ^+Z", "ab|c")]
    [InlineData("e\u0301👩‍👩‍👧", "Backspace Backspace Backspace", "|")]
    [InlineData("a👩‍👩‍👧b", "Left Left 'x'", "ax|👩‍👩‍👧b")]
    public void Editing(string text, string keys, string expected)
    {
        if (OperatingSystem.IsMacOS()) return;
        var field = Make(text);
        field.Select();
        Do(keys);
        // the caret shows where the next letter goes
        Type("|");
        Assert.Equal(expected, field.Text);
    }

    [Theory]
    [InlineData(TextContent.Standard, 3, "ab\tcde", "ab ")]
    [InlineData(TextContent.Standard, 2, "👩‍👩‍👧e\u0301x", "👩‍👩‍👧e\u0301")]
    [InlineData(TextContent.Password, 0, "Two words\r\n", "Two words")]
    [InlineData(TextContent.Email, 0, "a b@c.de\n", "ab@c.de")]
    [InlineData(TextContent.LettersAndDigits, 4, "A-1 é_b2c", "A1b2")]
    [InlineData(TextContent.WholeNumber, 0, "-1-2.5", "-125")]
    [InlineData(TextContent.Number, 0, "1,2.5", "1,25")]
    public void Only_what_belongs_there_is_taken(TextContent content, int limit, string typed, string expected)
    {
        var field = Make();
        (field.Content, field.CharacterLimit) = (content, limit);
        field.Select();
        Stage.Host.Clipboard = typed;
        Press(Key.V, KeyModifiers.Control | KeyModifiers.System);
        Assert.Equal(expected, field.Text);
        field.Text = "";
        field.Text = typed;
        Assert.Equal(expected, field.Text);
    }

    [Fact]
    public void Whoever_pastes_a_picture_keeps_what_is_selected()
    {
        var field = Make("one two");
        field.Select();
        Press(Key.A, KeyModifiers.Control | KeyModifiers.System);
        // there is no text on the clipboard then
        Stage.Host.Clipboard = "";
        Press(Key.V, KeyModifiers.Control | KeyModifiers.System);
        Assert.Equal("one two", field.Text);
    }

    [Fact]
    public void Listeners_hear_changes_once_and_the_end_before_the_press_that_caused_it()
    {
        var field = Make("a");
        var button = Area(Stage.Root, "button", 0, 100, 200, 80).Add<Button>();
        button.Clicked.Add(() => heard.Add("clicked"));
        field.Text = "a";
        field.Text = "b";
        field.SetWithoutNotify("c");
        Step();
        Click(field.Owner);
        Type("d");
        Press(Key.Enter);
        Click(button.Owner);
        Assert.Equal("changed b, gained, changed cd, submitted cd, ended cd, lost, clicked", string.Join(", ", heard));
        heard.Clear();
        field.Select();
        Type("e");
        Press(Key.Enter);
        Type("f");
        field.Owner.SetActive(false);
        Assert.Equal("gained, changed cde, submitted cde, ended cde, changed cdef, ended cdef, lost", string.Join(", ", heard));
        Assert.Null(Stage.Input.Selection.Current);
    }

    [Fact]
    public void The_pointer_places_the_caret_and_selects()
    {
        var field = Make("one two three");
        Click(field.Owner, right: -149);
        Type("x");
        Assert.Equal("xone two three", field.Text);
        Step(30);
        Tap(field.Owner, right: -149);
        Tap(field.Owner, right: -149);
        Type("xone");
        Assert.Equal("xone two three", field.Text);
        Step(30);
        Click(field.Owner, right: -60);
        Click(field.Owner, right: -60);
        Type("2");
        Assert.Equal("xone 2 three", field.Text);
        Step(30);
        Click(field.Owner, right: -149);
        Step(30);
        Stage.Input.Press(0, Pixel(field.Owner, right: 149), held: KeyModifiers.Shift);
        Stage.Input.Release(0, Pixel(field.Owner, right: 149));
        Press(Key.C, KeyModifiers.Control | KeyModifiers.System);
        Assert.Equal("xone 2 three", Stage.Host.Clipboard);
        Step(30);
        Drag(field.Owner, -160, 0);
        LetGo();
        Press(Key.Delete);
        Assert.True("xone 2 three".EndsWith(field.Text) && field.Text.Length < 6);
    }

    [Fact]
    public void A_password_is_seen_and_copied_only_when_it_is_revealed()
    {
        var field = Make("sécret");
        field.Content = TextContent.Password;
        field.Select();
        Press(Key.A, KeyModifiers.Control | KeyModifiers.System);
        Press(Key.C, KeyModifiers.Control | KeyModifiers.System);
        Assert.Equal(("••••••", "••••••", ""), (field.Face!.Shown.Text, ((IControl)field).Value, Stage.Host.Clipboard));
        field.IsRevealed = true;
        Press(Key.C, KeyModifiers.Control | KeyModifiers.System);
        Assert.Equal(("sécret", "sécret"), (field.Face.Shown.Text, Stage.Host.Clipboard));
    }

    [Fact]
    public void Unfinished_text_of_an_input_method_is_seen_but_not_yet_there()
    {
        var field = Make("ab");
        field.Select();
        Press(Key.Left);
        Stage.Input.Composition("にほ", 2);
        Step();
        Assert.Equal(("ab", "aにほb", 1, 3), (field.Text, field.Face!.Shown.Text, field.Face.Shown.ComposedFrom, field.Face.Shown.ComposedTo));
        Press(Key.Backspace);
        var area = Stage.Input.Selection.TextArea!.Value;
        Assert.InRange(area.LowerLeft.X, 30, 100);
        Stage.Input.Composition("", 0);
        Type("日本");
        Assert.Equal(("a日本b", "a日本b"), (field.Text, field.Face.Shown.Text));
        // it stays when somebody goes on by the pointer, in its place
        Stage.Input.Composition("語", 1);
        Click(field.Owner, -140);
        Stage.Input.Selection.Set(null);
        Assert.Equal(("a日本語b", "ended a日本語b"), (field.Text, heard[^2]));
    }

    [Fact]
    public void Several_lines_are_walked_through_and_the_caret_stays_in_view()
    {
        var field = Make("", 300, 100);
        field.SeveralLines = true;
        field.Select();
        Do("'first' Enter 'second' Enter 'x' Enter 'last' Up Up Home 'a' End 'b' Up 'c'");
        Assert.Equal("firstc\nasecondb\nx\nlast", field.Text);
        Press(Key.End, KeyModifiers.Control | KeyModifiers.System);
        Assert.InRange(Stage.Input.Selection.TextArea!.Value.LowerLeft.Y, Stage.Size.Y - 101, Stage.Size.Y);
        Press(Key.Enter, KeyModifiers.Control | KeyModifiers.System);
        Assert.Equal("ended " + field.Text, heard[^1]);
    }

    [Fact]
    public void The_caret_blinks_and_a_long_text_moves_with_it()
    {
        var field = Make("a text that is much longer than the field that it stands in");
        field.Select();
        Step();
        Assert.InRange(Stage.Input.Selection.TextArea!.Value.LowerLeft.X, 290, 300);
        Press(Key.Home);
        Assert.Equal(0, Stage.Input.Selection.TextArea!.Value.LowerLeft.X, 0.1f);
        Stage.Drawing.Damage.Clear();
        Step(20);
        Assert.False(Stage.Drawing.HasChanged);
        Step(20);
        Assert.True(Stage.Drawing.HasChanged);
    }
}
