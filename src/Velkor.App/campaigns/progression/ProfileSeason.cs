using Velkor.Profile;
using Velkor.UI;

namespace Velkor.Seasons;

/// <summary>How far somebody is in the running season, on their page. One's own leads there.</summary>
sealed class ProfileSeason : Component
{
    const float Height = 136, PassSize = 150;

    public required ProfilePage Page { get; init; }
    public required SceneObject Tile { get; init; }
    Label title = null!;
    ProgressBar bar = null!;
    Thing pass = null!;
    Routine? asking;

    public static void Build(SceneObject panel, ProfilePage page)
    {
        var tile = panel.AddTile("Season", Color.Parse("#5A35C9")).Asks(height: Height);
        var made = panel.Add(new ProfileSeason { Page = page, Tile = tile });
        made.pass = tile.AddThing(URLs.GetPropImageUrl("pass"), PassSize, PassSize, Point.Right, -14, 14, turn: 6, above: 8);
        made.title = tile.AddText("", weight: Kit.Bold).OneLine();
        made.title.Owner.Top(44, 20, 28, PassSize + Space.Two);
        made.bar = tile.AddExperience();
        made.bar.Owner.Bottom(Space.One, 32, 28, PassSize + Space.Two);
        if (page.IsOwn)
        {
            tile.Pressable(static () =>
            {
                Navigator.Open(LayoutDefinitions.GetProgressionScreen());
                AnalyticsManager.Instance?.TrackEvent("progressions.navigate_from_profile_detail");
            }).Label = I2Loc.Get("NavMenu/SEASON");
            tile.Get<FocusRing>()!.Corner = Kit.TileCorner;
        }
        tile.SetActive(false);
        page.Watch(_ => made.Ask());
    }

    void Ask() => Restart(ref asking, async token =>
    {
        var found = await ProgressionService.Instance.GetOf(Page.Person.Id, token);
        if (token.IsCancellationRequested || found.Data is not { } season) return;
        Tile.SetActive(true);
        title.Text = $"{season.ProgressionTitle} · {I2Loc.Get("Progressions/LEVEL", $"{season.DisplayLevel}")}";
        bar.Done = season.Share;
        pass.Grey = season.BonusPurchased ? 0 : 1;
    });
}
