using System.Numerics;

namespace Velkor.UI;

/// <summary>
/// A wheel of wood and brass with a prize on each field, as large as its room. Its face is one sheet, which turns; the ring with its lamps, the hub and the
/// leather tongue that the pegs strike stand still.
/// </summary>
public sealed partial class PrizeWheel : Component, ISizeWatcher, IAnimated
{
    /// <summary>Prizes are laid out on a square of this side, however large the wheel is seen.</summary>
    public const float PlaceSide = 162;

    const float Side = 690, Around = 24, FaceSide = 600, PrizeAt = 198, UsualFields = 8, MostBent = 34, Touches = 0.24f, BlursFrom = 90, Shutter = 1 / 40f, TurnsOverIn = 0.25f;

    SceneObject[] places = [];
    SceneObject whole = null!, disc = null!, face = null!, tongue = null!;
    WheelFace fields = null!;
    WheelRing ring = null!;
    Sheet sheet = null!;
    ShaderMaterial? blur;
    float angle, speed;

    internal static PrizeWheel Make(SceneObject item, int count)
    {
        var wheel = item.Add(new PrizeWheel { places = new SceneObject[count] });
        var whole = wheel.whole = item.New("Whole").At(Point.Centre, Side, Side);
        whole.Add(new Panel { Color = Color.Clear, Radius = Side / 2 });
        wheel.ring = whole.New("Ring").Fill().Add<WheelRing>();
        wheel.disc = whole.New("Disc").At(Point.Centre, FaceSide, FaceSide);
        wheel.disc.Transform.Perspective = 2400;
        wheel.face = wheel.disc.New("Face").Fill();
        wheel.sheet = wheel.face.Add<Sheet>();
        wheel.fields = wheel.face.New("Fields").Fill().Add(new WheelFace { Count = count });
        for (var i = 0; i < count; i++)
        {
            var arm = wheel.face.New($"Prize {i}").At(Point.Centre, FaceSide, FaceSide);
            arm.Transform.EulerDegrees = new Vector3(0, 0, -i * wheel.FieldWidth);
            var place = wheel.places[i] = arm.New("Place").At(Point.Centre, PlaceSide, PlaceSide, 0, PrizeAt);
            place.Transform.Scale = new Vector3(Math.Min(1.1f, MathF.Sin(MathF.PI / count) / MathF.Sin(MathF.PI / UsualFields)));
        }
        whole.New("Hub").At(Point.Centre, Side * 0.2f, Side * 0.2f).Add<WheelHub>();
        wheel.AddNight();
        wheel.tongue = whole.New("Tongue").At(Point.Top, Side * 0.085f, Side * 0.15f, 0, Around);
        wheel.tongue.Transform.Pivot = new Vector2(0.5f, 0.92f);
        wheel.tongue.Add<WheelTongue>();
        wheel.tongue.Add<Canvas>();
        return wheel;
    }

    /// <summary>How many degrees one field takes.</summary>
    public float FieldWidth => 360f / places.Length;

    /// <summary>How far it has been turned, in degrees against the clock. At the width of a field times i, the prize i is under the tongue.</summary>
    public float Angle
    {
        get => angle;
        set
        {
            if (PegAt(value) != PegAt(angle)) Sounds.Play(Sound.Wheel);
            angle = value;
            face.Transform.EulerDegrees = new Vector3(0, 0, angle);
            tongue.Transform.EulerDegrees = new Vector3(0, 0, Bend);
        }
    }

    /// <summary>Degrees a second: the faster, the less is seen of single fields.</summary>
    public float Speed
    {
        get => speed;
        set
        {
            if (value == speed) return;
            speed = value;
            if (Math.Abs(speed) < BlursFrom) sheet.Material = null;
            else
            {
                blur ??= new ShaderMaterial(Shaders.Get("Spin"));
                blur.SetFloat("_Arc", speed / 360 * MathF.Tau * Shutter);
                sheet.Material = blur;
            }
        }
    }

    /// <summary>How many of the lamps are lit, up from both sides to the tongue: 0 to 1.</summary>
    public float Lamps { get => ring.Lit; set => ring.Lit = value; }

    /// <summary>Where the prize of a field lies. Its upper edge is outside.</summary>
    public SceneObject Place(int field) => places[field];

    /// <summary>A prize that was won leaves a hole.</summary>
    public void Empty(int field)
    {
        places[field].SetActive(false);
        fields.Taken |= 1 << field;
    }

    /// <summary>The wheel itself can be pushed, as the button beside it can be pressed.</summary>
    /// <param name="name">For those who cannot see it.</param>
    public Button MakePushable(string name, Action push)
    {
        var button = whole.Pressable(push);
        button.Label = name;
        button.Colors = null;
        whole.Get<FocusRing>()!.Corner = Side / 2;
        return button;
    }

    /// <summary>The face turns away, gets other prizes, and comes back.</summary>
    /// <param name="lay">Lays the new ones; the places are empty by then.</param>
    public void TurnOver(Action lay)
    {
        if (Kit.WantsCalm) Renew();
        else disc.TurnTo(new Vector3(0, 90, 0), TurnsOverIn, Easing.CubicIn, () =>
        {
            Renew();
            disc.Transform.EulerDegrees = new Vector3(0, -90, 0);
            disc.TurnTo(Vector3.Zero, TurnsOverIn);
        });

        void Renew()
        {
            fields.Taken = 0;
            foreach (var place in places)
            {
                place.Clear();
                place.SetActive(true);
            }
            lay();
        }
    }

    public void OnSizeChanged() => whole.Transform.Scale = new Vector3(Math.Max(0.01f, Math.Min(Transform.Width, Transform.Height) / (Side + 2 * Around)));

    protected override void OnDestroy() => blur?.Dispose();

    int PegAt(float degrees) => (int)MathF.Floor(degrees / FieldWidth + 0.5f);

    // the peg that comes to the tongue pushes it aside, until it snaps back behind it
    float Bend
    {
        get
        {
            var before = angle / FieldWidth + 0.5f;
            before -= MathF.Floor(before);
            return before < Touches ? MostBent * (1 - before / Touches) : 0;
        }
    }
}

public static partial class Kit
{
    /// <summary>A wheel with so many prizes, as large as its room. Lay each at its <see cref="PrizeWheel.Place"/>, and let it turn with <see cref="PrizeWheel.SpinTo"/>.</summary>
    public static PrizeWheel AddPrizeWheel(this SceneObject parent, int prizes = 8) => PrizeWheel.Make(parent.New("Wheel").Fill(), prizes);
}
