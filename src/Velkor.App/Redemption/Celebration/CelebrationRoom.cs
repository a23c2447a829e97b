using System.Numerics;
using SkiaSharp;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>
/// Where everything is celebrated: a dark room that is drawn once, and before it what shines for a moment. For people who want it calm, lights only
/// fade in and out.
/// </summary>
sealed class CelebrationRoom : Component, IAnimated
{
    /// <summary>Where the middle of a card stands that is shown.</summary>
    public static readonly Vector2 Middle = new(0, 92);

    /// <summary>What is below is seen from this far away.</summary>
    public const float Perspective = 1700;

    static readonly Color night = Color.Parse("#1A0A18");

    SceneObject grounds = null!;
    string? dressed;
    Panel dark = null!;
    Glow halo = null!, rayLight = null!, flash = null!;
    Sheet rays = null!;
    Particles embers = null!;
    float turned;

    /// <summary>Whether nothing shall flash, fly or grow, and a card turns as quickly as others fade.</summary>
    public bool IsCalm { get; private set; }

    /// <summary>Steps build what they show here.</summary>
    public SceneObject Place { get; private set; } = null!;

    public static CelebrationRoom Make(SceneObject parent, string? colorsOf)
    {
        var item = parent.New("Room").Fill();
        var room = item.Add(new CelebrationRoom { IsCalm = Kit.WantsCalm });
        room.grounds = item.New("Grounds").Fill();
        room.Dress(colorsOf);
        room.dark = item.New("Dark").Fill().Add(new Panel { Color = night.WithAlpha(0) });
        room.halo = room.AddLight(item, 1000, Middle, Blend.Screen);
        room.AddRays(item);
        room.embers = item.New("Embers").At(Point.Centre, 0, 0, Middle.X, Middle.Y).Add(new Particles
        {
            Picture = Dot(), Blend = Blend.Add, Area = new(380, 560), Life = new(0.7f, 1.9f), Size = new(6, 26), Speed = new(220, 900), Drag = 1.5f, Pull = new(0, -90),
            Colors = Burning(0.25f), Sizes = new Curve<float>(1).To(0.2f, 1),
        });
        room.Place = item.New("Place").Fill();
        room.flash = room.AddLight(item, 1700, new(0, 280), Blend.Screen);
        return room;
    }

    Glow AddLight(SceneObject item, float size, Vector2 at, Blend blend)
    {
        var light = item.AddGlow(Color.Clear, size, size, Point.Centre, at.X, at.Y);
        light.Blend = blend;
        return light;
    }

    // drawn once, and then turned as a picture
    void AddRays(SceneObject item)
    {
        var place = item.New("Rays").At(Point.Centre, 1500, 1500, Middle.X, Middle.Y);
        rays = place.Add(new Sheet { Detail = 0.5f, Blend = Blend.Add, Color = Color.White.WithAlpha(0) });
        rayLight = place.AddGlow(Color.White, 1500, 1500, Point.Centre);
        (rayLight.Rays, rayLight.RayShare) = (18, 0.42f);
        // until somebody has time to draw them
        place.SetActive(false);
    }

    /// <summary>Draws the rays, which are not seen yet.</summary>
    public void MakeRays() => rays.Owner.SetActive(true);

    /// <summary>Draws all lights ahead.</summary>
    public async Task Rehearse(CancellationToken token)
    {
        MakeRays();
        foreach (var light in new Graphic[] { dark, halo, rays, flash }) light.Color = light.Color.WithAlpha(0.1f);
        embers.Emit(1);
        await Wait.DrawnAhead(token);
    }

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

    /// <summary>The lights far behind take the colours of a picture.</summary>
    public void Dress(string? colorsOf)
    {
        if (dressed == colorsOf && grounds.Children.Count > 0) return;
        dressed = colorsOf;
        var before = grounds.Children.LastOrDefault();
        var ground = grounds.New("Ground").Fill();
        ground.AddRoom(colorsOf, Color.Parse("#D98A50"));
        if (before is null) return;
        ground.Add<Group>().Alpha = 0;
        ground.FadeTo(1, 0.5f, ended: before.Destroy);
    }

    /// <summary>The room holds its breath: it goes dark around what is rare, which begins to glow.</summary>
    public void Darken(Rarity rarity)
    {
        dark.ColorTo(night.WithAlpha(0.72f), 0.3f);
        Shine(rarity.Light.WithAlpha(0.55f), rarity.TurnsIn);
    }

    /// <summary>Rays, a flash, and sparks that fly out from behind, so that nothing hides what is shown.</summary>
    public void Celebrate(Color light, int sparks)
    {
        if (IsCalm) return;
        rayLight.Color = Color.Lerp(light, Color.Parse("#FF6A1F"), 0.4f);
        rays.ColorTo(Color.White.WithAlpha(0.7f), 0.3f);
        Flash(light.WithAlpha(0.45f), 0.6f);
        Spray(sparks);
    }

    /// <summary>Sparks alone, for what is only a little rare.</summary>
    public void Spray(int sparks)
    {
        if (!IsCalm) embers.Emit(sparks);
    }

    public void Flash(Color color, float seconds)
    {
        if (IsCalm) return;
        flash.Color = color;
        flash.ColorTo(color.WithAlpha(0), seconds);
    }

    /// <summary>Waits for what comes next, and says so when it takes longer than a moment.</summary>
    public async Task Await(Task next, CancellationToken token)
    {
        if (next.IsCompleted) return;
        var sign = Owner.AddSpinner(Space.Six, speaks: true).Owner.At(Point.Centre, Space.Six, Space.Six, Middle.X, Middle.Y);
        try
        {
            await next.WaitAsync(token);
        }
        finally
        {
            sign.Live()?.Destroy();
        }
    }

    /// <summary>A light behind what is shown.</summary>
    public void Shine(Color color, float seconds = 0.4f)
    {
        halo.Color = color.WithAlpha(0);
        halo.ColorTo(color, IsCalm ? 0.2f : seconds);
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
}
