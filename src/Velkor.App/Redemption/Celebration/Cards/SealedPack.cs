using System.Numerics;
using SkiaSharp;
using Velkor.UI;

namespace Velkor.Redemption;

// the package of icons has a namespace of this name

/// <summary>A pack that waits, leans towards the pointer, and is torn open along its upper edge. Light comes out as far as it is open.</summary>
sealed class SealedPack : Component, IAnimated
{
    public static readonly Vector2 Size = new(468, 702);

    /// <summary>How far its middle is above that of the window.</summary>
    public const float Height = 40;

    static readonly MotionProperty<SealedPack, float> tearing = new(static pack => pack.Torn, static (pack, torn) => pack.Torn = torn);
    static readonly MotionProperty<Graphic, float> strength = new(static look => look.Material!.GetFloat("_Strength"), static (look, to) => look.Material!.SetFloat("_Strength", to));

    const float Mouth = Height + 702 * 0.4f, TearsIn = 0.5f, SidewaysDegrees = 19, UprightDegrees = 13, CreaksEach = 6;

    SceneObject pack = null!, strip = null!;
    ShaderMaterial wrapper = null!, roll = null!, light = null!;
    Panel beams = null!;
    Glow spill = null!;
    Particles sparks = null!, scraps = null!;
    Rarity best;
    bool isCalm;
    Vector2 lean, leanSpeed, creaked;
    float time, sheen = -1;

    /// <param name="isCalm">The pack lies still, and no sparks fly.</param>
    public static SealedPack Make(SceneObject place, Picture art, Rarity best, bool isCalm)
    {
        var item = place.New("Sealed pack").Fill();
        item.Transform.Perspective = CelebrationRoom.Perspective;
        var made = item.Add(new SealedPack { best = best, isCalm = isCalm });
        made.BuildBeams();
        made.pack = item.New("Pack").At(Point.Centre, Size.X, Size.Y, 0, Height);
        made.BuildWrapper(art);
        made.BuildParticles();
        return made;
    }

    void BuildBeams()
    {
        beams = Owner.New("Beams").At(Point.Centre, 1240, 700, 0, Height + Size.Y * 0.37f + 350).Add(new Panel { Blend = Blend.Screen });
        beams.Material = light = Looks.New("Beams");
        light.SetFloat("_Mouth", Size.X * 0.43f);
        light.SetColor("_Tone", best.Light);
        light.SetColor("_Second", Color.Lerp(best.Light, Color.Parse("#FF6FB0"), 0.55f));
        beams.Owner.SetActive(false);
    }

    void BuildWrapper(Picture art)
    {
        pack.New("Shadow").Fill(30, 30, 30, 30).Add(new Panel { Color = Color.Clear, Radius = 20, Shadow = 60 });
        wrapper = Looks.New("Wrapper");
        wrapper.SetPicture("_Art", art);
        wrapper.SetFloat("_Metal", 1);
        wrapper.SetColor("_Light", Color.Lerp(best.Light, Color.White, 0.45f).WithAlpha(0));
        pack.New("Wrapper").Fill().Add(new Image { Material = wrapper });
        // room for the roll, which leaves the pack at its upper right
        const float Above = 330, Beside = 260, Left = 40;
        strip = pack.New("Strip").Fill(-Left, -Above, -Beside, Size.Y * 0.86f);
        roll = Looks.New("Strip");
        roll.SetPicture("_Art", art);
        roll.SetVector("_Offset", new Vector2(Left, Above));
        roll.SetVector("_Pack", Size);
        roll.SetFloat("_Roll", 15);
        strip.Add(new Image { Material = roll });
        strip.SetActive(false);
        spill = pack.AddGlow(Color.Clear, 200, 170, Point.TopLeft);
        spill.Blend = Blend.Add;
    }

