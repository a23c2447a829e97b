using Velkor.UI;

namespace Velkor.Stores;

/// <summary>Boards on which things stand side by side, as many as there is room for, each with its label below.</summary>
sealed class Shelves : Component, ISizeWatcher
{
    const float Board = 28, Gap = Space.OneAndHalf;

    readonly List<SceneObject> places = [], boards = [];
    SceneObject behind = null!;
    float width, widest, stands, reach = Space.Table;
    int mostBoards;

    /// <param name="width">Of what stands on them, and of its label.</param>
    /// <param name="stands">How high it is.</param>
    /// <param name="mostBoards">What finds no room on them is not seen.</param>
    /// <param name="widest">How far labels may grow where there is more room.</param>
    public static Shelves Make(SceneObject page, float width, float stands, int mostBoards = int.MaxValue, float widest = 0)
    {
        var item = page.New("Shelves").Asks(width: 0);
        // apart from the places: a page that is filled anew finds the selected one again by where it comes among them
        var behind = item.New("Boards").Fill();
        return item.Add(new Shelves { behind = behind, width = width, widest = Math.Max(width, widest), stands = stands, mostBoards = mostBoards });
    }

    float Height => stands + Board + ProductPlace.LabelHeight;

    public SceneObject AddPlace(string name)
    {
        places.Add(Owner.New(name));
        // never too short at first: a page that is filled anew would lose the person's place
        if (Transform.Width <= 0) Owner.Asks(height: Math.Min(mostBoards, places.Count) * (Height + Gap));
        return places[^1];
    }

    /// <summary>How far the boards go on to the left. To the right they end at the wall.</summary>
    public void Reach(float left)
    {
        reach = left;
        OnSizeChanged();
    }

    protected override void OnStart() => OnSizeChanged();

    public void OnSizeChanged()
    {
        if (Transform.Width <= 0) return;
        var columns = Math.Max(1, (int)((Transform.Width + Space.One) / (width + Space.One)));
        var place = Math.Clamp((Transform.Width + Space.One) / columns - Space.One, width, widest);
        var between = columns == 1 ? 0 : Math.Min(Space.Six, (Transform.Width - columns * place) / (columns - 1));
        var rows = Math.Min(mostBoards, (places.Count + columns - 1) / columns);
        Owner.Asks(height: Math.Max(0, rows * (Height + Gap) - Gap));
        while (boards.Count < rows) boards.Add(AddBoard());
        for (var i = 0; i < boards.Count; i++)
        {
            boards[i].SetActive(i < rows);
            boards[i].Top(Board, i * (Height + Gap) + stands, -reach, -Space.Table);
        }
        for (var i = 0; i < places.Count; i++)
        {
            places[i].SetActive(i / columns < rows);
            places[i].At(Point.TopLeft, place, Height, i % columns * (place + between), -(i / columns) * (Height + Gap));
        }
    }

    SceneObject AddBoard()
    {
        var board = behind.AddPanel("Board", Color.Parse("#7A4A38"), 0, 10);
        board.Get<Panel>()!.LowerColor = Color.Parse("#3C2320");
        return board;
    }
}
