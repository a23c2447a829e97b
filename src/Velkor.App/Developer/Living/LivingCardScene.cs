using Velkor.UI;

namespace Velkor.Developer;

// the package of icons has a namespace of this name

/// <summary>
/// Some cards on a page. A pressed one comes near: it leans towards the pointer under its foil, is pressed, painted on and turned, and flies back into
/// its place, where a print stands for it meanwhile.
/// </summary>
public static class LivingCardScene
{
    public static void Build(SceneObject root)
    {
        var page = root.AddScrollingPage(Space.Two);
        page.AddTitle("Living card", TypeSize.Headline);
        page.AddQuietText("Press a card, then touch it anywhere.");
        var cells = page.New("Cards").Add(new GridGroup { Cell = new(206, 206 * LivingCard.Size.Y / LivingCard.Size.X), Spacing = new(Space.Two), Align = Point.Top });
        foreach (var card in ConfigManager.GetArray<string>(ConfigSection.FTUE, "WelcomeCards") ?? []) AddCell(cells.Owner, root, card);
    }

    static void AddCell(SceneObject grid, SceneObject root, string card)
    {
        var cell = grid.New(card);
        var face = cell.AddPicture("Face", Space.Half, PictureCategory.Card);
        face.Show(URLs.ENTITY_IMAGE_URL + card + URLs.HEAD_IMAGE);
        var place = cell.New("Print").Fill().Add(new Panel { Radius = Space.Half });
        place.Owner.SetActive(false);
        cell.Pressable(() =>
        {
            // never the cell's own card: a list may use the cell again for another one
            var near = NearCard.Open(root, cell, card, closed: () => Show(false));
            place.Material = new ShaderMaterial(Shaders.Get("Print"));
            place.Material.SetSheet("_Face", near.Card.Front);
            Show(true);
        }).Label = $"Card {card}";

        void Show(bool isAway)
        {
            face.Owner.SetActive(!isAway);
            place.Owner.SetActive(isAway);
            if (!isAway) place.Material = null;
        }
    }
}
