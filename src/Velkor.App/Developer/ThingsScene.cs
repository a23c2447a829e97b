using Velkor.Engine.Text;
using Velkor.Guides;
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>The materials that the app is made of, each in every state.</summary>
public static class ThingsScene
{
    public static void Build(SceneObject root)
    {
        root.AddWood();
        var page = root.AddScrollingPage(Space.Two);
        page.AddHeadline("Things on a table");
        Lying(page);
        Papers(page);
        Foils(page);
        Lights(page);
        Grounds(page);
        Leaf(page);
        UsedUp(page);
        Post(page);
        Ways(page);
        Tips(page);
    }

    static void Lying(SceneObject page)
    {
        var row = page.AddRow(Space.Two);
        row.AddThing(URLs.GetPropImageUrl("box"), 140, 140, above: 18);
        row.AddThing(URLs.GetPropImageUrl("wheel"), 140, 140, turn: 8);
        row.AddThing(URLs.GetPropImageUrl("stamps"), 140, 140, turn: -6).Grey = 0.75f;
        row.AddThing(null, 140, 140);
        var table = page.New("Table").Asks(height: 300);
        table.AddThing(URLs.GetThumbnailPackImageUrl("pack-pe391g"), 180, 270, Point.Left, 40, turn: -6, above: 20);
        table.AddThing(URLs.GetThumbnailPackImageUrl("pack-pe391g"), 180, 270, Point.Left, 170, turn: 5, above: 20);
        table.AddThing(URLs.GetThumbnailPackImageUrl("pack-pe391g"), 180, 270, Point.Right, -40).Grey = 1;
        table.AddSticker("New", 104, Point.Left, 300, -80, turn: -12);
        table.AddSticker("Last chance", 130, Point.Right, 20, 60, turn: 10);
    }

    static void Papers(SceneObject page)
    {
        var row = page.AddRow(Space.OneAndHalf);
        row.AddNote("Next in: 3:12:08");
        row.AddNote("A label", PaperCut.Plain);
        row.AddNote("A tag", PaperCut.Tag);
        row = page.AddRow(Space.OneAndHalf);
        var ticket = row.AddPaper(PaperCut.Ticket);
        ticket.Stacked(Axis.Horizontal, Space.One, new Margins(Space.OneAndHalf, Space.One));
        ticket.AddText("Ends in 9:41", color: Theme.Paper.Bad, weight: Kit.Bold);
        ticket.AddFold();
        ticket.AddText("Left: 3", weight: Kit.Bold);
        row = page.AddRow(Space.OneAndHalf);
        foreach (var (thing, amount) in new[] { ("coin", "1,200"), ("gem", "50"), ("", "€4.99") })
        {
            var price = row.AddPaper();
            price.Stacked(Axis.Horizontal, 0, new Margins(Space.OneAndHalf, Space.Half));
            price.AddCost(thing, amount, TypeSize.Title);
        }
        var receipt = page.AddPaper(PaperCut.Receipt, 20);
        receipt.Stacked(Axis.Vertical, Space.One, new Margins(Space.Three));
        receipt.AddHeadline("550 gems", align: TextAlign.Centre);
        receipt.AddQuietText("On paper all words are ink", align: TextAlign.Centre);
        receipt.AddButton("Main", () => { }, ButtonLook.Main);
        receipt.AddButton("Plain", () => { });
        receipt.AddButton("Off", () => { }, ButtonLook.Main).Interactable = false;
    }

    static void Foils(SceneObject page)
    {
        var band = page.AddFoilBand().Asks(height: 104);
        band.Stacked(Axis.Horizontal, 0, new Margins(Space.Six, Space.Half)).Align = Point.Centre;
        band.AddHeadline("Complete!", align: TextAlign.Centre);
        foreach (var (name, metal) in new[] { ("Aurum", "#E3B04A"), ("Nocturne", "#2B2B36"), ("Sterling", "#C3CBD6"), ("Ember", "#F4683F"), ("Tide", "#37A9E1") })
        {
            var strip = page.AddFoilStrip(Color.Parse(metal)).Asks(height: 46);
            strip.Stacked(Axis.Horizontal, 0, new Margins(Space.OneAndHalf, 0));
            strip.AddTitle(name, TypeSize.Body).Owner.Asks(0, flexibleWidth: 1);
            strip.AddText("1 %", weight: Kit.Bold);
        }
    }

