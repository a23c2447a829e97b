using Material.Icons;
using Velkor.UI;

namespace Velkor.Browser;

/// <summary>The looks of the browser: a bar above, the text below on a leaf of paper.</summary>
sealed record BrowserWindow(SceneObject Window, SceneObject Page, ContentArea Area, Button BackArrow, Button OpenInBrowserButton)
{
    const float BarHeight = Space.Touch + 2 * Space.One, AppearsIn = 0.2f;

    public static void Build(SceneObject scene, WebBrowserView view)
    {
        scene.Fill().Add<Canvas>().Order = Layer.Browser;
        var window = scene.New("Window").Fill();
        var ground = window.Add<Panel>();
        (ground.Color, ground.CatchesPointer) = (Theme.Current.Background, true);
        window.AddWood();
        window.Add<FocusTrap>();

        // its lower end lies below the edge
        var leaf = window.New("Text").Fill(top: BarHeight, bottom: -Space.Corner).AddPage(Space.One).AsPaper(PaperCut.Sheet, 14);
        var area = ContentArea.Make(leaf, view.Fetch, view.Fill, out var content);
        var page = content.AddScrollingPage();

        var bar = window.New("Bar").Top(BarHeight);
        bar.Stacked(Axis.Horizontal, Space.One, new Margins(Space.One)).Align = Point.Left;
        var back = bar.AddIconButton(MaterialIconKind.ArrowLeft, "", view.GoBack).Localized("Common/Back");
        bar.AddSpring();
        var outside = bar.AddIconButton(MaterialIconKind.OpenInNew, "", view.OpenInBrowser).Localized("Browser/OPEN_OUTSIDE");
        bar.AddIconButton(MaterialIconKind.Close, "", view.Close).Localized("Common/CLOSE");
        view.Connect(new BrowserWindow(window, page, area, back, outside));
    }

    /// <summary>Shows the window, which rises from below.</summary>
    public static void Appear(SceneObject window)
    {
        window.SetActive(true);
        window.Transform.AnchoredPosition = new System.Numerics.Vector2(0, -Space.Four);
        window.GetOrAdd<Group>().Alpha = 0;
        window.MoveTo(default, AppearsIn);
        window.FadeTo(1, AppearsIn);
    }

    /// <summary>Puts a text in the place of the one before, from its beginning.</summary>
    public static void Fill(SceneObject page, string text, Action<string> follow)
    {
        page.Clear();
        foreach (var (part, markup) in DocumentText.Read(text))
        {
            var label = part switch
            {
                DocumentPart.Title => page.AddTitle(markup, TypeSize.Headline),
                DocumentPart.Heading => AddHeading(page, markup),
                DocumentPart.Item => AddItem(page, markup),
                _ => page.AddText(markup),
            };
            label.Markup = markup;
            label.Owner.Add<TextLinks>().Clicked.Add(follow);
        }
        page.GetAbove<ScrollView>()!.VerticalPosition = 1;
    }

    static Label AddHeading(SceneObject page, string markup)
    {
        page.New("Gap").Asks(height: Space.One);
        return page.AddTitle(markup);
    }

    static Label AddItem(SceneObject page, string markup)
    {
        var row = page.AddRow(Space.One);
        row.Get<StackGroup>()!.Align = Point.TopLeft;
        row.AddText("•", color: Theme.Of(row).AccentLine);
        var label = row.AddText(markup);
        label.Owner.Asks(0, flexibleWidth: 1);
        return label;
    }
}
