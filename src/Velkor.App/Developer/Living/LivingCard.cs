using System.Numerics;
using Material.Icons;
using Velkor.UI;

namespace Velkor.Developer;

// the package of icons has a namespace of this name

/// <summary>
/// A card with two faces and a body. Each face is put together from ordinary widgets and lies on a sheet, which is seen from one side only. A card
/// is always built at one size; whoever shows it scales it.
/// </summary>
sealed class LivingCard : Component
{
    public static readonly Vector2 Size = new(736, 1024);
    const float Corner = 34, Thickness = 8;

    /// <summary>Lies flat where the card is, at the card's size.</summary>
    public SceneObject Stand { get; private init; } = null!;
    public Tilting Tilt { get; private init; } = null!;
    public Sheet Front { get; private init; } = null!;
    public Button Like { get; private set; } = null!;
    public Film Film { get; private set; } = null!;

    /// <summary>How far it is turned about its upright axis, in degrees. The lean has an object of its own: each rotation has one writer.</summary>
    public float Turn
    {
        get;
        set
        {
            field = value;
            Transform.EulerDegrees = new Vector3(0, value, 0);
        }
    }

    public static readonly MotionProperty<LivingCard, float> TurnProperty = new(static card => card.Turn, static (card, turn) => card.Turn = turn);

    public static LivingCard Make(SceneObject parent, string name)
    {
        // the stand lies flat and tells where the card stands; what leans and turns is inside
        var stand = parent.New("Card").At(Point.Centre, Size.X, Size.Y);
        var look = new ShaderMaterial(Shaders.Get("Holo"));
        look.SetFloat("_Strength", 0.7f);
        var leaning = stand.New("Leaning").Fill();
        var tilt = leaning.Add(new Tilting { Foil = look });

        var body = leaning.New("Turning").Fill();
        // equal slices between the faces: nobody sees their order
        for (var slice = 0; slice < 5; slice++)
            body.New("Slice").Fill(1, 1, 1, 1).Add(new Panel { Color = Color.Parse("#C9C3B4"), Radius = Corner }).Transform.Z = Thickness * (slice / 4f - 0.5f);
        var back = AddFace(body, "Back", Thickness / 2);
        back.Transform.EulerDegrees = new Vector3(0, 180, 0);
        var front = AddFace(body, "Front", -Thickness / 2);
        front.Get<Sheet>()!.Material = look;

        var card = body.Add(new LivingCard { Stand = stand, Tilt = tilt, Front = front.Get<Sheet>()! });
        front.AddPicture(category: PictureCategory.Card).Show(URLs.ENTITY_IMAGE_URL + name + URLs.LARGE_IMAGE);
        card.AddControls(front, look);
        back.AddPicture(category: PictureCategory.Card).Show(URLs.ENTITY_IMAGE_URL + name + URLs.LARGE_BACK_IMAGE);
        card.Film = back.New("Film").At(Point.Bottom, 300, 300, 0, Space.Six).Add(new Image { Radius = Space.Two }).Owner.Add(new Film { IsLooping = true });
        return card;
    }

    static SceneObject AddFace(SceneObject body, string name, float depth)
    {
        var face = body.New(name).Fill();
        face.Transform.Z = depth;
        face.Add(new Mask { Radius = Corner });
        face.Add(new Sheet { OneSided = true, CatchesPointer = true });
        return face;
    }

    void AddControls(SceneObject front, ShaderMaterial look)
    {
        var likes = 0;
        Like = front.AddButton("0", () => Like.SetText($"{++likes}"), ButtonLook.Main, MaterialIconKind.Heart);
        Like.Label = "Like";
        Like.Owner.At(Point.TopLeft, 170, Space.Touch, Space.Two, -Space.Two);
        var tray = front.AddPanel("Foil", Theme.Current.Surface).At(Point.TopRight, 440, Space.Touch, -Space.Two, -Space.Two);
        tray.AddSlider("Foil", look.GetFloat("_Strength"), value => look.SetFloat("_Strength", value)).Owner.Fill(Space.Two, 0, Space.Two);
    }
}