    void BuildParticles()
    {
        sparks = Owner.New("Sparks").At(Point.Centre, 0, 0, 0, Mouth).Add(new Particles
        {
            Picture = CelebrationRoom.Dot(), Blend = Blend.Add, Life = new(0.35f, 1.2f), Size = new(5, 24), Speed = new(160, 1350), Direction = new(38, 142),
            Pull = new(0, -620), Drag = 1.3f, Colors = CelebrationRoom.Burning(0.3f), Sizes = new Curve<float>(1).To(0.15f, 1),
        });
        scraps = Owner.New("Scraps").At(Point.Centre, 0, 0, 0, Mouth).Add(new Particles
        {
            Picture = Scrap(), Area = new(Size.X * 0.8f, 20), Life = new(1.1f, 2.2f), Size = new(14, 34), Speed = new(360, 1500), Direction = new(40, 140),
            Spin = new(-400, 400), Pull = new(0, -760), Drag = 1.5f, Colors = new Curve<Color>(Color.White).Hold(0.7f).To(Color.Clear, 1),
        });
    }

    // of the wrapper: one picture serves all of them
    static Picture Scrap() => Picture.Draw(40, 40, static canvas =>
    {
        using var fade = SKShader.CreateLinearGradient(new(0, 0), new(40, 40), [new(0xFFFFF1C9), new(0xFFE9A93A), new(0xFFFFFFFF), new(0xFFC98BFF)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = fade, IsAntialias = true };
        canvas.DrawRect(new SKRect(14, 3, 26, 37), paint);
    });

    /// <summary>Draws ahead how it leans, shines and tears.</summary>
    public async Task Rehearse(CancellationToken token)
    {
        IsHeld = true;
        await RehearseTearing(token);
        // a picture that was seen small before, as on home, is another kind for the driver
        pack.New("Small").At(Point.Centre, Size.X / 8, Size.Y / 8).Add(new Image { Picture = wrapper.GetPicture("_Art")?.Share() });
        await Wait.DrawnAhead(token);
        await RehearseTearing(token);
        beams.Owner.SetActive(true);
        light.SetFloat("_Strength", 0.5f);
        foreach (var flying in new[] { sparks, scraps }) flying.Emit(1);
        await Wait.DrawnAhead(token);
    }

    async Task RehearseTearing(CancellationToken token)
    {
        // what leans is drawn by other programs than what hangs straight
        var leaning = new Vector2(0.3f);
        foreach (var (torn, to) in new[] { (0, default), (0, leaning), (0.5f, default), (0.5f, leaning) })
        {
            (Torn, lean) = (torn, to);
            await Wait.DrawnAhead(token);
        }
    }

    /// <summary>Whether it keeps still, and straight unless it is leant.</summary>
    public bool IsHeld
    {
        get;
        set
        {
            field = value;
            (lean, leanSpeed) = (default, default);
        }
    }

    /// <summary>How far it is torn, from 0 to 1.</summary>
    public float Torn
    {
        get;
        private set
        {
            field = value;
            strip.SetActive(value > 0);
            wrapper.SetFloat("_Torn", value);
            roll.SetFloat("_Torn", value);
            wrapper.SetColor("_Light", wrapper.GetColor("_Light").WithAlpha(Math.Min(1, value * 2.5f)));
            // light spills over the edge as far as it is open
            spill.Color = Color.Lerp(best.Light, Color.White, 0.2f).WithAlpha(Math.Min(0.8f, value * 2.2f));
            spill.Owner.Laid(Point.TopLeft, Math.Max(40, value * Size.X * 1.25f), 190, -value * Size.X * 0.125f, 30);
            sparks.Rate = value is > 0 and < 1 && !isCalm ? 150 : 0;
            (sparks.Area, sparks.Transform.AnchoredPosition) = (new Vector2(30, 14), new Vector2((value - 0.5f) * Size.X, Mouth));
        }
    }

    /// <summary>The hand that holds the strip has moved. It never heals.</summary>
    public void Pull(float way)
    {
        Torn = Math.Min(1, Torn + MathF.Abs(way) / Size.X);
        Sounds.Tear(Torn);
    }

    /// <summary>Tears the rest.</summary>
    public async Task Tear(CancellationToken token)
    {
        if (Torn < 1) Sounds.Play(Sound.Rip, (int)(Torn * 4));
        await Owner.GetOrAdd<Motions>().Start(this, tearing, 1f, TearsIn * (1 - Torn), Easing.QuadraticInOut).Ended(token);
    }

    /// <summary>Light, sparks and scraps of the wrapper leave the open pack, and the strip flies off.</summary>
    public void Burst()
    {
        Sounds.Play(Sound.Breath, best.Step);
        (sparks.Area, sparks.Transform.AnchoredPosition) = (new Vector2(Size.X * 0.8f, 14), new Vector2(0, Mouth));
        sparks.Emit(isCalm ? 0 : 220);
        scraps.Emit(isCalm ? 0 : 70);
        if (!isCalm)
        {
            strip.MoveTo(strip.Transform.AnchoredPosition + new Vector2(380, 520), 0.5f, Easing.QuadraticOut);
            strip.TurnTo(new Vector3(0, 0, -70), 0.5f);
        }
        strip.FadeTo(0, 0.5f, Easing.CubicIn);
        beams.Owner.SetActive(!isCalm);
        beams.Owner.GetOrAdd<Motions>().Start<Graphic, float>(beams, strength, 1.25f, 0.22f);
        pack.ScaleTo(1.04f, 0.12f, Easing.CubicOut, () => pack.ScaleTo(1, 0.3f));
    }

    /// <summary>The empty wrapper falls away, or fades, and its light goes out.</summary>
    public void Drop()
    {
        spill.ColorTo(spill.Color.WithAlpha(0), 0.3f);
        if (isCalm) pack.FadeTo(0, 0.2f, ended: () => pack.SetActive(false));
        else pack.MoveTo(new Vector2(0, -1150), 0.42f, Easing.CubicIn, () => pack.SetActive(false));
        beams.Owner.GetOrAdd<Motions>().Start<Graphic, float>(beams, strength, 0, 0.6f, Easing.CubicInOut, () => beams.Owner.SetActive(false));
    }

    /// <summary>The pack breathes, leans to the pointer, and now and then a band of light crosses it.</summary>
    public void Animate(float seconds)
    {
        time = IsHeld ? 0 : time + seconds;
        if (beams.Owner.ActiveSelf) light.SetFloat("_Time", time);
        if (!pack.ActiveSelf || isCalm) return;
        if (!IsHeld)
        {
            lean = Smooth.Damp(lean, Goal, ref leanSpeed, 0.14f, seconds);
            Creak();
        }
        pack.Transform.EulerDegrees = new Vector3(lean.Y * UprightDegrees, -lean.X * SidewaysDegrees, MathF.Sin(time * 1.1f) * 0.6f);
        if (Torn == 0) pack.Transform.AnchoredPosition = new Vector2(0, Height + MathF.Sin(time * 1.96f) * 6);
        wrapper.SetVector("_Tilt", lean);
        sheen += seconds / 0.7f;
        if (sheen > 6 / 0.7f) sheen = 0;
        wrapper.SetFloat("_Sheen", Math.Min(sheen, 2));
    }

    // foil is heard as it bends
    void Creak()
    {
        if (((lean - creaked) * new Vector2(SidewaysDegrees, UprightDegrees)).Length() < CreaksEach) return;
        creaked = lean;
        Sounds.Play(Sound.Creak);
    }

    Vector2 Goal
    {
        get
        {
            if (Stage.Input.Pointers.Position is not { } pointer || Transform.PlanePoint(pointer) is not { } point) return Vector2.Zero;
            var away = (point - Transform.LowerLeft - Transform.Size / 2 - new Vector2(0, Height)) / Size;
            return Vector2.Clamp(away * 1.6f, -Vector2.One, Vector2.One);
        }
    }

    protected override void OnDestroy()
    {
        foreach (var material in new[] { wrapper, roll, light }) material.Dispose();
    }
}
