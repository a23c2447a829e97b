using System.Numerics;
using Velkor.Arcade;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Login;

/// <summary>One page for somebody new: a colour, one thing that happens, one sentence.</summary>
/// <param name="Term">The term of its words, with "_TITLE" and "_BODY" behind it.</param>
/// <param name="Lay">Lays the things of the page around its middle. They arrive in the order in which they come.</param>
sealed record WelcomePage(string Term, Color Color, Action<SceneObject> Lay)
{
    const float Between = 0.06f, ArrivesIn = 0.35f, From = 0.6f;

    public static IReadOnlyList<WelcomePage> All { get; } =
    [
        new("FTUE/FLOW1_PAGE1", default, LayPack),
        new("FTUE/FLOW1_PAGE2", Color.Parse("#1E7A5C"), LayAlbum),
        new("FTUE/FLOW1_PAGE3", Color.Parse("#7A3FB8"), LayGames),
        new("FTUE/FLOW1_PAGE4", Color.Parse("#2C63C0"), LayTrade),
        new("", default, LayHand),
    ];

    /// <summary>The wall behind it. The first and the last page have the edition's own.</summary>
    public Color Wall => Color == default ? Theme.Current.Welcome : Color;

    /// <summary>The cards of the new person: they find them in their binder.</summary>
    static List<string> Cards => ConfigManager.GetArray<string>(ConfigSection.FTUE, "WelcomeCards") ?? [];

    public void Fill(SceneObject page)
    {
        page.Clear();
        Lay(page.New("Things").At(Point.Centre, 0, 0, 0, 230));
        if (Term == "") return;
        // one above the other, however long they are
        var words = page.AddPage().AddColumn(Space.One, new Margins(0, 0, 0, 150), "Words").Fill();
        words.Get<StackGroup>()!.Align = Point.Bottom;
        var title = words.AddHeadline("", 104, align: TextAlign.Centre).Localized(Term + "_TITLE");
        (title.MaxLines, title.SmallestFontSize) = (2, TypeSize.Headline);
        words.AddText("", 34, align: TextAlign.Centre).Localized(Term + "_BODY");
    }

    /// <summary>Its things come one after the other.</summary>
    public static void Arrive(SceneObject page)
    {
        if (Kit.WantsCalm || page.Children.FirstOrDefault() is not { } things) return;
        foreach (var (index, thing) in things.Children.Index())
        {
            thing.Transform.Scale = new Vector3(From, From, 1);
            thing.GetOrAdd<Group>().Alpha = 0;
            thing.GetOrAdd<Motions>();
            Routine.Start(page, async token =>
            {
                await Wait.Seconds(index * Between, token);
                if (thing.IsDestroyed) return;
                thing.ScaleTo(1, ArrivesIn, Easing.BackOut);
                thing.FadeTo(1, ArrivesIn / 2);
            });
        }
    }

    static void LayPack(SceneObject things)
    {
        (float Width, float X, float Y, float Turn)[] places = [(230, -190, 200, -16), (240, 10, 250, 2), (230, 206, 200, 15), (250, -214, 0, -20), (250, 214, 0, 19)];
        foreach (var (card, place) in Cards.Zip(places)) AddCard(things, card, place.Width, place.X, place.Y, place.Turn);
        if (ConfigManager.GetArray<string>(ConfigSection.FTUE, "HomePacks") is [var pack, ..])
            things.AddThing(URLs.GetFullSizePackImageUrl(pack), 280, 420, Point.Centre, 0, -30, 0, 26);
    }

    static void LayAlbum(SceneObject things)
    {
        const int middle = 4;
        var leaf = things.AddPaper(PaperCut.Sheet, 26).Laid(Point.Centre, 560, 740, 0, 0, -3);
        var cards = Cards;
        for (var i = 0; i < 9; i++)
        {
            var (x, y) = ((i % 3 - 1) * 176f, (1 - i / 3) * 236f);
            leaf.AddPanel("Pocket", PaperTone.Print.WithAlpha(0.55f), 8).Laid(Point.Centre, 158, 220, x, y);
            if (i < cards.Count && i != middle) AddCard(leaf, cards[i], 158, x, y, 0, 7);
        }
        if (cards.Count > middle) AddCard(things, cards[middle], 230, 26, 40, 10, 34);
    }

    static void LayGames(SceneObject things)
    {
        string[] prizes = ["coin", "gem", "ticket", "parcel", "coin", "box", "gem", "cup"];
        var stand = things.New("Arcade").At(Point.Centre, 560, 560, 0, 110);
        var hasWheel = GameConfig.HasPrizeWheelFor(GameConfig.Bundle);
        if (!hasWheel) stand.At(Point.Centre, 480, 480, 0, 90);
        Func<int, SceneObject> placeOf = hasWheel ? stand.AddPrizeWheel(prizes.Length).Place : ArcadeView.Make(stand, prizes.Length).GetAttachPoint;
        for (var i = 0; i < prizes.Length; i++) placeOf(i).AddThing(URLs.GetPropImageUrl(prizes[i]), 110, 110, Point.Centre, above: 6);
        things.AddThing(URLs.GetPropImageUrl("stamps"), 330, 330, Point.Centre, -196, -160, -5, 24);
        things.AddThing(URLs.GetPropImageUrl("forge"), 320, 320, Point.Centre, 200, -144, 0, 24);
    }

    static void LayTrade(SceneObject things)
    {
        if (Cards is not [_, var own, var other, ..]) return;
        AddCard(things, own, 316, -150, 100, -10);
        AddCard(things, other, 316, 150, -34, 9);
        things.AddThing(FaceOf("203"), 156, 156, Point.Centre, -236, 330, -5, 16);
        things.AddThing(FaceOf("207"), 156, 156, Point.Centre, 240, -262, 5, 16);

        // faces are named after their edition, as cards are
        string? FaceOf(string number) => URLs.GetProfileAvatarImageUrl($"avatar-{own[..2]}{number}");
    }

    static void LayHand(SceneObject things)
    {
        foreach (var (i, card) in Cards.Index())
        {
            var side = i - (Cards.Count - 1) / 2f;
            AddCard(things, card, 244, side * 104, 70 - MathF.Abs(side) * 26, side * 11);
        }
    }

    /// <summary>A card whose back is seen until its picture is there.</summary>
    static void AddCard(SceneObject place, string card, float width, float x, float y, float turn, float above = 18)
    {
        var corner = width / 12;
        var item = place.AddPanel("Card", Theme.Current.CardBack, corner, above).Laid(Point.Centre, width, width * CardPlace.Shape, x, y, turn);
        var panel = item.Get<Panel>()!;
        (panel.LineColor, panel.LineWidth) = (Theme.Paper.Background, width / 34);
        item.AddBackdrop(URLs.ENTITY_IMAGE_URL + card + URLs.LARGE_IMAGE, corner);
    }
}
