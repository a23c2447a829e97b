using Velkor.UI;

namespace Velkor.Developer;

/// <summary>A grid of hundreds of pictures from the server, to see how they arrive, scroll and go.</summary>
public static class PicturesScene
{
    const int Count = 500;
    const float SmallestCell = 320;

    public static void Build(SceneObject root)
    {
        var area = root.New("Pictures").Fill();
        area.Scrolls();
        area.Add(new VirtualGrid
        {
            SmallestCellWidth = SmallestCell,
            HeightFor = static width => width * 9 / 16,
            Spacing = Space.Half,
            Padding = new Margins(Space.One),
            BuildCell = static cell => cell.AsPicture(category: PictureCategory.Story),
            // the local server draws a header for each name
            Fill = static (cell, index) => cell.Get<ImageView>()!.Show(URLs.GetHeaderImageUrl($"sample-{index + 1}")),
            Emptied = static (cell, _) => cell.Get<ImageView>()!.Clear(),
        }).Count = Count;
    }
}
