using Material.Icons;

namespace Velkor.UI;

/// <summary>
/// Places cards on a field as the players stand there, as large as all of them can be. Where not all positions are known they stand in as many rows as
/// makes them largest, at most five abreast.
/// </summary>
public sealed class LineupPlaces : LayoutGroup
{
    /// <summary>How much room is left below each card, for a sign that hangs there.</summary>
    public const float SignHeight = 40;

    const float Largest = 220, Across = 1.45f, Gap = 12;
    const int Abreast = 5;
    static readonly string[] diamond = ["LF CF OF RF", "3B SS 2B 1B", "P SP RP C DH"];

    int[][] rows = [];
    int loose;

    /// <param name="positions">The short name of each card's position, in the order of the cards; empty where any will do.</param>
    internal void Plan(IReadOnlyList<string> positions)
    {
        var places = positions.Select(static (position, card) => (Card: card, Row: Array.FindIndex(diamond, row => row.Split(' ').Contains(position)), Position: position)).ToList();
        if (places.TrueForAll(static place => place.Row >= 0))
            rows = [.. places.GroupBy(static place => place.Row).OrderBy(static row => row.Key)
                .Select(static row => row.OrderBy(place => diamond[row.Key].IndexOf(place.Position, StringComparison.Ordinal)).Select(static place => place.Card).ToArray())];
        if (rows.Length > 0 && rows.All(static row => row.Length <= Abreast)) return;
        loose = positions.Count;
        rows = RowsOf((loose + Abreast - 1) / Abreast);
    }

    int[][] RowsOf(int count) => [.. Enumerable.Range(0, loose).GroupBy(index => index * count / loose).Select(static row => row.ToArray())];

    public override LayoutSize Measure(Axis axis) => new(0, 0, 1);

    public override void Arrange(Axis axis)
    {
        if (rows.Length == 0) return;
        if (loose > 0) rows = Enumerable.Range(1, loose).Select(RowsOf).Where(static rows => rows.All(static row => row.Length <= Abreast)).MaxBy(FindCardWidth)!;
        var width = FindCardWidth(rows);
        var height = width * CardPlace.Shape;
        var room = Transform.Length(axis) - Padding.Sum(axis);
        for (var row = 0; row < rows.Length; row++)
        {
            var count = rows[row].Length;
            for (var i = 0; i < count; i++)
            {
                var card = Owner.Children[rows[row][i]].Transform;
                if (axis == Axis.Horizontal)
                {
                    var step = count < 2 ? 0 : Math.Min(width * Across, (room - width) / (count - 1));
                    card.SetInset(axis, Padding.Left + room / 2 + (i - (count - 1) / 2f) * step - width / 2, width);
                }
                else card.SetInset(axis, Padding.Top + (room / rows.Length - height - SignHeight) / 2 + row * room / rows.Length, height);
            }
        }
    }

    float FindCardWidth(int[][] rows)
    {
        var most = rows.Max(static row => row.Length);
        var across = (Transform.Width - Padding.Sum(Axis.Horizontal) - (most - 1) * Gap) / most;
        var down = (Transform.Height - Padding.Sum(Axis.Vertical)) / rows.Length - SignHeight - Gap;
        return Math.Clamp(Math.Min(across, down / CardPlace.Shape), 1, Largest);
    }
}

public static partial class Kit
{
    /// <summary>On a field: places what is made in it, one for each position, as the players stand there.</summary>
    /// <param name="positions">Their short names, such as "1B"; empty ones where any player will do.</param>
    public static SceneObject AddLineup(this SceneObject parent, IReadOnlyList<string> positions)
    {
        var item = parent.New("Lineup").Fill();
        item.Add(new LineupPlaces { Padding = new Margins(Space.One) }).Plan(positions);
        return item;
    }

    /// <summary>Hangs a number on the lower edge of a card, below the name on it.</summary>
    public static NumberPlates HangBelow(this NumberPlates plates)
    {
        var size = plates.Transform.Size;
        plates.Owner.At(Point.Bottom, size.X, size.Y, 0, Space.Half - size.Y);
        return plates;
    }

    /// <summary>Hangs on a card by how much it multiplies its points, with the heat of its player.</summary>
    public static SceneObject AddBoost(this SceneObject card, string boost, Color heat)
    {
        var tag = card.AddPanel("Boost", Theme.Current.Background, LineupPlaces.SignHeight / 2, 4).At(Point.Bottom, 0, LineupPlaces.SignHeight, 0, Space.Half - LineupPlaces.SignHeight).Fits(height: false);
        tag.Stacked(Axis.Horizontal, 4, new Margins(Space.Half, 0, Space.One, 0)).Align = Point.Centre;
        tag.AddIcon(MaterialIconKind.Fire, 28, heat);
        tag.AddText(boost, TypeSize.Small, Theme.Current.Text, weight: Bold).OneLine();
        return tag;
    }
}