    static void Lights(SceneObject page)
    {
        var stage = page.New("Stage").Asks(height: 360);
        stage.AddGlow(Color.Parse("#FFC766").WithAlpha(0.7f), 640, 640, Point.Left, -100).Rays = 18;
        stage.AddThing(URLs.GetPropImageUrl("box"), 260, 260, Point.Left, 90, above: 24);
        stage.AddGlow(Theme.Current.Accent.WithAlpha(0.5f), 420, 420, Point.Right);
        stage.AddThing(URLs.GetPropImageUrl("gem"), 200, 200, Point.Right, -110, above: 14);
    }

    static void Grounds(SceneObject page)
    {
        var store = page.New("Wall").Asks(height: 260);
        store.AddWall(Color.Parse("#7A3B46"), Color.Parse("#2A1228"), Color.Parse("#FFB25E").WithAlpha(0.3f));
        store.AddAwning();
        store.AddHeadline("Store").Owner.Bottom(80, Space.Two, Space.Two);
        var room = page.New("Room").Asks(height: 480);
        room.AddRoom(URLs.GetFullSizePackImageUrl("pack-pe391g"));
        room.AddThing(URLs.GetThumbnailPackImageUrl("pack-pe391g"), 220, 340, Point.Centre, above: 30);
    }

    static void Leaf(SceneObject page)
    {
        var leaf = page.AddPaper(PaperCut.Sheet, 12);
        leaf.Stacked(Axis.Vertical, Space.One, new Margins(Space.Two));
        leaf.AddTitle("A leaf under the lamp");
        leaf.AddQuietText("On it lies what people keep.");
        leaf.AddSwitch("A switch", true, _ => { });
        leaf.AddField("A field", placeholder: "Write here");
        leaf.AddProgress(0.4f);
        leaf.New("Room").Asks(height: 300);
    }

    /// <summary>Paper that shows what has been done with it.</summary>
    static void UsedUp(SceneObject page)
    {
        page.AddTitle("Paper remembers");
        foreach (var state in Enum.GetValues<CouponState>())
        {
            var row = page.AddRow(Space.Six);
            foreach (var metal in new Color?[] { null, Color.Parse("#E9B04A") })
            {
                var coupon = row.AddCoupon(hangsRight: metal is null, metal);
                coupon.Owner.Asks(0, 112, flexibleWidth: 1).Pressable(coupon.TearOff).Label = $"{state}";
                coupon.Place.Stacked(Axis.Horizontal, Space.One, new Margins(Space.OneAndHalf, Space.One)).Align = Point.Left;
                coupon.Place.AddThing(URLs.GetPropImageUrl("gem"), 76, 76);
                coupon.Place.AddHeadline("15").OneLine();
                coupon.Show(state);
            }
        }
        foreach (var (done, count) in new[] { (2, 3), (5, 8), (9, 12), (38, 60) })
        {
            var card = page.AddStampCard(Color.Parse("#17725E"), above: done == count ? 18 : 7);
            card.AddTitle($"Collect {count} cards").OneLine();
            var row = card.AddRow(Space.One).Asks(height: Space.Touch);
            var tally = row.AddTally();
            tally.Show(done, count);
            row.AddButton("One more", () => tally.Show(Math.Min(done + 1, count), count, before: done)).Owner.Asks(width: 212);
        }
        var settled = page.New("Settled").Asks(height: 110);
        settled.AddStamp("Agreed", Theme.Paper.Good, 240, Point.Left, 10);
        settled.AddStamp("Declined", Sticker.Red, 240, Point.Centre, turn: 6);
        settled.AddStamp("Expired", Theme.Paper.QuietText, 240, Point.Right, -10);
    }

