using Material.Icons;
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>Search, tabs, timers, meters and badges, to be looked at and tried out.</summary>
public static class SmallWidgetsScene
{
    public static void Build(SceneObject root)
    {
        var page = root.AddScrollingPage(Space.Two);
        page.AddTitle("Small widgets", TypeSize.Headline);
        TabBar.Make(page).Init(0, [new("Cards"), new("Friends", Icon: MaterialIconKind.AccountMultiple), new("Later", FeatureState.TempOff)]);
        Search(page);
        Choices(page);
        Meters(page);
        Timers(page);
        Graph(page);
        Pressed(page);
        MoreAside(page);
        MissingPictures(page);
        Waiting(page);
    }

    static void Search(SceneObject page)
    {
        const string names = "Amber Fox, Ember Wolf, Timber Bear, September Moon";
        var bar = Searchbar.Make(page, "Search cards");
        var text = page.AddText(names);
        var over = text.Owner.New("Found").Fill().Add<Label>();
        over.Style = text.Style;
        bar.OnValueChanged.Add(word => over.SetTextWithHighlights(word == "" ? "" : names, word, Theme.Current.Accent));
        bar.SetValue("ember");
        EnhanceableSearchbar.Make(page, "Search friends", "Friends");
    }

    static void Choices(SceneObject page)
    {
        var panel = page.AddPanel();
        panel.Stacked(Axis.Vertical, 0, new Margins(Space.One));
        ComplexToggle.Make(panel, "Only duplicates", true);
        ComplexToggle.Make(panel, "Tradable", false, body: "Cards that others may ask you for");
        var row = page.AddRow();
        var mark = row.Add(new HighlightToggle { Colors = (Theme.Current.Accent, Theme.Current.QuietText) });
        var isOn = false;
        row.AddButton("Filter", () => mark.SetHighlightState(isOn = !isOn)).Owner.Asks(0, flexibleWidth: 1);
        mark.HighlightGraphics.Add(row.AddIcon(MaterialIconKind.FilterVariant, 46, Theme.Current.QuietText));
    }

    static void Meters(SceneObject page)
    {
        ComplexMeter.Make(page, showsCompletion: true).SetProgress(7, 12, "cards");
        ComplexMeter.Make(page, showsCompletion: true).SetProgress(12, 12);
        SteppedMeter.Make(page, 5).SetValue(0.5f);
        RatingStars.Make(page).SetRatingCount(3.5f, 1204);
        RatingStars.Make(page, 64, canRate: true);
        var badges = page.AddRow();
        foreach (var count in new[] { 1, 3, 25 }) RoosterItem.Make(badges).SetRoosterCount(count);
    }

    static void Timers(SceneObject page)
    {
        var ends = page.AddText("").Owner.Add<TimerView>();
        ends.EndingSoonTimeInSeconds = 60;
        ends.StartTimer(TimeSpan.FromSeconds(65), "Ends in", "It is over");
        var begins = page.AddText("").Owner.Add<TimeoutView>();
        begins.SetTimeout(TimeSpan.FromHours(27.5));
        begins.StartTimeout();
    }

    static void Graph(SceneObject page)
    {
        var graph = DynamicGraph.Make(page, 240);
        graph.Generate([5, 12, -4, 0, 7, -9, 3]);
        graph.OnBarClick.Add(graph.SelectBar);
        graph.SelectBar(1);
    }

    static void Pressed(SceneObject page)
    {
        var panel = page.AddPanel("Press");
        panel.Stacked(Axis.Vertical, Space.Half, new Margins(Space.Two));
        panel.AddText("Click it once or twice, or hold it");
        var told = panel.AddQuietText("Nothing yet");
        var button = panel.Pressable<ClickHandler>(() => told.Text = "Clicked once");
        button.Label = "Click or hold";
        button.OnDoubleClick.Add(() => told.Text = "Clicked twice");
        button.OnClickAndHold.Add(() => told.Text = "Held");
    }

    /// <summary>Arrows that tell where a row goes on.</summary>
    static void MoreAside(SceneObject page)
    {
        var place = page.New("Sets").Asks(height: Space.Touch + Space.Two);
        var view = ScrollView.Make(place.New("Row").Fill(Space.Three, 0, Space.Three), Axis.Horizontal);
        var row = view.Content!.Fits(height: false);
        row.Stacked(Axis.Horizontal, Space.One, new Margins(Space.Half)).ExpandHeight = true;
        foreach (var name in new[] { "Rookies", "Floodlight", "Biscuit tin", "Summer nights", "Goalkeepers", "Captains" }) row.AddButton(name, static () => { });
        place.Add(new ScrollIndicator
        {
            ScrollView = view,
            Left = [place.AddIcon(MaterialIconKind.ChevronLeft, 40).Owner.At(Point.Left, 40, 40)],
            Right = [place.AddIcon(MaterialIconKind.ChevronRight, 40).Owner.At(Point.Right, 40, 40)],
        });
    }

    /// <summary>A panel that loads by itself, and one that takes no second press while it sends.</summary>
    static void Waiting(SceneObject page)
    {
        var loads = page.AddPanel("Loads");
        loads.Stacked(Axis.Vertical, Space.One, new Margins(Space.Two));
        var loading = loads.Add<LoadingScreenController>();
        loading.SceneObjectsToHide.Add(loads.AddText("Here since a moment ago").Owner);
        page.AddButton("Load it again", () => RoutineManager.Start(async token =>
        {
            loading.Show();
            await Wait.Seconds(1, token);
            loading.Live()?.Hide();
        }));
        var form = page.AddRow(name: "Form");
        var blocker = form.Add<CanvasSpamBlocker>();
        var sent = 0;
        Button send = null!;
        send = form.AddButton("Send", () => RoutineManager.Start(async token =>
        {
            blocker.PreventSpam(true);
            await Wait.Seconds(1, token);
            if (send.Live() is null) return;
            send.SetText($"Sent {++sent} times");
            blocker.PreventSpam(false);
        }));
    }

    static void MissingPictures(SceneObject page)
    {
        var row = page.AddRow();
        foreach (var category in Enum.GetValues<PictureCategory>())
        {
            var place = row.New($"{category}").Asks(0, 96, flexibleWidth: 1);
            place.AsPicture(category: category).Show(null);
        }
    }
}
