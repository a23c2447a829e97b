using Velkor.Device;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>Opens each popup, to be looked at and tried out.</summary>
public static class PopupsScene
{
    const string LongText = "A message that is longer than most. It names a page, https://velkor.example/help, and an address, support@velkor.example, "
        + "and both can be pressed. Then it goes on for some more lines, since translations are often longer than one thinks.";

    static PopupManager Popups => PopupManager.Existing;

    public static void Build(SceneObject root)
    {
        var page = AddPage(root, "Popups", out var show);
        show("One button", static () => Popups.Instantiate("The collection was saved.", "Done"));
        show("Two buttons", static () => Popups.Instantiate("It cannot be brought back.", "Delete this message?", "Delete", "Keep"));
        show("Long text with links", static () => Popups.Instantiate(LongText, "Please note", "Read the whole story", "Not now, perhaps later"));
        show("Longer than the window", static () => Popups.Instantiate(string.Join("\n\n", Enumerable.Repeat(LongText, 12)), "Terms of use", "Agree", "Decline"));
        show("Passive", static () => Popups.ShowPassive("You now follow Amelie."));
        show("Plain buttons", static () => Popups.InstantiateBlueButtons(new PopupData { message = "Go on as a guest?", cancelText = "Sign in" }));
        show("With links", static () => Popups.Instantiate(new PopupData
        {
            title = "A new season", message = "It begins today, and with it new missions.",
            deeplinkModels = [new("missions", "See the missions"), new("store", "Open the store")],
        }));
        show("Something of the screen", () => Popups.InstantiateAttachWindowPopup(root.AddPaper().At(Point.Bottom, 240, 160, 0, Space.Two), 0.3f, static paper => paper?.Destroy()));
        show("Alone in a dark room", static () => Popups.InstantiateTheaterModePopup(static place => place.AddThing(URLs.GetPropImageUrl("box"), 600, 600, Point.Centre)));
        show("Age and mails", static () => Popups.Open<Privacy.ConsentPopup>(PopupKind.Consent));
        show("Too few gems", static () => Popups.InstantiateGetMoreCurrencyPopup(30, CurrencyType.Gems, CurrencyExpenseType.PURCHASE));
        show("Configurable", static () => Popups.ShowConfigurablePopup(PopupWindowData.GetCancelAccept("Turn on sounds?", "Cards sound better with them.", null, null)));
        show("Request failed", static () =>
        {
            Popups.DisplayServerErrorPopup();
            return null;
        });
        show("Clock is wrong", static () =>
        {
            Popups.DisplayServerErrorPopup(new ServiceResult(GeneralResponseCode.CLOCK_ERROR));
            return null;
        });
        show("Try again", static () =>
        {
            Popups.DisplayTryAgainServerErrorPopup();
            return null;
        });
        page.AddButton("Share a picture of this page", () => Routine.Start(page, _ => Share(root.Stage)));
    }

    /// <summary>A page with buttons that open popups and say how they ended.</summary>
    public static SceneObject AddPage(SceneObject root, string title, out Action<string, Func<Popup?>> show)
    {
        var page = root.AddScrollingPage(Space.One);
        page.AddTitle(title, TypeSize.Headline);
        var ended = page.AddQuietText("None was opened yet");
        show = (name, open) => page.AddButton(name, () => Routine.Start(page, _ => Tell(name, open(), ended)));
        if (PopupManager.Instance is null) Prepare(root);
        return page;
    }

    static async Task Share(Stage stage)
    {
        using var picture = await stage.Capture(default, stage.Size);
        await Sharing.Share("This is what popups look like.", "https://velkor.example", picture);
    }

    /// <summary>What the start-up does for popups, when this scene is opened without it.</summary>
    static void Prepare(SceneObject root)
    {
        root.New("Back key").Add<BackButtonManager>();
        root.Stage.Scenes.Load(SceneNames.Popup);
    }

    static async Task Tell(string name, Popup? popup, Label ended)
    {
        if (popup is null) return;
        var how = await popup.Ended;
        ended.Live()?.Text = $"{name}: {how}";
    }
}
