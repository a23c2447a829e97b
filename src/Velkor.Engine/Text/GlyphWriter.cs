using System.Runtime.InteropServices;
using SkiaSharp;

namespace Velkor.Engine.Text;

/// <summary>The colour of a part of the text; without one of its own it takes the label's.</summary>
readonly record struct TextInk(SKColor? Color, byte Alpha)
{
    public SKColor Over(SKColor labelColor, float alpha)
    {
        var color = Color ?? labelColor;
        return color.WithAlpha((byte)((color.Alpha * Alpha / 255f * alpha) + 0.5f));
    }
}

/// <summary>What is drawn in one colour: letters, or a bar (a mark, an underline, a strike).</summary>
readonly record struct TextLayer(TextInk Ink, SKTextBlob? Letters, SKRect Bar);

/// <summary>Collects placed letters into as few native drawing objects as their colours allow. One instance serves each thread.</summary>
sealed class GlyphWriter
{
    const float ItalicSlant = -0.2f;

    [ThreadStatic]
    static GlyphWriter? ofThread;

    readonly SKTextBlobBuilder builder = new();
    readonly SKFont font = new()
    {
        Hinting = SKFontHinting.None, Subpixel = true, LinearMetrics = true, Edging = SKFontEdging.Antialias,
    };

    readonly List<ushort> glyphs = [];
    readonly List<SKPoint> positions = [];
    readonly List<TextLayer> layers = [];
    FontFace? face;
    float size, stretch;
    bool isItalic, isHeavy;
    bool isLayerEmpty = true;
    TextInk ink;

    GlyphWriter()
    {
    }

    public static GlyphWriter OfThread => ofThread ??= new GlyphWriter();

    public void AddBar(TextInk barInk, SKRect bar)
    {
        EndLayer();
        layers.Add(new TextLayer(barInk, null, bar));
    }

    public void AddLetter(in Letter letter, in SetRun run, float x, float baseline)
    {
        // Fully transparent text keeps its place and costs nothing.
        if (letter.Word == null || run.Style.Alpha == 0) return;
        var letterInk = new TextInk(run.Style.Color, run.Style.Alpha);
        if (letterInk != ink)
        {
            EndLayer();
            ink = letterInk;
        }

        if (letter.Face != face || run.Size != size || run.Stretch != stretch || run.IsItalic != isItalic || run.IsHeavy != isHeavy)
        {
            EndRun();
            face = letter.Face;
            (size, stretch) = (run.Size, run.Stretch);
            (isItalic, isHeavy) = (run.IsItalic, run.IsHeavy);
        }

        var (word, breadth) = (letter.Word, run.Breadth);
        for (int glyph = letter.FirstGlyph; glyph < letter.FirstGlyph + letter.GlyphCount; glyph++)
        {
            var offset = word.Offsets?[glyph] ?? default;
            glyphs.Add(word.Glyphs[glyph]);
            positions.Add(new SKPoint(x + (offset.X * breadth), baseline - run.Raise + (offset.Y * size)));
            x += word.Advances[glyph] * breadth;
        }
    }

    public TextLayer[] Finish()
    {
        EndLayer();
        TextLayer[] finished = [.. layers];
        layers.Clear();
        return finished;
    }

    void EndRun()
    {
        if (glyphs.Count == 0) return;
        font.Typeface = face!.Typeface;
        (font.Size, font.ScaleX, font.Embolden) = (size, stretch, isHeavy);
        // condensed letters look right when they lean less
        font.SkewX = isItalic && face.Typeface.FontSlant == SKFontStyleSlant.Upright ? ItalicSlant * stretch * stretch : 0;
        builder.AddPositionedRun(CollectionsMarshal.AsSpan(glyphs), font, CollectionsMarshal.AsSpan(positions));
        glyphs.Clear();
        positions.Clear();
        isLayerEmpty = false;
    }

    void EndLayer()
    {
        EndRun();
        if (isLayerEmpty) return;
        isLayerEmpty = true;
        layers.Add(new TextLayer(ink, builder.Build(), default));
    }
}
