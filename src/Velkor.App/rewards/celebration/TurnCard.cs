using System.Numerics;
using Velkor.Collectibles;
using Velkor.UI;

namespace Velkor.Redemption;

// the package of icons has a namespace of this name
using Material = Velkor.Engine.Material;

/// <summary>
/// A card with a front, a back that tells nothing, and an edge of paper. It turns about its upright axis, and rare ones have foil over their face. It
/// is always built at one size; whoever shows it scales it.
/// </summary>
sealed class TurnCard : Component
{
    public static readonly Vector2 Size = new(CollectibleFactory.FaceWidth, CollectibleFactory.FaceHeight);
    public static readonly MotionProperty<TurnCard, float> Turning = new(static card => card.Turn, static (card, turn) => card.Turn = turn);
    public static readonly MotionProperty<TurnCard, float> Rolling = new(static card => card.Roll, static (card, roll) => card.Roll = roll);

    const float Corner = CollectibleFactory.FaceCorner, Thickness = 8;

    Material? foil;

    public CollectibleModel Card { get; private init; } = null!;
    public Rarity Rarity { get; private init; }

    /// <summary>Ends when both faces can be seen, or cannot be had.</summary>
    public Task Loaded { get; private set; } = Task.CompletedTask;

    /// <summary>In degrees: 0 shows the front, 180 the back.</summary>
    public float Turn { get; set { field = value; Place(); } }

    /// <summary>How crooked it lies, in degrees.</summary>
    public float Roll { get; set { field = value; Place(); } }

    public static float ScaleFor(float width) => width / Size.X;

    public static TurnCard Make(SceneObject parent, CollectibleModel card, float width)
    {
        var body = parent.New("Card").At(Point.Centre, Size.X, Size.Y);
        body.Transform.Scale = new Vector3(ScaleFor(width), ScaleFor(width), 1);
        var made = body.Add(new TurnCard { Card = card, Rarity = Rarity.Of(card) });
        for (var slice = 0; slice < 3; slice++)
        {
            var paper = body.New("Edge").Fill(2, 2, 2, 2).Add(new Panel { Color = Color.Parse("#D9CFBC"), Radius = Corner - 2, Shadow = slice == 2 ? 34 : 0 });
            paper.Transform.Z = Thickness * 0.75f * (slice / 2f - 0.5f);
        }
        var (back, showBack) = Face(body, "Back", URLs.GetPlainBackImageUrl(), Thickness / 2);
        back.Transform.EulerDegrees = new Vector3(0, 180, 0);
        var (front, showFront) = Face(body, "Front", (string?)card.GetPropertyFieldValue(CollectibleModel.Property.Image_FrontNormal), -Thickness / 2);
        if (made.Rarity.IsRare) front.Material = made.foil = FoilOf(made.Rarity);
        // dark faces would drown in a dark room
        front.Owner.New("Rim").Fill().Add(new Panel { Color = Color.Clear, LineColor = Color.White.WithAlpha(0.3f), LineWidth = 3, Radius = Corner, OneSided = true });
        made.Loaded = Task.WhenAll(showBack, showFront);
        return made;
    }

    static (Image Face, Task Shown) Face(SceneObject body, string name, string? address, float depth)
    {
        var item = body.New(name).Fill();
        item.Transform.Z = depth;
        var image = item.Add(new Image { OneSided = true, Radius = Corner });
        var fetch = item.Add<TextureFetchAsync>();
        fetch.Init(address);
        return (image, fetch.FetchAsync());
    }

    static Material FoilOf(Rarity rarity)
    {
        var foil = Looks.New("Shine");
        foil.SetFloat("_Strength", rarity.Foil);
        foil.SetFloat("_Prism", rarity.IsPrism ? 1 : 0);
        foil.SetColor("_Tone", rarity.Light);
        return foil;
    }

    void Place()
    {
        Transform.EulerDegrees = new Vector3(0, Turn, Roll);
        foil?.SetVector("_Tilt", new Vector2((Turn > 180 ? Turn - 360 : Turn) / 60, 0));
    }

    protected override void OnDestroy() => foil?.Dispose();
}
