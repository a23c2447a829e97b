using Material.Icons;
using Velkor.Collectibles;
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>What lies between people: offers, words, albums, and the field on which they play.</summary>
public static class TogetherScene
{
    static readonly string[] positions = ["LF", "CF", "RF", "3B", "SS", "2B", "1B", "P", "C"];

    public static void Build(SceneObject root)
    {
        root.AddWood();
        ContentArea.Page(root, static token => CardsScene.Fetch(0, token), Fill);
    }

    static void Fill(SceneObject page, List<CollectibleModel> cards)
    {
        AddPeople(page);
        AddOffer(page, cards);
        AddAlbums(page, cards);
        AddBoard(page);
        foreach (var kind in Enum.GetValues<FieldKind>()) AddField(page, cards, kind);
    }

    static ProfileViewModel Somebody(string name) => new(name, name) { Status = ProfileManager.STATUS_ONLINE };

    static void AddPeople(SceneObject page)
    {
        page.AddTitle("People");
        page.AddPerson(96, showsStatus: true).Show(Somebody("Ada"), "Online now");
        page.AddPerson().Show(Somebody("Grace of the long summer evenings"));
        var slip = page.AddSlip().Show(Somebody("Edith"), "I have her twice. Your pitcher would finish my page!", "4 min");
        var row = slip.Owner.AddRow(Space.Half, new Margins(-Space.One, 0));
        row.AddSign(MaterialIconKind.HeartOutline, "7", "Like it", () => { });
        row.AddSign(MaterialIconKind.CommentOutline, "3", "Answers", () => { });
    }

    static void AddOffer(SceneObject page, List<CollectibleModel> cards)
    {
        page.AddTitle("An offer");
        var cloth = page.AddCloth(Color.Parse("#2853AD"));
        cloth.Stacked(Axis.Vertical, Space.OneAndHalf, new Margins(Space.Two));
        cloth.AddHeadline("One gets");
        var got = cloth.AddHand(246, 153).AddCardPlace(0);
        got.Show(cards[0]);
        got.Owner.Parent!.AddOpenPlace(null, "Their cards", () => { });
        cloth.AddHeadline("One gives");
        var given = cloth.AddHand(190, 153);
        foreach (var card in cards.Skip(1).Take(5)) given.AddCardPlace(0).Show(card);
        page.AddButton("Agree", () =>
        {
            var swap = CardSwap.Play([(cards[0], got.Owner)], [.. cards.Skip(1).Take(5).Zip(given.Children)], "It's a deal!");
            swap.Foot.AddButton("Done", swap.Leave, ButtonLook.Main);
        }, ButtonLook.Main);
    }

    static void AddAlbums(SceneObject page, List<CollectibleModel> cards)
    {
        page.AddTitle("Albums");
        var shelf = page.AddRow(Space.Two);
        shelf.AddAlbum(200).Show("first", "Arms like wings", cards[2]);
        shelf.AddAlbum(200).Show("second", "", cards[3]);
        shelf.AddAlbum(200).Show("third", "Nobody yet", null);
    }

    static void AddBoard(SceneObject page)
    {
        page.AddTitle("How it stands");
        var board = page.AddScoreBoard(Space.Touch);
        board.Stacked(Axis.Vertical, 0, new Margins(Space.OneAndHalf, Space.Half));
        var points = 98.5;
        for (var place = 1; place <= 3; place++)
        {
            var row = board.AddRow(Space.One).Asks(height: Space.Touch);
            row.Get<StackGroup>()!.Align = Point.Left;
            row.AddPlates($"{place}", 46, place == 1 ? Color.Parse("#FFC94D") : null);
            row.AddPerson(60).Show(Somebody($"Collector {place}"));
            row.AddPlates($"{points - place}", 46);
        }
        var first = board.GetAllBelow<NumberPlates>()[1];
        page.AddButton("Score", () => first.Turn($"{points += 3}"));
    }

    static void AddField(SceneObject page, List<CollectibleModel> cards, FieldKind kind)
    {
        page.AddTitle($"{kind}");
        var field = page.New("Field").Asks(height: 860);
        field.AddPlayingField(kind);
        var lineup = field.AddLineup(kind == FieldKind.Diamond ? positions : ["", "", "", "", "", "", "", ""]);
        for (var i = 0; i < (kind == FieldKind.Diamond ? positions.Length : 8); i++)
        {
            if (i is 2 or 5)
            {
                lineup.AddOpenPlace(kind == FieldKind.Diamond ? positions[i] : null, "Choose", () => { }).IsChosen = i == 2;
                continue;
            }
            var card = lineup.AddCardPlace(0);
            card.Show(cards[i]);
            if (i % 2 == 0) card.Owner.AddPlates($"{i * 3.5}", LineupPlaces.SignHeight).HangBelow();
            else card.Owner.AddBoost("×1.2", Color.Parse("#F2542D"));
        }
    }
}
