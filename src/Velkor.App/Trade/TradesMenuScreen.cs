using Velkor.Engine.Text;
using Velkor.Home;
using Velkor.Profile;
using Velkor.UI;

namespace Velkor.Trade;

/// <summary>A new trade begins with a card that one wants, or with somebody; open, or with many copies of one card.</summary>
sealed class TradesMenuScreen : Component
{
    const float TileHeight = 330;

    bool isBulk;

    public static void Build(SceneObject screen)
    {
        var made = screen.Add<TradesMenuScreen>();
        var head = screen.New("Head").Top(Space.Six).AddPage().AddRow(Space.Half).Fill();
        WayBack.Make(head);
        head.AddHeadline("").OneLine().Localized("Trades/NEW_TRADE").Owner.Asks(0, flexibleWidth: 1);
        var page = screen.New("Room").Fill(0, Space.Six).AddScrollingPage(72);
        page.New("Gap").Asks(height: 1);
        made.AddCards(AddTile(page, "Trades/WANT_CARD", "Trades/SEE_WHO_HAS", TradeManager.Blue, () => made.Go(TradeMode.Blind)));
        made.AddPeople(AddTile(page, "Trades/WANT_PARTNER", "Trades/LOOK_THROUGH", Color.Parse("#5A35C9"), () => made.Go(TradeMode.Open)));
        if (TradeManager.BulkTrading != FeatureState.Off) made.AddKinds(page);
    }

    static SceneObject AddTile(SceneObject page, string term, string text, Color color, Action open)
    {
        var tile = page.AddTile(term, color).Asks(height: TileHeight);
        tile.AddRays(Color.White.WithAlpha(0.1f), Point.Right, -220);
        var things = tile.New("Things").Fill();
        var words = tile.AddColumn(Space.One, name: "Words").Fill(32, 40, 400, 32);
        var title = words.AddHeadline("", 54).Localized(term);
        (title.MaxLines, title.SmallestFontSize) = (2, TypeSize.Title);
        words.AddText("").Localized(text);
        tile.Pressable(open).Label = I2Loc.Get(term);
        tile.Get<FocusRing>()!.Corner = 24;
        return things;
    }

    void AddCards(SceneObject tile) => Run(async token =>
    {
        var latest = await Patience.Ask(() => Collectibles.CollectibleManager.Existing.FetchRecentlyCollected(token), token);
        (float Width, float X, float Y, float Turn)[] places = [(180, -196, 26, -9), (180, -16, 20, 9), (210, -96, 44, 0)];
        foreach (var (card, place) in latest.DistinctBy(static card => card.Id).Take(3).Zip(places))
        {
            var face = tile.AddCardPlace(place.Width);
            face.Owner.Laid(Point.Right, place.Width, place.Width * CardPlace.Shape, place.X, place.Y, place.Turn);
            face.Show(card);
        }
    });

    void AddPeople(SceneObject tile) => Run(async token =>
    {
        var found = await Patience.Ask(static () => ProfileManager.Existing.SearchProfilesWithCount(new ProfileSearchRequest("") { PageCount = 12 }), token);
        (float Size, float X, float Y)[] places = [(164, -204, 74), (164, -30, 96), (190, -104, -46)];
        foreach (var (person, place) in found.Profiles.Select(static person => new ProfileViewModel(person)).DistinctBy(static person => person.AvatarId).Zip(places))
        {
            var face = tile.AddFace(place.Size);
            face.Owner.At(Point.Right, place.Size, place.Size, place.X, place.Y);
            face.Show(person);
        }
    });

    void AddKinds(SceneObject page)
    {
        var kinds = page.AddColumn(Space.One, name: "Kinds");
        var row = kinds.AddRow(Space.One);
        row.Get<StackGroup>()!.Align = Point.Centre;
        Pill open = Pill.Make(row, I2Loc.Get("Trades/OPEN_TRADE"), true), bulk = Pill.Make(row, I2Loc.Get("Trades/BULK_TRADE"), false);
        bulk.Interactable = TradeManager.BulkTrading == FeatureState.On;
        open.Group = bulk.Group = row.Add<ToggleGroup>();
        var words = kinds.AddText("", align: TextAlign.Centre).Localized("Trades/OPEN_TRADE_TEXT");
        bulk.Changed.Add(isOn =>
        {
            isBulk = isOn;
            words.Localized(isBulk ? "Trades/BULK_TRADE_TEXT" : "Trades/OPEN_TRADE_TEXT");
        });
    }

    void Go(TradeMode mode) => Navigator.Open(LayoutDefinitions.GetTradeScreen(new NewTradeData(mode, IsBulk: isBulk)));
}
