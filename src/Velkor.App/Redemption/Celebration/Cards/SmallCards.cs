using System.Numerics;
using Velkor.Collectibles;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>A row with a small print of each card that was seen, and a back for each that waits. It scrolls when there are many.</summary>
sealed class SmallCards : Component, ISizeWatcher
{
    public const float CardWidth = 104;
    const float Height = CardWidth * CardPlace.Shape, Gap = Space.One, Edge = 12, Y = -520;

    sealed record Cell(SceneObject Place, SceneObject Back, CardPlace Face, Button Button, Panel Frame);

    readonly List<Cell> cells = [];
    ScrollView scroll = null!;
    float whole;

    public static SmallCards Make(SceneObject place, IReadOnlyList<CollectibleModel> cards, Action<int> pressed)
    {
        var whole = cards.Count * (CardWidth + Gap) - Gap + 2 * Edge;
        var strip = place.New("Small cards").At(Point.Centre, 0, Height + 2 * Edge, 0, Y);
        (strip.Transform.AnchorMin, strip.Transform.AnchorMax) = (new Vector2(0, 0.5f), new Vector2(1, 0.5f));
        strip.Transform.SizeDelta = new Vector2(-Space.Four, Height + 2 * Edge);
        var row = strip.Add(new SmallCards { whole = whole });
        row.scroll = ScrollView.Make(strip.New("Row").At(Point.Centre, 0, Height + 2 * Edge), Axis.Horizontal);
        row.OnSizeChanged();
        var content = row.scroll.Content!;
        content.Transform.SetWidth(whole);
        for (var i = 0; i < cards.Count; i++) row.cells.Add(MakeCell(content, cards[i], i, pressed));
        return row;
    }

    /// <summary>As wide as its cards, or as the window: then it scrolls.</summary>
    public void OnSizeChanged() => scroll?.Owner.Transform.SetWidth(Math.Min(whole, Transform.Width));

    static Cell MakeCell(SceneObject content, CollectibleModel card, int index, Action<int> pressed)
    {
        const float Corner = CardWidth * CollectibleFactory.FaceCorner / CollectibleFactory.FaceWidth;
        var item = content.New("Cell").At(Point.Left, CardWidth, Height, Edge + index * (CardWidth + Gap));
        var back = item.AddPicture("Back", Corner, PictureCategory.Card);
        back.Owner.Add<Group>().Alpha = 0.45f;
        back.Show(URLs.GetPlainBackImageUrl(small: true));
        var face = item.AddCardPlace(CardWidth);
        face.Owner.Fill();
        // it is at hand when the card has been turned
        face.Owner.Add<Group>().Alpha = 0;
        face.Show(card);
        var frame = item.New("Chosen").Fill(-5, -5, -5, -5).Add(new Panel { Color = Color.Clear, LineColor = Theme.Current.Accent, LineWidth = 5, Radius = Corner + 5 });
        frame.Owner.SetActive(false);
        var button = item.Pressable(() => pressed(index));
        button.Label = card.FullName;
        button.Interactable = false;
        return new Cell(item, back.Owner, face, button, frame);
    }

    public void Appear()
    {
        Owner.SetActive(true);
        scroll.HorizontalPosition = 0;
        foreach (var cell in cells) cell.Place.GrowFrom(0.6f, 0.3f);
    }

    /// <summary>From now on the card can be seen here, and pressed.</summary>
    public void Reveal(int index)
    {
        var cell = cells[index];
        cell.Back.SetActive(false);
        cell.Face.Owner.FadeTo(1, 0.15f);
        cell.Button.Interactable = true;
    }

    /// <summary>Marks the card that is shown large.</summary>
    public void Choose(int index)
    {
        for (var i = 0; i < cells.Count; i++) cells[i].Frame.Owner.SetActive(i == index);
        if (scroll.Hidden(Axis.Horizontal) > 0) scroll.HorizontalPosition = index / (cells.Count - 1f);
    }

    /// <summary>Where a card's place is, seen from the middle of an object.</summary>
    public Vector2 PlaceOf(int index, SceneObject from)
    {
        var (cell, ground) = (cells[index].Place.Transform, from.Transform);
        var seen = cell.ToWorld(new Vector3(cell.LowerLeft + cell.Size / 2, 0));
        return (ground.PlanePoint(new Vector2(seen.X, seen.Y)) ?? default) - ground.LowerLeft - ground.Size / 2;
    }
}
