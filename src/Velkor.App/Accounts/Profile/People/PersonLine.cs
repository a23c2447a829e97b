namespace Velkor.UI;

/// <summary>Who it is about: the face, the name, and what else there is to say about them. The same line can show one person after the other.</summary>
public sealed class PersonLine : Component
{
    Label remark = null!;

    /// <summary>Their face, which stands at the left.</summary>
    public Avatar Face { get; private set; } = null!;

    public Label UserName { get; private set; } = null!;

    internal static PersonLine Make(SceneObject item, float size, bool showsStatus)
    {
        var made = item.Add<PersonLine>();
        made.Face = item.AddFace(size, showsStatus);
        var words = item.AddColumn(0, name: "Words").Asks(0, flexibleWidth: 1);
        words.Get<StackGroup>()!.Align = Point.Left;
        made.UserName = words.AddText("", size > 80 ? TypeSize.Title : TypeSize.Body, weight: Kit.Bold).OneLine();
        made.UserName.SmallestFontSize = TypeSize.Small;
        made.remark = words.AddQuietText("").OneLine();
        made.remark.SmallestFontSize = 19;
        return made;
    }

    /// <param name="about">What there is to say; without anything it is the title that they have chosen.</param>
    public PersonLine Show(ProfileViewModel person, string about = "")
    {
        if (about == "") about = person.Title;
        Face.Show(person);
        UserName.Text = person.Username;
        remark.Text = about;
        remark.Owner.SetActive(about != "");
        return this;
    }
}

public static partial class Kit
{
    /// <summary>Somebody's face.</summary>
    /// <param name="showsStatus">Whether a green dot tells that they are there at the moment.</param>
    public static Avatar AddFace(this SceneObject parent, float size = 72, bool showsStatus = false) => Avatar.Make(parent, size, showsStatus);

    /// <summary>A row with somebody's face and name: <c>page.AddPerson().Show(person, "2 days ago")</c>.</summary>
    /// <param name="size">That of the face: 54 to 96.</param>
    public static PersonLine AddPerson(this SceneObject parent, float size = 72, bool showsStatus = false) =>
        PersonLine.Make(parent.AddRow(Space.One, name: "Person").Asks(0, size, flexibleWidth: 1), size, showsStatus);
}
