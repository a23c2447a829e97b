using Velkor.CollectibleDetail;
using Velkor.Collectibles;
using Velkor.Collection;
using Velkor.DisplayableItems;
using Velkor.Engine.Text;
using Velkor.Home;
using Velkor.UI;

namespace Velkor.Profile;

/// <summary>The cards that somebody loves stand on their shelf, the best one in the middle, before a wall in the colour of their face's club.</summary>
sealed class Showcase : Component
{
    const int Most = 5;
    const float Height = 550, Board = 46;

    /// <summary>Where they stand, from the back to the front: the place, how far from the middle, how wide, how much they lean.</summary>
    static readonly (int Card, float X, float Width, float Turn)[] places = [(3, -284, 158, -4), (4, 284, 158, 4), (1, -168, 194, -2), (2, 168, 194, 2), (0, 0, 246, 0)];
    static readonly Color wood = Color.Parse("#9A6238"), woodBelow = Color.Parse("#4F2C1B"), edge = Color.Parse("#C98B55"), plainWall = Color.Parse("#5B3560");

    readonly SceneObject?[] stands = new SceneObject?[Most];
    ProfilePage page = null!;
    Wall wall = null!;
    SceneObject shelf = null!;
    Label words = null!;
    Routine? looking;
    List<CollectibleModel> cards = [];

    public static void Build(SceneObject panel, ProfilePage page)
    {
        var place = panel.New("Showcase").Asks(height: Height);
        var made = place.Add<Showcase>();
        made.page = page;
        made.wall = place.AddWall(plainWall, Below(plainWall), Kit.LampLight.WithAlpha(0.5f));
        made.shelf = place.New("Cards").Fill();
        made.words = place.AddText("", align: TextAlign.Centre, weight: Kit.Bold).Localized("ProfileMenu/FAVORITES_EMPTY");
        made.words.Owner.At(Point.Bottom, places[^1].Width - Space.Two, 160, 0, Board + 90);
        made.words.Owner.SetActive(false);
        var board = place.AddPanel("Board", wood, 4, 16).Bottom(34, 14, -Space.Half, -Space.Half);
        board.Get<Panel>()!.LowerColor = woodBelow;
        place.AddPanel("Edge", edge, 2).Bottom(4, Board);
        page.Watch(person =>
        {
            made.Paint();
            made.Look(person);
        });
    }

    static Color Below(Color color) => Color.Lerp(color, Color.Black, 0.72f);

    void Paint()
    {
        var club = CollectibleManager.Instance?.GetAffiliation(page.Model.Data.CustomizationData?.AffiliationId);
        // bright colours of clubs would outshine the cards
        var color = club is null ? plainWall : Color.Lerp(club.Color, Color.Black, 0.3f);
        (wall.Color, wall.Lower) = (color, Below(color));
    }

    void Look(ProfileViewModel person) => Restart(ref looking, async token =>
    {
        if (CollectibleManager.Instance is not { } manager) return;
        var request = new CollectibleFindRequest { PageCount = 75, ProfileId = person.Id, Mode = CollectionMode.FAVORITES };
        // what stands there stays while there is no answer
        var favourites = (await Patience.Ask(() => manager.GetCollectiblesWithCount(request, token), token)).Things;
        // those that have been seen stay, others come by chance
        var stay = cards.Where(favourites.Contains).ToList();
        var chosen = stay.Concat(favourites.Except(stay).OrderBy(static _ => AppRun.Current.NextRandom())).Take(Most)
            .OrderByDescending(static card => card.Parallel?.SortKey ?? 0).ToList();
        words.Owner.SetActive(chosen.Count == 0 && !page.IsOwn);
        if (shelf.Children.Count == 0 || !chosen.SequenceEqual(cards)) Place(chosen);
    });

    void Place(List<CollectibleModel> chosen)
    {
        cards = chosen;
        shelf.Clear();
        if (cards.Count == 0 && page.IsOwn)
        {
            var width = places[^1].Width;
            shelf.AddOpenPlace(null, I2Loc.Get("ProfileMenu/FAVORITES_HERE"), Choose)
                .Owner.At(Point.Bottom, width, width * CardPlace.Shape, 0, Board);
        }
        foreach (var (index, x, width, turn) in places)
        {
            stands[index] = null;
            // where nothing stands yet one sees what belongs there
            if (cards.Count == 0 && !page.IsOwn)
                shelf.AddPanel("Gap", Color.Black.WithAlpha(0.22f), Space.SmallCorner).Laid(Point.Bottom, width, width * CardPlace.Shape, x, Board, turn).Get<Panel>()!.Line(Color.White.WithAlpha(0.35f), 2);
            if (index >= cards.Count) continue;
            var card = shelf.AddCardPlace(width);
            card.Owner.Laid(Point.Bottom, width, width * CardPlace.Shape, x, Board, turn);
            card.Lift = 2;
            card.Show(cards[index], 1);
            var button = card.Owner.Pressable(() => Open(index));
            button.Label = cards[index].FullName;
            stands[index] = card.Owner;
        }
    }

    /// <summary>The first ones are chosen here; later the heart on a card does it.</summary>
    void Choose() => Navigator.Open(LayoutDefinitions.GetCollectiblesSelectionScreen("ProfileMenu/CHOOSE_FAVORITES", new()
    {
        InitializationData = new CollectionInitializationData(ScreenTypes.MY_COLLECTION, ProfileManager.Existing.ProfileId)
        {
            CreationData = new CollectibleCreationData
            {
                AllowRotation = true, SelectionMode = SelectionMode.Single, SelectionOverrideLimit = 1, LayerTypes = [LayerType.Type, LayerType.Selection],
            },
        },
        MaxInstanceCount = 1, SelectCount = Most, MinimumSelectCount = 1,
        OnComplete = (chosen, _, _) =>
        {
            if (chosen is { Count: > 0 }) Run(_ => Keep(chosen.Keys));
        },
    }));

    async Task Keep(IEnumerable<CollectibleModel> chosen)
    {
        var marks = new CollectiblePreferenceRequestData { CollectibleIdsAndStatus = chosen.ToDictionary(static card => card.Id, static _ => true) };
        var result = await Busy.While(() => CollectibleManager.Existing.SetFavoritePreferences(marks));
        if (!result.IsAnswered) PopupManager.Instance?.DisplayServerErrorPopup();
        Look(page.Person);
    }

    void Open(int index)
    {
        new CollectibleDetailInitializationData { CollectibleList = cards, StartIndex = index, OwnerProfileId = page.Person.Id, PlaceOf = at => stands.ElementAtOrDefault(at) }
            .Open(page.IsOwn ? null : page.Person);
        AnalyticsManager.Instance?.Track("profile.favorites", "favorited_viewed_card_id", cards[index].Id);
    }
}
