using Material.Icons;
using SkiaSharp;
using Velkor.Engine.Text;

namespace Velkor.UI;

/// <summary>Where a card can be laid: an outline on cloth and paper, chalk on a field.</summary>
public sealed class OpenPlace : Graphic, ISizeWatcher
{
    /// <summary>Below the plus there is room for two lines.</summary>
    const float RoomForWords = 136;

    bool isChosen;
    Label? title, words;

    internal bool IsChalk { get; init; }

    /// <summary>Whether a card is being looked for just now.</summary>
    public bool IsChosen
    {
        get => isChosen;
        set
        {
            Set(ref isChosen, value);
            title?.Color = value ? Theme.Current.Accent : Theme.Of(Owner).Text;
            Owner.Get<Button>()?.Value = value ? "selected" : "";
        }
    }

    internal static OpenPlace Make(SceneObject item, string? name, string remark, Action choose)
    {
        var made = item.Add(new OpenPlace { IsChalk = item.Parent!.Get<LineupPlaces>() is not null });
        // as large as the card that will lie there, whatever that is
        var middle = item.AddColumn(0, new Margins(12, 4), "Words").Fill();
        middle.Get<StackGroup>()!.Align = Point.Centre;
        if (name is null) middle.New("Sign").Asks(height: 64).AddIcon(MaterialIconKind.Plus, 64).Owner.At(Point.Centre, 64, 64);
        else
        {
            made.title = middle.AddHeadline(name, 60, align: TextAlign.Centre).OneLine();
            made.title.SmallestFontSize = TypeSize.Small;
        }
        if (remark != "")
        {
            var words = made.words = middle.AddText(remark, TypeSize.Small, align: TextAlign.Centre, weight: Kit.Bold);
            (words.MaxLines, words.SmallestFontSize, words.Overflow) = (2, 18, TextOverflow.Ellipsis);
        }
        item.Pressable(choose).Colors = null;
        item.Get<FocusRing>()!.Corner = Space.SmallCorner;
        return made;
    }

    public void OnSizeChanged()
    {
        if (title is null) words?.Owner.SetActive(Transform.Height >= RoomForWords);
    }

    protected override void Draw(DrawPen pen)
    {
        var theme = Theme.Of(Owner);
        var isPaper = theme.Rim.A > 0;
        var (box, corner) = (SKRect.Inflate(pen.Box, -3, -3), pen.Box.Width * 0.06f);
        pen.Canvas.DrawRoundRect(box, corner, corner, pen.Fill(Color.Black.WithAlpha(isPaper ? 0.03f : isChosen ? 0.5f : IsChalk ? 0.3f : 0.22f)));
        if (isChosen)
        {
            if (isPaper) pen.Canvas.DrawRoundRect(box, corner, corner, pen.Stroke(theme.Text, 9));
            pen.Canvas.DrawRoundRect(box, corner, corner, pen.Stroke(Theme.Current.Accent, isPaper ? 5 : 7));
        }
        else if (!IsChalk) pen.Canvas.DrawRoundRect(box, corner, corner, pen.Stroke(isPaper ? theme.Line : Color.White.WithAlpha(0.6f), 3));
        else
        {
            using var strokes = SKPathEffect.CreateDash([22, 9], 4);
            var chalk = pen.Stroke(Color.White.WithAlpha(0.85f), 5);
            (chalk.PathEffect, chalk.StrokeCap) = (strokes, SKStrokeCap.Round);
            pen.Canvas.DrawRoundRect(box, corner, corner, chalk);
            chalk.PathEffect = null;
        }
    }
}

public static partial class Kit
{
    /// <summary>A place where a card can be laid, to be pressed. Give it the size of one, or let a group do so.</summary>
    /// <param name="name">What belongs there, such as a position; a plus stands for anything.</param>
    public static OpenPlace AddOpenPlace(this SceneObject parent, string? name, string remark, Action choose) => OpenPlace.Make(parent.New(name ?? "Add"), name, remark, choose);
}
