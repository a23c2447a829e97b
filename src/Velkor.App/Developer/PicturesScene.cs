using Velkor.UI;

namespace Velkor.Developer;

/// <summary>A grid of hundreds of pictures from the server, to see how they arrive, scroll and go.</summary>
public static class PicturesScene
{
    const int Count = 500;
    const float SmallestCell = 320;

    public static void Build(SceneObject root)
    {
        // the local server draws a header for each name
        root.AddLongGrid<int>(SmallestCell, static width => width * 9 / 16, static cell => cell.AsPicture(category: PictureCategory.Story),
            static (cell, number) => cell.Get<ImageView>()!.Show(URLs.GetHeaderImageUrl($"sample-{number}")),
            static cell => cell.Get<ImageView>()!.Clear()).Show(Enumerable.Range(1, Count));
    }
}
