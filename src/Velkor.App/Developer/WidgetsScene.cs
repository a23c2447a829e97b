using Material.Icons;
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>Every widget in every state on one page, to be looked at.</summary>
public static class WidgetsScene
{
    public static void Build(SceneObject root)
    {
        var page = root.AddScrollingPage(Space.Two);
        page.AddTitle("Widgets", TypeSize.Headline);
        page.AddText("").Markup = "Sizes of type and their uses, with a <link=\"more\">link</link> and a <b>bold word</b>. A longer text breaks over several lines and stays easy to read.";
        page.AddQuietText("A quiet remark below it");
        page.AddLine();
        Buttons(page);
        Fields(page);
        Panels(page);
        var area = page.New("Notice").Asks(height: 560);
        area.AddNotice(MaterialIconKind.CardsOutline, "No cards yet", "Open your first pack and its cards will stand here.", "Open a pack", () => { });
        page.New("Loading").Asks(height: 120).AddSpinner();
    }

    static void Buttons(SceneObject page)
    {
        var presses = 0;
        Button counter = null!;
        counter = page.AddButton("Pressed 0 times", () =>
        {
            counter.Value = $"{++presses}";
            counter.SetText($"Pressed {presses} times");
        }, ButtonLook.Main, MaterialIconKind.GestureTap);
        (counter.Label, counter.Value) = ("Count presses", "0");
        var row = page.AddRow(Space.One);
        row.AddButton("Plain", () => { }).Owner.Asks(0, flexibleWidth: 1);
        row.AddButton("Quiet", () => { }, ButtonLook.Quiet).Owner.Asks(0, flexibleWidth: 1);
        row.AddButton("Danger", () => { }, ButtonLook.Danger).Owner.Asks(0, flexibleWidth: 1);
        var off = page.AddRow(Space.One);
        foreach (var look in new[] { ButtonLook.Main, ButtonLook.Plain, ButtonLook.Danger })
        {
            var button = off.AddButton("Switched off", () => { }, look);
            button.Interactable = false;
            button.Owner.Asks(0, flexibleWidth: 1);
        }
        var tile = page.AddTile("Tile", Color.Parse("#197558"));
        tile.Stacked(Axis.Vertical, Space.One, new Margins(Space.OneAndHalf));
        tile.AddHeadline("On a tile", TypeSize.Title);
        tile.AddButton("A second choice", () => { }, ButtonLook.Paper);
        page.AddShelfTitle("A shelf", "Home/VIEW_ALL", () => { });
        var icons = page.AddRow(Space.Half);
        icons.AddIconButton(MaterialIconKind.ArrowLeft, "Back", () => { });
        icons.AddIconButton(MaterialIconKind.HomeVariant, "Home", () => { });
        icons.AddIconButton(MaterialIconKind.HeartOutline, "Like", () => { });
        icons.AddIconButton(MaterialIconKind.DotsHorizontal, "More", () => { });
    }

    static void Fields(SceneObject page)
    {
        page.AddField("User name", TextContent.LettersAndDigits, 32, "How others see you").Hint = "Letters and digits";
        var mail = page.AddField("E-mail", TextContent.Email);
        mail.Text = "somebody@example";
        mail.Problem = "This address is not complete.";
        page.AddField("Password", TextContent.Password).Text = "secret words";
        page.AddField("Comment", limit: 200, lines: 3).Text = "Some people have\nmore to say.";
        page.AddSwitch("Sound effects", true, _ => { });
        page.AddSwitch("Vibration", false, _ => { }, "When a pack opens");
        var progress = page.AddProgress(0.4f);
        page.AddSlider("Volume", 0.4f, value => progress.Done = value);
        var rows = page.AddRows("Rows on their sheet");
        rows.AddListRow(MaterialIconKind.Translate, "Language", null, () => { }, "English");
        rows.AddListRow(MaterialIconKind.ShieldAccountOutline, "Privacy", "Who can see your collection", () => { });
        page.AddRow().AddBadge("12");
    }

    static void Panels(SceneObject page)
    {
        var panel = page.AddPanel(shadow: 12);
        panel.Stacked(Axis.Vertical, Space.One, new Margins(Space.OneAndHalf));
        panel.AddTitle("A panel that floats");
        panel.AddQuietText("With a row inside it:");
        var row = panel.AddPanel("Raised", Theme.Current.Raised, Space.SmallCorner).Asks(height: Space.Touch);
        row.Stacked(Axis.Horizontal, Space.One, new Margins(Space.One, 0));
        row.AddIcon(MaterialIconKind.TrophyVariant, color: Theme.Current.Accent);
        row.AddText("First to a thousand cards").OneLine().Owner.Asks(0, flexibleWidth: 1);
        row.AddQuietText("12%");
    }
}
