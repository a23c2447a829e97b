using SkiaSharp;
using Velkor.Backend.Pictures;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Soak;

/// <summary>
/// Draws cards of the latest sets side by side on one sheet, to look at after a change of the pictures: what repeats itself, or falls out of
/// the row, shows only there.
/// </summary>
internal static class SheetRun
{
    const int Columns = 12;
    const int Rows = 5;
    const int Sets = 10;
    const int CardWidth = 368;
    const int CardHeight = 512;
    const int Gap = 12;

    public static int Run(string file, string edition)
    {
        var folder = Directory.CreateTempSubdirectory("velkor-sheet-").FullName;
        var store = new PictureStore(WorldCatalogue.Of(edition), folder);
        var cards = Cards(WorldCatalogue.Of(edition)).ToArray();
        var pictures = new PictureFile[cards.Length];
        Parallel.For(0, cards.Length, index => store.TryGet($"images/players/{cards[index].Image}_head.jpg", out pictures[index]));
        Directory.Delete(folder, recursive: true);

        using var surface = SKSurface.Create(new SKImageInfo(Gap + (Columns * (CardWidth + Gap)), Gap + (Rows * (CardHeight + Gap))));
        surface.Canvas.Clear(new SKColor(0xFF2A2B30));
        for (var index = 0; index < pictures.Length; index++)
        {
            using var picture = SKImage.FromEncodedData(pictures[index].Bytes.Span);
            surface.Canvas.DrawImage(picture, Gap + (index % Columns * (CardWidth + Gap)), Gap + (index / Columns * (CardHeight + Gap)), new SKSamplingOptions(SKFilterMode.Linear));
        }
        using var sheet = surface.Snapshot();
        using var data = sheet.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(file, data.ToArray());
        return 0;
    }

    // One card of each set after the other, each from the next printing.
    static IEnumerable<Card> Cards(World world)
    {
        var sets = world.Sets.TakeLast(Sets).ToArray();
        for (var index = 0; index < Columns * Rows; index++)
        {
            var variants = sets[index % sets.Length].Variants.ToArray();
            var round = index / sets.Length;
            var cards = variants[round % variants.Length].Cards;
            yield return cards[round * 7 % cards.Count];
        }
    }
}
