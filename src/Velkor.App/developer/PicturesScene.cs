using Velkor.UI;

namespace Velkor.Developer;

/// <summary>A grid of as many pictures as there are addresses, to see how they arrive, scroll and go.</summary>
public static class PicturesScene
{
    const float SmallestCell = 160, CardHeight = 512f / 368;

    public static VirtualGrid Build(SceneObject root, IReadOnlyList<string> urls)
    {
        root.Stage.Background = Theme.Current.Background;
        var area = root.New("Pictures").Fill();
        ScrollView.Make(area, Axis.Vertical);
        var grid = area.Add(new VirtualGrid
        {
            SmallestCellWidth = SmallestCell,
            HeightFor = width => width * CardHeight,
            Spacing = Space.Half,
            Padding = new Margins(Space.One),
            BuildCell = cell => cell.AsPicture(category: PictureCategory.Card),
            Fill = (cell, index) => cell.Get<ImageView>()!.Show(urls[index]),
            Emptied = (cell, _) => cell.Get<ImageView>()!.Clear(),
        });
        grid.Count = urls.Count;
        return grid;
    }
}
