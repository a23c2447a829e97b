using System.Numerics;
using SkiaSharp;

namespace Velkor.Redemption;

/// <summary>
/// Where everything is celebrated: a dark room with lights far behind and a lamp in the middle. The room itself is drawn once; what shines for a
/// moment lies before it.
/// </summary>
sealed class CelebrationRoom : Component, IAnimated
{
    /// <summary>Where the middle of a card stands that is shown.</summary>
    public static readonly Vector2 Middle = new(0, 92);

    Image lights = null!;
    Panel dark = null!;
    Glow halo = null!, rays = null!, flash = null!;
    Particles embers = null!;
    float turned;

    /// <summary>Steps build what they show here.</summary>
    public SceneObject Place { get; private set; } = null!;

    public static CelebrationRoom Make(SceneObject parent)
    {
        var item = parent.New("Room").Fill();
        item.Transform.Perspective = 1700;
        var room = item.Add<CelebrationRoom>();
        var ground = item.New("Ground").Fill();
        // what is out of focus needs few pixels
        ground.Add(new Sheet { Detail = 0.5f });
        room.lights = ground.New("Lights").Fill().Add(new Image { Material = Looks.New("Lights") });
        var look = room.lights.Material!;
        look.SetFloat("_Strength", 1);
        look.SetColor("_Tone", Color.Parse("#D98A50"));
        room.dark = item.New("Dark").Fill().Add(new Panel { Color = Night.WithAlpha(0) });
        room.halo = Glow.Make(item, "Halo", 1000, 1000, Middle);
        room.rays = Glow.Make(item, "Rays", 1500, 1500, Middle, 18, Blend.Add);
        room.embers = item.New("Embers").At(Point.Centre, 0, 0, Middle.X, Middle.Y).Add(new Particles
        {
            Picture = Dot(), Blend = Blend.Add, Area = new(380, 560), Life = new(0.7f, 1.9f), Size = new(6, 26), Speed = new(220, 900), Drag = 1.5f, Pull = new(0, -90),
            Colors = Burning(0.25f), Sizes = new Curve<float>(1).To(0.2f, 1),
        });
        room.Place = item.New("Place").Fill();
        room.Place.Transform.Perspective = 1700;
        room.flash = Glow.Make(item, "Flash", 1700, 1500, new(0, 280));
        return room;
    }

    static Color Night => Color.Parse("#1A0A18");

    public static Picture Dot() => Picture.Draw(48, 48, static canvas =>
    {
        using var fade = SKShader.CreateRadialGradient(
            new(24, 24), 24, [SKColors.White, SKColors.White.WithAlpha(110), SKColors.White.WithAlpha(0)], [0, 0.25f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = fade };
        canvas.DrawPaint(paint);
    });

    /// <summary>What a spark looks like over its life.</summary>
    public static Curve<Color> Burning(float whiteUntil) =>
        new Curve<Color>(Color.White).To(Color.Parse("#FFD27A"), whiteUntil).To(Color.Parse("#FF7A3C").WithAlpha(0), 1);

    /// <summary>The lights take the colours of a picture.</summary>
    public void Dress(Picture? art) => lights.Material!.SetPicture("_Art", art);

    /// <summary>The room holds its breath: it goes dark around what is rare, which begins to glow.</summary>
    public void Darken(Rarity rarity)
    {
        dark.ColorTo(Night.WithAlpha(0.72f), 0.3f);
        halo.Color = rarity.Light.WithAlpha(0);
        halo.ColorTo(rarity.Light.WithAlpha(0.55f), rarity.TurnsIn);
    }

    /// <summary>Rays, a flash, and sparks that fly out from behind, so that nothing hides what is shown.</summary>
    public void Celebrate(Rarity rarity)
    {
        rays.Color = rarity.Light.WithAlpha(0);
        rays.ColorTo(Color.Lerp(rarity.Light, Color.Parse("#FF6A1F"), 0.4f).WithAlpha(0.7f), 0.3f);
        Flash(rarity.Light.WithAlpha(0.45f), 0.6f);
        embers.Emit(rarity.Sparks);
    }

    public void Flash(Color color, float seconds)
    {
        flash.Color = color;
        flash.ColorTo(color.WithAlpha(0), seconds);
    }

    /// <summary>A light without rays behind what is shown.</summary>
    public void Shine(Color color)
    {
        halo.Color = color.WithAlpha(0);
        halo.ColorTo(color, 0.4f);
    }

    /// <summary>All is as it was before.</summary>
    public void Rest()
    {
        foreach (var light in new Graphic[] { dark, halo, rays }) light.ColorTo(light.Color.WithAlpha(0), 0.3f);
    }

    public void Animate(float seconds)
    {
        if (rays.Color.A == 0) return;
        turned += seconds;
        rays.Transform.EulerDegrees = new Vector3(0, 0, turned * -7);
    }

    protected override void OnDestroy() => lights.Material?.Dispose();
}
