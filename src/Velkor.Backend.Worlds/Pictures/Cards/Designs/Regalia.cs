using SkiaSharp;
using Velkor.Backend.Pictures.Crests;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Cards.Designs;

/// <summary>A grand hotel's lobby: black lacquer, gold lines, stepped arches.</summary>
internal sealed class Regalia : CardDesign
{
    static readonly SKColor lacquer = new(0xFF0D1512), gold = new(0xFFD8B265);

    static SKColor Lacquer(CardArt art) => art.Issue == 1 ? lacquer : new SKColor(0xFF2A0A16);

    static SKShader Gold(CardArt art) => art.Parallel.Finish == Worlds.Finish.Paper ? Foil.Metal(CardArt.Area, gold) : art.Foil(gold);

    protected override Livery Livery { get; } = new(lacquer, new(0xFFF0DFB0), gold, new(Inter.Medium, 100, 0.9f, 0, 0.16f));

    public override void DrawGround(SKCanvas canvas, CardArt art)
    {
        canvas.Fill(CardArt.Area, Lacquer(art));
        using SKPath fans = Patterns.Scales(CardArt.Area, 46, 4);
        Trace(canvas, art, fans, 1.6f, 0.42f);
        using SKPath arch = Arch(0);
        canvas.Fill(arch, SKShader.CreateRadialGradient(new(368, 380), 460, [art.Primary.Lighter(0.12f), art.Primary, art.Primary.Darker(0.72f)], [0, 0.4f, 1], SKShaderTileMode.Clamp));
        canvas.Within(arch, () =>
        {
            using SKPath rays = Patterns.Rays(368, 400, 40, 700, 0.12f);
            canvas.Fill(rays, Gold(art), alpha: 0.5f);
        });
    }

    static SKPath Arch(float grow) => Shapes.Svg(FormattableString.Invariant(
        $"M{118 - grow} {820 + grow} V{330 - grow} H{154 - grow} V{236 - grow} H{206 - grow} V{162 - grow} H{278 - grow} V{106 - grow} H{458 + grow} V{162 - grow} H{530 + grow} V{236 - grow} H{582 + grow} V{330 - grow} H{618 + grow} V{820 + grow} Z"));

    static void Trace(SKCanvas canvas, CardArt art, SKPath path, float width, float alpha = 1)
    {
        using SKShader foil = Gold(art);
        using var paint = new SKPaint { Shader = foil, Style = SKPaintStyle.Stroke, StrokeWidth = width, IsAntialias = true, Color = SKColors.White.Fade(alpha) };
        canvas.DrawPath(path, paint);
    }

    public override void DrawSubject(SKCanvas canvas, CardArt art) => canvas.Within(Arch(0), () => Subject.DrawPortrait(canvas, art.Person, 368, 400, 1.16f));

    public override void DrawFrame(SKCanvas canvas, CardArt art)
    {
        for (int step = 0; step < 3; step++)
            Trace(canvas, art, Arch(step * 11), step == 0 ? 6 : 2.4f);
        canvas.Fill(new SKRect(60, 784, 676, 968), Lacquer(art));
        Trace(canvas, art, Shapes.Svg("M60 784 H676 V968 H60 Z M72 796 H664 V956 H72 Z"), 3);
        using SKPath name = Lettering.Line(art.Surname.ToUpperInvariant(), new(Inter.Medium, 62, 0.9f, 0, 0.18f), 540).Placed(368, 880, Align.Centre);
        canvas.Fill(name, Gold(art));
        Lettering.Draw(canvas, art.Forename.ToUpperInvariant(), 368, 828, new(Inter.Light, 24, 1, 0, 0.42f), SKColors.White.Fade(0.85f), Align.Centre, 540);
        Lettering.Draw(canvas, art.Club.Name.ToUpperInvariant(), 368, 926, new(Inter.Light, 20, 1, 0, 0.3f), SKColors.White.Fade(0.85f), Align.Centre, 540);
        Crest.Draw(canvas, art.Club, 368, 72, 84);
        Trace(canvas, art, Shapes.Rounded(new(22, 22, 714, 1002), 20), 4);
    }

    protected override void DrawOrnament(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(area, lacquer);
        using SKPath fans = Patterns.Scales(area, 64, 5);
        canvas.Stroke(fans, Foil.Metal(area, gold), 2.4f);
    }
}
