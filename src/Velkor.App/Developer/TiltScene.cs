using System.Numerics;
using Material.Icons;
using Velkor.UI;

namespace Velkor.Developer;

// the package of icons has a namespace of this name

/// <summary>
/// Ten foil cards in a scrolling grid. They tilt with the pointer, are drawn by a shader through matrices of their own, and the controls on
/// their faces can be pressed all the while.
/// </summary>
public static class TiltScene
{
    static readonly Vector2 cardSize = new(327, 470);

    sealed record Beast(string Name, string Home, MaterialIconKind Emblem, string Light, string Deep);

    static readonly Beast[] beasts =
    [
        new("Owl", "Northern woods", MaterialIconKind.Owl, "#FFB347", "#5B1E6B"),
        new("Jellyfish", "Warm currents", MaterialIconKind.Jellyfish, "#63E6E2", "#123A8C"),
        new("Unicorn", "Nobody knows", MaterialIconKind.Unicorn, "#FF9BD2", "#43208F"),
        new("Turtle", "Coral coast", MaterialIconKind.Turtle, "#9BE564", "#0B5351"),
        new("Penguin", "Southern ice", MaterialIconKind.Penguin, "#A9D6FF", "#1B3A6B"),
        new("Bee", "Summer meadows", MaterialIconKind.Bee, "#FFE156", "#8A3B12"),
        new("Elephant", "Wide plains", MaterialIconKind.Elephant, "#F6C6A7", "#7A2E3B"),
        new("Shark", "Open sea", MaterialIconKind.Shark, "#7FC8F8", "#10243F"),
        new("Panda", "Misty hills", MaterialIconKind.Panda, "#C9F2C7", "#215F3B"),
        new("Rabbit", "Your garden", MaterialIconKind.Rabbit, "#FFC9B5", "#8C2F5D"),
    ];

    public static void Build(SceneObject root)
    {
        var view = root.New("Scroll").Fill().Scrolls();
        var grid = view.Content!.Add<GridGroup>();
        (grid.Cell, grid.Spacing, grid.Padding, grid.Align) = (cardSize, new Vector2(Space.Two), new Margins(Space.Two, Space.Three), Point.Top);
        view.Content!.Add<ContentFitter>().Vertical = Fit.Preferred;
        for (var i = 0; i < beasts.Length; i++) AddCard(view.Content!, beasts[i], i + 1);
    }

    static void AddCard(SceneObject parent, Beast beast, int number)
    {
        var place = parent.New(beast.Name);
        place.Transform.Perspective = 1100;
        var card = place.New("Card").Fill();
        var look = Foil(beast, number);
        card.Add(new Tilting { Foil = look });

        var shadow = card.New("Shadow").Fill(6, 16, 6, -4);
        shadow.Transform.Z = 30;
        shadow.Add(new Panel { Color = Color.Clear, Radius = 24, Shadow = 18 });
        card.New("Front").Fill().Add(new Panel { Radius = 24, Material = look, CatchesPointer = true });

        var face = card.New("Face").Fill();
        face.Add<Canvas>();
        AddFace(face, card, beast, number);
    }

    static ShaderMaterial Foil(Beast beast, int number)
    {
        var look = new ShaderMaterial(Shaders.Get("Foil"));
        look.SetColor("_Light", Color.Parse(beast.Light));
        look.SetColor("_Deep", Color.Parse(beast.Deep));
        look.SetFloat("_Seed", number);
        return look;
    }

    static void AddFace(SceneObject face, SceneObject card, Beast beast, int number)
    {
        // the emblem floats above its own shadow, which shows the depth when the card tilts
        foreach (var (color, depth) in new[] { (Color.Parse(beast.Deep).WithAlpha(0.55f), 0), (Color.White, -56) })
            face.AddIcon(beast.Emblem, color: color).Owner.At(Point.Top, 176, 176, y: -64).Transform.Z = depth;
        face.AddText($"{number:00}", TypeSize.Small, Color.White, weight: Kit.Bold).Owner.At(Point.TopLeft, 80, 40, 26, -20);
        face.AddTitle(beast.Name).Owner.Bottom(44, 146, 26, 26);
        face.AddQuietText(beast.Home).OneLine().Owner.Bottom(34, 116, 26, 26);

        var collected = false;
        Button button = null!;
        button = face.AddButton("Collect", () =>
        {
            collected = !collected;
            button.SetText(collected ? "Collected" : "Collect");
            var heart = button.Owner.GetBelow<VectorIcon>()!;
            heart.Path = Icons.Path(collected ? MaterialIconKind.Heart : MaterialIconKind.HeartOutline);
            heart.ColorTo(collected ? Theme.Current.Accent : Theme.Current.Text, 0.2f);
            card.ScaleTo(1.05f, 0.1f, ended: () => card.ScaleTo(1, 0.7f, Easing.ElasticOut));
        }, icon: MaterialIconKind.HeartOutline);
        button.Label = $"Collect {beast.Name}";
        button.Owner.Bottom(Space.Touch, 20, 20, 20);
        button.Owner.Transform.Z = -24;
    }
}
