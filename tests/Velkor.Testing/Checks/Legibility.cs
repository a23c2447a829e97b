using System.Numerics;
using SkiaSharp;
using Velkor.Engine;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Testing;

/// <summary>Whether all that is written on a screen can be read. Nothing may lie above it: what a popup darkens is pale.</summary>
public static class Legibility
{
    const float Smallest = 18, LargeFrom = 30, LeastSeen = 0.45f;
    const double Least = 4.2, LeastLarge = 3;

    /// <summary>Words that have not enough room, also below the fold: they are too small, end in "…", or are torn apart. Nothing is drawn for it.</summary>
    /// <param name="names">What people have typed: it may be longer than its place.</param>
    public static IEnumerable<string> FindCutWords(AppDriver app, IReadOnlyCollection<string> names)
    {
        foreach (var label in app.Stage.Root.GetAllBelow<Label>())
        {
            if (string.IsNullOrWhiteSpace(label.Text) || label.Transform.Width <= 0) continue;
            if (label.ShownFontSize < Smallest && label.Owner.GetAbove<CardPlace>() is null) yield return $"{Name(label)} is {label.ShownFontSize:F1} high";
            if (names.Any(label.Text.Contains)) continue;
            if (label.IsTruncated) yield return $"{Name(label)} is cut";
            else if (TextLayout.MinimumWidth(RichText.Plain(label.Text), label.Style with { Size = label.ShownFontSize }) > label.Transform.Width + 1) yield return $"{Name(label)} is torn";
        }
    }

    /// <summary>Texts that are too pale, stand on each other or run out of the window.</summary>
    public static IEnumerable<string> FindFaults(AppDriver app)
    {
        var stage = app.Stage;
        // a card's face is a picture, and what a carousel turns away fades
        var labels = stage.Drawing.FindSeen().Select(static item => item.Get<Label>()).OfType<Label>()
            .Where(static label => !string.IsNullOrWhiteSpace(label.Text) && label.Owner.GetAbove<CardPlace>() is null).ToList();
        var with = Pixels.Of(app);
        foreach (var label in labels) label.Tint = Color.Clear;
        var without = Pixels.Of(app);
        foreach (var label in labels) label.Tint = Color.White;
        var read = new List<(Label Label, SKRect Area)>();
        foreach (var label in labels)
        {
            var box = BoxOf(label, stage);
            // what other things cover is not read
            if (with.ContrastTo(without, box, stage.PixelScale, label.Text.Any(char.IsLetterOrDigit) ? label.ShownFontSize * LeastSeen : 0) is not { } contrast) continue;
            if (contrast < (label.ShownFontSize >= LargeFrom ? LeastLarge : Least)) yield return $"{Name(label)} stands out by {contrast:F1} only";
            var area = SKRect.Intersect(box, stage.Drawing.SeenArea(label.Owner));
            foreach (var (other, its) in read)
            {
                var both = SKRect.Intersect(area, its);
                // leaves of an album lie on each other, and letters need not fill their line
                if (both.Width > 6 && both.Height > 8 && other.Text != label.Text) yield return $"{Name(label)} stands on {Name(other)}";
            }
            read.Add((label, area));
        }
    }

    static string Name(Label label) => $"'{label.Text.ReplaceLineEndings(" ")}' ({string.Join('/', label.Owner.Path.Split('/').TakeLast(4))})";

    /// <summary>Where the letters are, from the stage's upper left corner.</summary>
    static SKRect BoxOf(Label label, Stage stage)
    {
        var room = label.Transform;
        // what has shrunk asks for the room that it would like
        var height = TextLayout.Measure(RichText.Plain(label.Text), label.Style with { Size = label.ShownFontSize }, room.Width, label.MaxLines, label.Overflow).Height;
        var width = Math.Min(room.Width, label.Measure(Axis.Horizontal).Preferred);
        var left = room.LowerLeft.X + (room.Width - width) * label.Align switch { TextAlign.Centre => 0.5f, TextAlign.Right => 1, _ => 0 };
        var top = room.LowerLeft.Y + room.Height - (room.Height - height) * label.Place switch { TextPlace.Middle => 0.5f, TextPlace.Bottom => 1, _ => 0 };
        var box = SKRect.Empty;
        foreach (var corner in (ReadOnlySpan<Vector3>)[new(left, top, 0), new(left + width, top, 0), new(left, top - height, 0), new(left + width, top - height, 0)])
        {
            var at = room.ToWorld(corner);
            var point = new SKRect(at.X, stage.Size.Y - at.Y, at.X, stage.Size.Y - at.Y);
            box = box.IsEmpty && box.Left == 0 ? point : new SKRect(Math.Min(box.Left, point.Left), Math.Min(box.Top, point.Top), Math.Max(box.Right, point.Right), Math.Max(box.Bottom, point.Bottom));
        }
        return box;
    }

    sealed class Pixels
    {
        const int Seen = 60, Fewest = 12;

        SKColor[] colors = [];
        int width, height;

        public static Pixels Of(AppDriver app)
        {
            using var picture = app.Look();
            using var bitmap = SKBitmap.FromImage(picture);
            return new Pixels { colors = bitmap.Pixels, width = bitmap.Width, height = bitmap.Height };
        }

        /// <summary>How well the cores of letters stand out from the same place without them; one tenth may be worse. None where there are none.</summary>
        /// <param name="leastHeight">Of letters that stick out less from below something else nothing is read.</param>
        public double? ContrastTo(Pixels without, SKRect area, float scale, float leastHeight)
        {
            var (top, bottom) = (int.MaxValue, 0);
            var found = new List<(int Difference, double Contrast)>();
            for (var y = Math.Max(0, (int)(area.Top * scale)); y < Math.Min(height, area.Bottom * scale); y++)
                for (var x = Math.Max(0, (int)(area.Left * scale)); x < Math.Min(width, area.Right * scale); x++)
                {
                    var (letter, ground) = (colors[y * width + x], without.colors[y * width + x]);
                    var difference = Math.Abs(letter.Red - ground.Red) + Math.Abs(letter.Green - ground.Green) + Math.Abs(letter.Blue - ground.Blue);
                    if (difference <= Seen) continue;
                    found.Add((difference, Color.FromBytes(letter).ContrastWith(Color.FromBytes(ground))));
                    (top, bottom) = (Math.Min(top, y), y);
                }
            if (found.Count < Fewest || bottom - top + 1 < leastHeight * scale) return null;
            var most = found.Max(static pixel => pixel.Difference);
            var cores = found.Where(pixel => pixel.Difference > most * 0.9).Select(static pixel => pixel.Contrast).Order().ToList();
            return cores[cores.Count / 10];
        }
    }
}
