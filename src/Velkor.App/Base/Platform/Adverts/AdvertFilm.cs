using System.Numerics;
using Material.Icons;
using Velkor.Collectibles;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Adverts;

/// <summary>
/// A short film of the app's own: cards that one could own fly onto a table in a dark room. Whoever allows it sees cards of teams that they collect.
/// It can be left at any time, and then brings nothing.
/// </summary>
public sealed class AdvertFilm : Popup
{
    const int Cards = 5;
    const float CardWidth = 400, CardHeight = CardWidth * CollectibleFactory.FaceHeight / CollectibleFactory.FaceWidth, Flies = 0.7f;

    readonly List<CollectibleController> shown = [];
    SceneObject table = null!;
    Label title = null!;
    Arc ring = null!;

    /// <summary>Set before the film is shown.</summary>
    public int Seconds { get; set; }

    public override string Label => I2Loc.Get("Adverts/FILM");

    // Enter must not leave it without the reward
    protected override Selectable? FirstChoice => null;

    public static void Build(SceneObject root)
    {
        root.Fill().Add<FocusTrap>();
        var film = root.Add<AdvertFilm>();
        root.AddRoom(lamp: Theme.Current.Accent.WithAlpha(0.25f));
        root.New("Shield").Fill().Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        film.title = root.AddTitle("", TypeSize.Headline, TextAlign.Centre);
        film.title.Owner.Top(160, 150, Space.Three, Space.Three);
        film.table = root.New("Table").At(Point.Centre, 0, 0, 0, -40);
        var place = root.New("Close").At(Point.TopRight, Space.Touch, Space.Touch, -Space.Two, -Space.Two);
        film.ring = place.New("Time").At(Point.Centre, 72, 72).Add(new Arc { Width = 6, Color = Theme.Current.Text });
        place.AddIcon(MaterialIconKind.Close, 36).Owner.At(Point.Centre, 36, 36);
        place.Pressable(() => film.End(PopupEnd.Cancelled)).Label = I2Loc.Get("Adverts/LEAVE");
    }

    protected override void OnStart()
    {
        base.OnStart();
        Run(CountDown);
        Run(Play);
    }

    protected override bool OnBack()
    {
        End(PopupEnd.Cancelled);
        return true;
    }

    async Task CountDown(CancellationToken token)
    {
        // by the clock: a slow machine shows fewer steps, not a longer film
        for (var end = Stage.Time.UnscaledNow + Seconds; end - Stage.Time.UnscaledNow is var left and > 0; await Wait.RealSeconds(0.1, token))
            ring.Sweep = (float)(360 * left / Seconds);
        End(PopupEnd.Confirmed);
    }

    async Task Play(CancellationToken token)
    {
        var cards = await FindCards(token);
        title.Text = cards.Count > 0 ? I2Loc.Get("Adverts/SEEN_THESE") : I2Loc.Get("Adverts/NEW_CARDS");
        var pause = Math.Max(0.1, (Seconds - 3.0) / Math.Max(1, cards.Count));
        var places = cards.Select(PlaceBeside).ToList();
        for (var i = 0; i < cards.Count; i++)
        {
            var (place, loading) = places[i];
            await Task.WhenAny(loading, Wait.RealSeconds(1, token).AsTask());
            token.ThrowIfCancellationRequested();
            var side = i - (cards.Count - 1) / 2f;
            place.TurnTo(new Vector3(0, 0, -7 * side), Flies, Easing.CubicOut);
            place.MoveTo(new Vector2(70 * side, -12 * side * side), Flies, Easing.CubicOut);
            Sounds.Play(Sound.Slide);
            if (i > 0) title.Text = cards[i].FullName;
            await Wait.RealSeconds(pause, token);
        }
        title.Text = I2Loc.Get("Adverts/IN_PACKS");
    }

    /// <summary>A card waits out of sight until its face is there.</summary>
    (SceneObject Place, Task Loading) PlaceBeside(CollectibleModel card, int index)
    {
        var beside = Transform.Width / 2 + CardWidth;
        var place = table.New($"Card {index}").At(Point.Centre, CardWidth, CardHeight, index % 2 == 0 ? -beside : beside, 500);
        place.Add(new Panel { Color = Color.Clear, Radius = 14, Shadow = 20 });
        if (CollectibleFactory.Existing.Create(card, CollectibleCreationData.Default, place) is not { LoadingTask: { } loading } made) return (place, Task.CompletedTask);
        shown.Add(made);
        return (place, loading);
    }

    protected override void OnDestroy()
    {
        foreach (var card in shown) CollectibleFactory.Instance?.Destroy(card);
        base.OnDestroy();
    }

    static async Task<List<CollectibleModel>> FindCards(CancellationToken token)
    {
        if (CollectibleManager.Instance is not { } manager || ProfileManager.Instance is not { Current: { } own }) return [];
        var request = new CollectibleFindRequest { Mode = CollectionMode.ALL_CARDS, ProfileId = own.Id, Page = 1 + (int)(AppRun.Current.NextRandom() * 8), PageCount = 10 * Cards };
        if (own.PrivacyPreferences is { PersonalizedAds: true } && (await manager.GetRecentlyCollectedAsync(token))?.FirstOrDefault() is { } newest)
        {
            request.FilterFields["affiliation_id"] = new[] { newest.Affiliation?.Id ?? "" };
            request.Page = 1;
        }
        return [.. (await manager.GetCollectiblesAsync(request, token) ?? []).OrderBy(static _ => AppRun.Current.NextRandom()).DistinctBy(static card => card.FullName).Take(Cards)];
    }
}
