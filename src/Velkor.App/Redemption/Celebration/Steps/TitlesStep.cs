using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>New titles for the profile, one after the other. A list that is longer than the room follows, and can be scrolled in the end.</summary>
sealed class TitlesStep : CelebrationStep
{
    const float RowHeight = 104, ScrollsIn = 0.5f, AppearsIn = 0.3f;
    const int MostVisible = 5;

    readonly List<SceneObject> rows = [];
    ScrollView scroll = null!;

    public required IReadOnlyList<string> Titles { get; init; }

    /// <summary>Shows the only one on the profile.</summary>
    public Func<Task<bool>>? PutOn { get; init; }

    public override Task<bool> Prepare(CancellationToken token)
    {
        Owner.AddTitle(I2Loc.GetPlural("Rewards/TITLES", Titles.Count), TypeSize.Display, TextAlign.Centre).Owner.Top(180, 130, Space.Two, Space.Two);
        var area = Owner.New("Titles").At(Point.Centre, 686, RowHeight * Math.Min(Titles.Count, MostVisible));
        scroll = area.Scrolls();
        scroll.Vertical = false;
        scroll.Content!.Transform.SetHeight(RowHeight * Titles.Count);
        foreach (var title in Titles)
        {
            var row = scroll.Content!.AddFoilBand().Top(RowHeight - Space.One, rows.Count * RowHeight, Space.Two, Space.Two);
            row.AddTitle(title, TypeSize.Title, TextAlign.Centre).OneLine().Owner.Fill(Space.Three, 0, Space.Three);
            row.SetActive(false);
            rows.Add(row);
        }
        return Task.FromResult(Titles.Count > 0);
    }

    public override async Task Play(CancellationToken token)
    {
        Room.Shine(Color.Parse("#FFD066").WithAlpha(0.5f));
        var isHurried = false;
        for (var i = 0; i < rows.Count; i++)
        {
            if (!isHurried && i >= MostVisible) isHurried = await ScrollTo(i, token);
            rows[i].SetActive(true);
            if (isHurried) continue;
            Sounds.Play(Sound.Slot, i);
            rows[i].GrowFrom(0.7f, AppearsIn);
            isHurried = await Pause(AppearsIn, token);
        }
        scroll.VerticalPosition = 0;
        scroll.Vertical = rows.Count > MostVisible;
        AddEnd(Owner);
        AddPutOn(Owner, PutOn);
        await Press(token);
    }

    async Task<bool> ScrollTo(int row, CancellationToken token)
    {
        var place = scroll.Content!.Transform.AnchoredPosition with { Y = RowHeight * (row - MostVisible + 1) };
        scroll.Content!.MoveTo(place, ScrollsIn, Easing.QuadraticOut);
        return await Pause(ScrollsIn, token);
    }
}