    static void Post(SceneObject page)
    {
        page.AddTitle("Post");
        foreach (var isOpened in new[] { false, true })
        {
            var letter = page.AddEnvelope(isOpened).Owner.Asks(height: 140);
            letter.Stacked(Axis.Horizontal, Space.One, new Margins(Space.OneAndHalf)).Align = Point.Left;
            letter.AddText("A letter", weight: isOpened ? Kit.Regular : Kit.Bold).OneLine().Owner.Asks(0, flexibleWidth: 1);
            if (!isOpened) letter.AddThing(URLs.GetPropImageUrl("parcel"), 72, 72, turn: 8);
            letter.AddThing(URLs.GetPropImageUrl(isOpened ? "letter" : "mail"), 96, 96, turn: isOpened ? -4 : 7);
        }
        var article = page.AddPaper(PaperCut.Sheet, 12);
        article.Stacked(Axis.Vertical, Space.OneAndHalf, new Margins(Space.Two));
        var picture = article.New("Picture").Asks(height: 260);
        picture.AddThing(URLs.GetThumbnailPackImageUrl("pack-pe391g"), 160, 240, Point.Centre, turn: -4, above: 8);
        picture.AddTape(Point.Centre, 120, -64, 108, -38);
        picture.AddTape(Point.Centre, 120, 72, 100, 34);
        var coupon = article.AddCutOut();
        coupon.Owner.Asks(height: 130);
        coupon.Place.Stacked(Axis.Horizontal, Space.One, new Margins(Space.OneAndHalf)).Align = Point.Left;
        coupon.Place.AddTitle("To be cut out").OneLine().Owner.Asks(0, flexibleWidth: 1);
        coupon.Place.AddButton("Claim", () => coupon.IsCut = true, ButtonLook.Main);
    }

    static void Ways(SceneObject page)
    {
        page.AddTitle("Ways");
        var dividers = TabBar.MakeDividers(page);
        dividers.Init(1, [new("Ready"), new("First steps"), new("Daily"), new("Weekly"), new("Monthly"), new("Later", FeatureState.TempOff)]);
        var marks = page.AddRow(Space.Two);
        foreach (var state in Enum.GetValues<WaymarkState>()) marks.AddWaymark().Show(7, state);
        marks.AddWaymark().Show(8, WaymarkState.Here, 0.4f);
        WaymarkState[] states = [WaymarkState.Done, WaymarkState.Here, WaymarkState.Ahead];
        var map = page.AddMap(states.Length);
        map.Owner.Asks(height: 280);
        map.Owner.AddHeadline("A way", TypeSize.Headline).Owner.Top(64, Space.One, Space.OneAndHalf, Space.OneAndHalf);
        page.New("Gap").Asks(height: TipNote.Reach - Space.One);
        var note = page.AddTip(along: map.AlongOf(1));
        var title = note.Owner.AddTitle("Station 2");
        map.Show(states, 1, 1.4f);
        map.Chosen.Add(station =>
        {
            map.Show(states, station, 1.4f);
            note.MoveTip(map.AlongOf(station));
            title.Text = $"Station {station + 1}";
        });
    }

    static void Tips(SceneObject page)
    {
        page.AddTitle("Tips");
        var lit = page.AddButton("Put it out", () => { });
        page.AddButton("Light it", () => TooltipManager.Existing.ShowTrackerTooltip(new TooltipData().Add(static note =>
        {
            note.AddTitle("All else is dark");
            note.AddText("Only what is lit can be pressed.");
        }), new(CloseMode.ForceInteraction), lit));
        page.AddButton("Explain", () => TooltipManager.Existing.ShowFullScreenTooltip(TooltipData.Of("Guides/TRADE_1").AddDivider()
            .AddImage(URLs.GetPropImageUrl("box"), "Guides/REMIND_1_TITLE", "Guides/REMIND_1").AddImage(URLs.GetPropImageUrl("gem"), "Common/Ok", align: TextAlign.Centre)
            .AddButton(new("Common/Cancel"))));
    }
}
