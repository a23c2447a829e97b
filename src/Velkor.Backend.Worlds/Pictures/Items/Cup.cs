using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Items;

/// <summary>A trophy in bronze, silver or gold. Fits a square of 320.</summary>
internal static class Cup
{
    static readonly string[] bowls =
    [
        "M92 48 H228 Q226 150 188 182 Q174 194 172 214 H148 Q146 194 132 182 Q94 150 92 48 Z",
        "M84 60 Q160 84 236 60 Q232 128 196 158 Q170 178 170 214 H150 Q150 178 124 158 Q88 128 84 60 Z",
        "M160 26 L184 82 L240 88 L198 128 L208 184 L172 164 L170 214 H150 L148 164 L112 184 L122 128 L80 88 L136 82 Z",
    ];

    public static void Draw(SKCanvas canvas, Trophy trophy)
    {
        var dice = new Dice(trophy.Id);
        SKColor metal = trophy.Tier switch { Tier.Grand => new(0xFFE6AE35), Tier.Premium => new(0xFFBCC6D2), _ => new(0xFFC58450) };
        int shape = dice.Next(bowls.Length);
        canvas.Fill(Shapes.Oval(160, 292, 190, 26), SKColors.Black.Fade(0.25f));
        using SKPath bowl = Shapes.Svg(bowls[shape]);
        if (shape != 2)
        {
            using SKPath handles = Shapes.Svg("M96 74 Q36 66 44 118 Q54 158 112 160 M224 74 Q284 66 276 118 Q266 158 208 160");
            canvas.Stroke(handles, metal.Darker(0.55f), 19);
            canvas.Stroke(handles, metal, 13);
            canvas.Stroke(handles.Moved(-2, -3), metal.Lighter(0.6f), 3);
        }
        using SKPath foot = Shapes.Svg("M146 212 H174 L182 236 H138 Z M120 234 H200 V250 H120 Z");
        canvas.Fill(foot, Foil.Metal(new(110, 200, 210, 250), metal));
        using SKPath plinth = Shapes.Svg("M104 250 H216 L226 294 H94 Z");
        canvas.Fill(plinth, new SKColor(0xFF2B2430));
        canvas.Fill(Shapes.Svg("M128 260 H192 V282 H128 Z"), Foil.Metal(new(128, 260, 192, 282), metal));
        canvas.Fill(bowl, Foil.Metal(new(84, 40, 236, 120), metal));
        canvas.Within(bowl, () =>
        {
            canvas.Fill(Shapes.Svg("M190 0 Q214 120 160 220 L260 220 L260 0 Z"), metal.Darker(0.6f).Fade(0.5f));
            canvas.Fill(Shapes.Svg("M108 40 Q104 110 138 160 L126 160 Q92 110 96 40 Z"), SKColors.White.Fade(0.6f));
        });
        canvas.Stroke(bowl, metal.Darker(0.6f), 3);
        if (shape != 2)
            canvas.Fill(Shapes.Star(160, 112, 30, 12.5f, 5), metal.Darker(0.55f));
    }
}
