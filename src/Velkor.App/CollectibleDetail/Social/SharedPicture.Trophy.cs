using Velkor.Engine.Text;
using Velkor.Trophies;
using Velkor.UI;

namespace Velkor.Social;

sealed partial class SharedPicture
{
    const float CupSize = 800, ShelfAt = 300;

    /// <summary>A trophy on its shelf, with its name. Ends when all of it can be seen.</summary>
    public async Task Show(TrophyModel trophy, string? ownerName, CancellationToken token)
    {
        Owner.New("Velvet").Fill().Add(new Panel { Color = Cabinet.Velvet, LowerColor = Cabinet.DarkVelvet });
        Owner.New("Lamp").At(Point.Top, Size.X, Size.Y - ShelfAt).Add<ShelfLamp>();
        Cabinet.AddShelf(Owner).Bottom(ShelfAt);
        var cup = Owner.New("Cup").At(Point.Bottom, CupSize, CupSize, 0, ShelfAt - 66);
        cup.Add(new Image { Mode = ImageMode.Fit, Shadow = 30 });
        var name = Owner.AddPaper(PaperCut.Plain, 8).At(Point.Bottom, 620, 84, 0, ShelfAt - 110).AddText("", 44, align: TextAlign.Centre, weight: Kit.Bold).OneLine();
        (name.Text, name.SmallestFontSize) = (trophy.Name ?? "", TypeSize.Body);
        name.Owner.Fill(Space.Two, 0, Space.Two);
        if (!string.IsNullOrEmpty(ownerName)) AddCaption(ownerName);
        var fetch = cup.Add<TextureFetchAsync>();
        fetch.Init(URLs.GetFullSizeTrophyImageUrl(trophy.Image));
        // what went wrong is in the log, and the name says what it is all the same
        await fetch.FetchAsync().WaitAsync(token);
    }
}
