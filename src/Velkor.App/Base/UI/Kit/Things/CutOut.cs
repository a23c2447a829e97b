using Material.Icons;
using SkiaSharp;

namespace Velkor.UI;

/// <summary>Something to be cut out of a page, with the line for the scissors. What was cut out leaves a hole.</summary>
public sealed class CutOut : Graphic
{
    const float Corner = 12, Line = 3.5f;

    SceneObject scissors = null!;
    bool isCut;

    /// <summary>Whether it was taken. Its content goes with it.</summary>
    public bool IsCut
    {
        get => isCut;
        set
        {
            Set(ref isCut, value);
            Place.SetActive(!value);
            scissors.SetActive(!value);
        }
    }

    /// <summary>What is on it.</summary>
    public SceneObject Place { get; private set; } = null!;

    internal static CutOut Make(SceneObject item)
    {
        // through the hole one sees the table
        var made = item.Add<CutOut>();
        made.Place = item.New("Place").Fill();
        made.scissors = item.AddIcon(MaterialIconKind.ContentCut, 46, Theme.Paper.Text).Owner.Laid(Point.Top, 46, 46, 0, 23);
        made.scissors.Asks().Get<LayoutElement>()!.IgnoreLayout = true;
        return made;
    }

    protected override void Draw(DrawPen pen)
    {
        if (isCut)
        {
            pen.Canvas.DrawRoundRect(pen.Box, Corner, Corner, pen.Fill(Theme.Current.Surface));
            var save = pen.Canvas.Save();
            using var edge = new SKRoundRect(pen.Box, Corner);
            pen.Canvas.ClipRoundRect(edge, antialias: true);
            pen.Pour(SKRect.Create(0, 0, pen.Box.Width, 24), SKShader.CreateLinearGradient(new(0, 0), new(0, 24), [Color.Black.ToSkia(0.5f), Color.Black.ToSkia(0)],
                SKColorSpace.CreateSrgb(), null, SKShaderTileMode.Clamp));
            pen.Canvas.RestoreToCount(save);
            return;
        }
        pen.Canvas.DrawRoundRect(pen.Box, Corner, Corner, pen.Fill(Theme.Paper.Surface));
        using var dashes = SKPathEffect.CreateDash([16, 10], 0);
        var line = pen.Stroke(Theme.Paper.Text, Line);
        line.PathEffect = dashes;
        pen.Canvas.DrawRoundRect(pen.Box, Corner, Corner, line);
        line.PathEffect = null;
    }
}

public static partial class Kit
{
    /// <summary>On a page of paper: something to be cut out. Lay what it brings on its <see cref="CutOut.Place"/>.</summary>
    public static CutOut AddCutOut(this SceneObject parent) => CutOut.Make(parent.New("Cut out").Themed(Theme.Paper));
}
