using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>Everything that is turned until the right thing is in the middle.</summary>
public static class CarouselsScene
{
    const int Years = 9;
    const float Line = 40;
    static readonly string[] colors = ["#C8F04B", "#FFC23D", "#FF6E6A", "#4CD38A", "#6EA8FF", "#C58CFF"];
    static readonly string[] titles = ["Newcomer", "Collector", "Night owl", "Trader", "Archivist", "Champion of Quillon Bay", "Legend"];

    public static void Build(SceneObject root)
    {
        var column = root.AddPage().AddColumn(Space.OneAndHalf, new Margins(0, Space.Two)).Fill();
        var dots = NotchedScrollbar.Make(column);
        var carousel = column.AddCarousel(BuildCard, ShowCard, cellWidth: static window => Math.Min(window.X * 0.62f, window.Y * 0.72f), spacing: Space.OneAndHalf, bar: dots,
            placed: static (card, from) => card.Transform.Scale = new(1 - 0.12f * Math.Min(1, MathF.Abs(from))));
        dots.Owner.MoveToFront();
        carousel.Init(6, isRing: true);

        var binder = column.AddColumn(0, name: "Binder").Asks(0, 0, 1, 1);
        var dividers = PreviewScrollbar.Make(binder);
        dividers.Init([.. Enumerable.Range(0, Years).Select(static year => new PreviewScrollbar.NodeData($"{2026 - year}", $"{26 - year}", colors[year % colors.Length]))], 0);
        var pages = binder.AddCarousel(BuildPage, static (page, index) => page.GetBelow<Label>()!.Text = $"The page of {2026 - index}", bar: dividers);
        pages.Init(Years);

        var chosen = column.AddQuietText("", align: TextAlign.Centre);
        var wheel = column.AddWheelPicker(static index => titles[index], static index => index != 3);
        wheel.CellSelected.Add(index => chosen.Text = titles[index]);
        wheel.Init(titles.Length, 2);
        AddFramed(column);
    }

    /// <summary>The frame is as high as what is in the middle, and on the way between two as high as is left of one and has come of the other.</summary>
    static void AddFramed(SceneObject column)
    {
        var place = column.New("Framed").Asks(height: 4 * Line);
        var frame = place.AddPanel("Frame").At(Point.Centre, 300, 0);
        var height = place.Add(new RectTransformEnhanceable { Rect = frame.Transform });
        height.AddInput(RectProperty.Height, 0, 0);
        SnapScrollView lists = null!;
        lists = place.AddCarousel(static cell => cell.AddText("", align: TextAlign.Centre).Owner.Fill(),
            static (cell, index) => cell.GetBelow<Label>()!.Text = string.Join('\n', titles.Take(index + 1)), placed: (_, _) => Follow());
        lists.Init(3);

        void Follow()
        {
            var first = (int)MathF.Floor(lists.Position);
            height.SetMinValues((first + 2) * Line);
            height.SetMaxValues((first + 3) * Line);
            height.SetLevel(lists.Position - first);
        }
    }

    static void BuildCard(SceneObject cell)
    {
        cell.AddPanel("Card").Fill();
        cell.AddTitle("", TypeSize.Display, TextAlign.Centre).Owner.Fill();
    }

    static void ShowCard(SceneObject cell, int index)
    {
        var ground = cell.GetBelow<Panel>()!;
        (ground.Color, ground.LowerColor) = (Color.Parse(colors[index]), Theme.Current.Background);
        cell.GetBelow<Label>()!.Text = $"{index + 1}";
    }

    static void BuildPage(SceneObject page)
    {
        var paper = page.AddPanel("Paper", Theme.Paper.Background).Themed(Theme.Paper).Fill();
        paper.AddTitle("", align: TextAlign.Centre).Owner.Fill();
    }
}
