using Material.Icons;
using Velkor.Collectibles;

namespace Velkor.UI.CountCollection;

/// <summary>One line of a <see cref="CollectibleCountPanel"/>: what is counted, how many there are, and how many there must be.</summary>
public sealed class CollectibleCountItem : Component
{
    const float PictureWidth = 84, PictureHeight = PictureWidth * CardPlace.Shape;

    SceneObject picture = null!;
    Label title = null!;

    internal static CollectibleCountItem Make(SceneObject parent, int currentCount, int totalCount)
    {
        var theme = Theme.Of(parent);
        var isMet = currentCount >= totalCount;
        var row = parent.AddPanel("Counted", theme.Surface, Space.SmallCorner);
        row.Stacked(Axis.Horizontal, Space.Two, new Margins(Space.OneAndHalf, Space.One)).Align = Point.Left;
        var made = new CollectibleCountItem { picture = row.New("Picture").Asks(PictureWidth, PictureHeight) };
        made.picture.SetActive(false);
        var words = row.AddColumn(Space.Half, name: "Words").Asks(0, flexibleWidth: 1);
        words.Get<StackGroup>()!.Align = Point.Left;
        made.title = words.AddText("");
        made.title.Owner.SetActive(false);
        var counts = words.AddRow(Space.One);
        counts.AddText($"{Math.Max(0, currentCount)} / {totalCount}", color: isMet ? theme.Good : theme.Bad, weight: Kit.Bold);
        if (isMet) counts.AddIcon(MaterialIconKind.CheckCircle, 36, theme.Good);
        words.AddProgress(totalCount > 0 ? (float)currentCount / totalCount : 0);
        return row.Add(made);
    }

    /// <summary>Words above the count; none leave it alone.</summary>
    public void SetOptionalTitle(string text)
    {
        title.Text = text;
        title.Owner.SetActive(!string.IsNullOrWhiteSpace(text));
    }

    SceneObject Picture
    {
        get
        {
            picture.SetActive(true);
            return picture;
        }
    }

    public void AddCard(CollectibleModel card)
    {
        var place = Picture.New("Card").Fill().Add(new CardPlace { ShowsTag = false });
        place.Show(card);
    }

    /// <summary>A card of any face, in some version.</summary>
    public void AddVersion(string name, Color color) => Picture.AddFaceDown(color, name).Owner.Fill();

    public void AddPicture(string? address, PictureCategory category) => Picture.AddPicture(category: category).Show(address);

    public void AddIcon(MaterialIconKind icon) => Picture.AddIcon(icon, 56, Theme.Of(Owner).QuietText).Owner.At(Point.Centre, 56, 56);

    /// <summary>A press anywhere on the line goes there.</summary>
    /// <param name="label">What it is, for those who cannot see the picture.</param>
    public void Leads(string label, Action to)
    {
        Owner.Pressable(to).Label = label;
        Owner.Get<FocusRing>()!.Corner = Space.SmallCorner;
    }
}
