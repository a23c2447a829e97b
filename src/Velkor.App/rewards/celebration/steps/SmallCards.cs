using System.Numerics;
using Velkor.Collectibles;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>A row with a small print of each card that was seen, and a back for each that waits. It scrolls when there are many.</summary>
sealed class SmallCards : Component
{
    const float Width = 104, Height = Width * CollectibleFactory.FaceHeight / CollectibleFactory.FaceWidth, Gap = Space.One, Edge = Space.Half;

    sealed record Cell(SceneObject Place, ImageView Face, Button Button, Panel Frame);

    readonly List<Cell> cells = [];
    ScrollView scroll = null!;

    public static SmallCards Make(SceneObject place, IReadOnlyList<CollectibleModel> cards, Action<int> pressed)
    {
        var whole = cards.Count * (Width + Gap) - Gap + 2 * Edge;
        var area = place.New("Small cards").At(Point.Centre, Math.Min(whole, place.Transform.Width - Space.Four), Height + 2 * Edge, 0, -520);
        var row = area.Add<SmallCards>();
        row.scroll = ScrollView.Make(area, Axis.Horizontal);
        var content = row.scroll.Content!;
        content.Transform.SetWidth(whole);
        for (var i = 0; i < cards.Count; i++) row.cells.Add(MakeCell(content, cards[i], i, pressed));
        return row;
    }

    static Cell MakeCell(SceneObject content, CollectibleModel card, int index, Action<int> pressed)
    {
        var corner = Width * CollectibleFactory.FaceCorner / CollectibleFactory.FaceWidth;
        var item = content.New("Cell").At(Point.Left, Width, Height, Edge + index * (Width + Gap));
        var back = item.AddPicture("Back", corner, PictureCategory.Card);
        back.Show(URLs.GetPlainBackImageUrl(small: true));
        back.Owner.Add<Group>().Alpha = 0.45f;
        var face = item.AddPicture("Face", corner, PictureCategory.Card);
        face.Owner.SetActive(false);
        var frame = item.New("Chosen").Fill(-5, -5, -5, -5).Add(new Panel { Color = Color.Clear, LineColor = Theme.Current.Accent, LineWidth = 5, Radius = corner + 5 });
        frame.Owner.SetActive(false);
        var button = item.Pressable(() => pressed(index));
        button.Label = card.FullName;
        button.Interactable = false;
        return new Cell(item, face, button, frame);
    }

    /// <summary>From now on it can be seen here, and pressed.</summary>
    public void Reveal(int index, CollectibleModel card)
    {
        var cell = cells[index];
        cell.Face.Show((string?)card.GetPropertyFieldValue(CollectibleModel.Property.Image_FrontSmall));
        cell.Button.Interactable = true;
    }

    public void Choose(int? index)
    {
        for (var i = 0; i < cells.Count; i++) cells[i].Frame.Owner.SetActive(i == index);
        if (index is { } shown && scroll.Hidden(Axis.Horizontal) > 0) scroll.HorizontalPosition = (float)shown / (cells.Count - 1);
    }

    /// <summary>Where a card's place is seen from the middle of an object.</summary>
    public Vector2 PlaceOf(int index, SceneObject from)
    {
        var (cell, ground) = (cells[index].Place.Transform, from.Transform);
        var seen = cell.ToWorld(new Vector3(cell.LowerLeft + cell.Size / 2, 0));
        return (ground.PlanePoint(new Vector2(seen.X, seen.Y)) ?? default) - ground.LowerLeft - ground.Size / 2;
    }

    public const float CardWidth = Width;
}
