namespace Velkor.UI;

public static partial class Kit
{
    /// <summary>
    /// A piece of paper, on which prices, times and counts stand. All below it has the theme of paper: words are ink by themselves. Place what is
    /// written on it with <see cref="Stacked"/>.
    /// </summary>
    /// <param name="above">How far it is above what it lies on; zero casts no shadow.</param>
    public static SceneObject AddPaper(this SceneObject parent, PaperCut cut = PaperCut.Plain, float above = 6) => parent.New("Paper").AsPaper(cut, above);

    /// <summary>Makes a piece of paper of an object on which nothing lies yet.</summary>
    public static SceneObject AsPaper(this SceneObject item, PaperCut cut = PaperCut.Plain, float above = 6)
    {
        item.Themed(Theme.Paper);
        var look = new Paper { Cut = cut, Color = Theme.Paper.Background };
        if (cut == PaperCut.Sheet)
        {
            // the sheet that draws it once cuts off what stands out, as its shadow would
            item.Add(new Panel { Color = Color.Clear, Radius = Space.Corner, Shadow = above });
            item.AddDrawnOnce().New("Leaf").Fill().Add(look);
        }
        else
        {
            look.Shadow = above;
            item.Add(look);
        }
        return item;
    }

    /// <summary>A piece of paper with one line on it, as wide as that needs.</summary>
    public static Label AddNote(this SceneObject parent, string text, PaperCut cut = PaperCut.Ticket, float size = TypeSize.Body)
    {
        var paper = parent.AddPaper(cut);
        paper.Stacked(Axis.Horizontal, Space.One, new Margins(Space.OneAndHalf, Space.One)).Align = Point.Centre;
        return paper.AddText(text, size, weight: Bold).OneLine();
    }

    /// <summary>In the row of a ticket: here it can be torn off.</summary>
    public static void AddFold(this SceneObject ticket) =>
        ticket.New("Fold").Asks(4, 0, flexibleHeight: 1).Add(new Fold { Color = Theme.Of(ticket).Text.WithAlpha(0.4f) });
}
