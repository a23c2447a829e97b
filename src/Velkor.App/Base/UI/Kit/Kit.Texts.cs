using Material.Icons;
using Velkor.Engine.Text;

namespace Velkor.UI;

public static partial class Kit
{
    public const int Regular = 400, Bold = 700;

    /// <summary>A text that shows every sign as it is. One with links or bold words is set afterwards, as <see cref="Label.Markup"/>.</summary>
    public static Label AddText(this SceneObject parent, string text, float size = TypeSize.Body, Color? color = null, TextAlign align = TextAlign.Left, int weight = Regular)
    {
        var label = parent.New("Text").Add<Label>();
        label.Style = new TextStyle { Size = size, Weight = weight, LineHeight = size > TypeSize.Title ? 1.15f : 1.35f };
        label.Color = color ?? Theme.Of(parent).Text;
        label.Align = align;
        label.Place = TextPlace.Middle;
        label.Text = text;
        return label;
    }

    public static Label AddQuietText(this SceneObject parent, string text, float size = TypeSize.Small, TextAlign align = TextAlign.Left) =>
        parent.AddText(text, size, Theme.Of(parent).QuietText, align);

    /// <summary>A title in the hand of the cards: heavy, slanted and condensed.</summary>
    public static Label AddTitle(this SceneObject parent, string text, float size = TypeSize.Title, TextAlign align = TextAlign.Left, Color? color = null)
    {
        var label = parent.AddText(text, size, color, align, Bold);
        label.Owner.Name = "Title";
        label.Role = Role.Heading;
        label.Style = label.Style with { Italic = true, Heavy = true, Stretch = 0.88f, LetterSpacing = -0.008f * size, LineHeight = 1.08f };
        return label;
    }

    /// <summary>A large title that stands on the ground itself or on a coloured tile.</summary>
    public static Label AddHeadline(this SceneObject parent, string text, float size = TypeSize.Headline, Color? color = null, TextAlign align = TextAlign.Left)
    {
        var label = parent.AddTitle(text, size, align, color);
        label.Style = label.Style with { LineHeight = 1.02f };
        return label;
    }

    /// <summary>Keeps a text on one line and ends it with dots where it is too long.</summary>
    public static Label OneLine(this Label label)
    {
        label.MaxLines = 1;
        label.Overflow = TextOverflow.Ellipsis;
        return label;
    }

    /// <summary>Shows a text with its marks, and no room for it when it is empty.</summary>
    /// <param name="root">What is hidden, when that is more than the label.</param>
    public static void ShowOrHide(this Label label, string? markup, SceneObject? root = null)
    {
        label.Markup = markup ?? "";
        (root ?? label.Owner).SetActive(!string.IsNullOrEmpty(markup));
    }

    public static VectorIcon AddIcon(this SceneObject parent, MaterialIconKind kind, float size = 44, Color? color = null)
    {
        var icon = parent.New("Icon").Sized(size, size).Asks(size, size).Add<VectorIcon>();
        icon.Path = Icons.Path(kind);
        icon.Color = color ?? Theme.Of(parent).Text;
        return icon;
    }
}
