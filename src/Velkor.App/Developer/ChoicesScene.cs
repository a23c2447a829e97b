using Material.Icons;
using Velkor.SortFilter;
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>Popups in which something is chosen or typed.</summary>
public static class ChoicesScene
{
    static readonly string[] teams = ["Quillon Bay", "Thornwick Oaks", "Sel Marina Tides", "Kelloway Stars", "Urpi Suns", "Tamarin Point", "Marrow Dunes", "Abendroth"];

    static PopupManager Popups => PopupManager.Existing;

    public static void Build(SceneObject root)
    {
        var page = PopupsScene.AddPage(root, "Choices", out var show);
        var data = new SortFilterData();
        foreach (var name in (string[])["Year", "Team", "Position"])
            data.AddCategory(data.Categories.Count, name, data.Categories.Count == 0, [.. Sorts()], [.. Filters()]);
        show("Sort and filter", () => Popups.InstantiateSortFilterPopup(data, (chosen, isUnchanged) => data = isUnchanged ? data : chosen));
        show("Choose one", static () => Popups.InstantiateButtonListPopup(["Share as a picture", "Copy the link", "Report"], null));
        show("Choose one of many", static () => Popups.InstantiateButtonListPopup([.. teams, .. teams, .. teams], null, index: 17));
        show("Menu", static () => Popups.InstantiateMenuPopup(
        [
            new("Edit", Icon: MaterialIconKind.PencilOutline), new("Duplicate", Icon: MaterialIconKind.ContentCopy, IsEnabled: false),
            new("Delete", Icon: MaterialIconKind.TrashCanOutline),
        ], null));
        show("Choose and save", static () => Popups.InstantiateButtonListWithImagePopup(
            [new("Online", "Everybody sees that you are here", MaterialIconKind.Circle), new("Hidden", "Nobody sees it", MaterialIconKind.CircleOutline)], 0, null));
        show("Switches", static () => Popups.InstantiateToggleListPopup("Add to a list", [("Common/Default", true), ("Common/TODAY", false)], ["New list"], null));
        page.AddButton("Groups of switches", static () => Popups.InstantiateToggleGroupListPopup(
            new(["Trades", "With"], [[true, false], [true, true, false]], true, false, [["Open", "Done"], ["Friends", "Others", "Collectors"]]), null));
        show("News", static () => Popups.NotificationDetailsPopup("Three new sets", "They are in the store from Monday on, with a night print each.", "20 December", "news-1"));
        show("Collection score", static () => Popups.InstantiateCollectionScorePopup(1234.5, 310));
        page.AddButton("Picture being made", () => Routine.Start(page, async token =>
        {
            var making = Popups.InstantiateGeneratingImagePopup()!;
            for (var percent = 0; percent <= 100; percent += 5)
            {
                making.Report(percent);
                await Wait.Seconds(0.1, token);
            }
            making.Close();
        }));
        var closed = page.AddButton("Closed today", static () => { });
        closed.Interactable = false;
        closed.Owner.Add<DeactivatedButtonPopup>();
        InputFieldPopup? asked = null;
        show("Type something", () => asked = Popups.InstantiateInputFieldPopup(new InputFieldPopupData
        {
            title = "A new collection", description = "What is it called?", characterLimit = 40, confirmText = "Create", confirmCallback = text =>
            {
                if (text == "") asked!.ShowWarningText("It needs a name.");
                else asked!.Close();
            },
        }));
        show("Write a comment", static () => Popups.InstantiateCommentEntry("Write something", null, submitAvailabilityDate: AppRun.Current.Clock.GetUtcNow().UtcDateTime.AddSeconds(10)));
        show("Guidelines", static () => Popups.InstantiateCommunityGuidelinesPopup());
        var tray = PopupTray.Add(root, new SampleTray());
        page.AddButton("Tray", tray.Show);
        PopupDropdown.Make(page, "Team").SetOptions(new DropdownPopupData(teams, 2));
    }

    static IEnumerable<SortData> Sorts() => ((string[])["Newest", "A to Z", "Most copies"]).Select(static (name, index) => new SortData(index, name, index == 0));

    static IEnumerable<FilterData> Filters() =>
        ((string[])["Favourites", "Duplicates", "Untradable", "Tide", "Ember", "Sterling", "Prism", "Nocturne", "Aurum", "Solitaire"]).Select(static (name, index) => new FilterData(0, index, name, false));

    sealed class SampleTray : PopupTray
    {
        public void Show() => ShowInternal(maximized: false);

        protected override void Fill(SceneObject content)
        {
            var page = content.AddScrollingPage();
            page.AddTitle("Choose a team");
            foreach (var team in teams) page.AddListRow(MaterialIconKind.ShieldOutline, team, null, Hide);
        }
    }
}
