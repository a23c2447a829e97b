using Material.Icons;
using Velkor.Engine.Text;

namespace Velkor.UI;

/// <summary>What somebody says, on a slip of paper with their face at its corner. It is a column, as high as what stands on it.</summary>
public sealed class Slip : Component
{
    const float FaceSize = 76, StandsOut = 14;

    string name = "", said = "";
    Avatar face = null!;
    Button? faceButton;
    Label userName = null!, time = null!, words = null!;

    internal static Slip Make(SceneObject paper)
    {
        var made = paper.Add<Slip>();
        paper.Name = "Slip";
        paper.Stacked(Axis.Vertical, Space.Half, new Margins(Space.OneAndHalf, Space.One, Space.OneAndHalf, Space.One));
        var head = paper.AddRow(Space.One, new Margins(FaceSize - Space.One, 0, 0, 0), "Head").Asks(height: 44);
        made.userName = head.AddText("", weight: Kit.Bold).OneLine();
        made.userName.Owner.Asks(0, flexibleWidth: 1);
        made.time = head.AddQuietText("").OneLine();
        made.words = paper.AddText("");
        // a word may be longer than the paper, such as an address
        made.words.Owner.Asks(0, flexibleWidth: 1);
        made.face = paper.AddFace(FaceSize);
        made.face.Owner.GetOrAdd<LayoutElement>().IgnoreLayout = true;
        made.face.Owner.At(Point.TopLeft, FaceSize, FaceSize, -StandsOut, StandsOut);
        return made;
    }

    /// <summary>Lets people press the face, as a way to whoever says it.</summary>
    public void OpensFace(Action open)
    {
        faceButton = face.Owner.Pressable(open);
        face.Owner.Reaches(FaceSize);
    }

    /// <summary>Marks where a word stands in what was said, and in who said it; none marks nothing.</summary>
    public void Mark(string word)
    {
        if (word == "") return;
        (userName.Markup, words.Markup) = (Marked(name), Marked(said));

        string Marked(string text) => RichTextExtensions.MarkText(RichText.Escape(text), RichText.Escape(word), $"<mark=#{Theme.Current.Accent.ToHex()}90>{{0}}</mark>");
    }

    /// <param name="said">As they have written it.</param>
    /// <param name="when">How long ago, or whatever else stands at the end of the first line.</param>
    public Slip Show(ProfileViewModel person, string said, string when = "")
    {
        face.Show(person);
        faceButton?.Label = person.Username;
        (userName.Text, time.Text, words.Text, name, this.said) = (person.Username, when, said, person.Username, said);
        words.Owner.SetActive(said != "");
        return this;
    }
}

public static partial class Kit
{
    /// <summary>A slip on which somebody says something. What can be done with it stands below, in a row of its own: <see cref="AddSign"/>.</summary>
    public static Slip AddSlip(this SceneObject parent) => Slip.Make(parent.AddPaper(PaperCut.Plain, 8));

    /// <summary>A small thing to do that stands on paper: a sign, and a word or a count.</summary>
    public static Button AddSign(this SceneObject row, MaterialIconKind icon, string text, string name, Action act, Color? color = null)
    {
        const float height = 68;
        var sign = row.AddPanel("Sign", Theme.Of(row).Raised, height / 2).Asks(height: height);
        sign.Stacked(Axis.Horizontal, Space.Half, new Margins(Space.One, 0)).Align = Point.Centre;
        sign.AddIcon(icon, 38, color ?? Theme.Of(row).QuietText);
        if (text != "") sign.AddText(text, TypeSize.Small, Theme.Of(row).QuietText, weight: Bold).OneLine();
        sign.Reaches(height);
        var button = sign.Pressable(act, offAlpha: 0.9f);
        (button.Colors, button.Label) = (SeenWhenTouched, name);
        return button;
    }
}
