using Velkor.Engine;
using Velkor.UI;

namespace Velkor.App.Tests;

public sealed class PopupTests : PopupTest
{
    readonly List<string> told = [];

    PopupPanel? Ask(string message = "Sure?", bool cancelOnEscape = true) => Popups.Instantiate(new PopupData
    {
        message = message, confirmText = "Do it", confirmCallback = () => told.Add("confirmed"),
        cancelCallback = () => told.Add("cancelled"), cancelButtonReactsOnEscape = cancelOnEscape,
    });

    [Theory]
    [InlineData("Do it", PopupEnd.Confirmed, "confirmed")]
    [InlineData("Cancel", PopupEnd.Cancelled, "cancelled")]
    public void A_button_answers_and_closes(string button, PopupEnd end, string expected)
    {
        var popup = Ask();
        Step();
        Press(button);
        Assert.Equal(end, EndOf(popup));
        Assert.Equal([expected], told);
        Assert.Empty(Open);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_is_lifted_into_a_window_comes_back_to_its_place(bool isTakenAway)
    {
        var (screen, seen) = (Stage.Root.New("Screen").Fill(), (SceneObject?)null);
        screen.New("Before");
        var thing = screen.New("Thing").At(Point.BottomRight, 120, 80, -30, 20);
        screen.New("After");
        var popup = Popups.InstantiateAttachWindowPopup(thing, 0.2f, back => seen = back);
        Step(30);
        Assert.True(thing.Parent != screen && thing.Transform.Width > 300);
        if (isTakenAway) popup!.Close();
        else PressKey(Engine.Key.Escape);
        Step(30);
        Assert.Equal((screen, 1, 120, 80, -30), (thing.Parent, thing.SiblingIndex, thing.Transform.Width, thing.Transform.Height, thing.Transform.AnchoredPosition.X));
        Assert.Equal(isTakenAway ? null : thing, seen);
        Assert.Empty(Open);
    }

    [Fact]
    public void A_popup_without_a_word_for_its_button_says_ok()
    {
        var popup = Popups.Instantiate("It is done.", confirmText: "");
        Press("OK");
        Assert.Equal(PopupEnd.Confirmed, EndOf(popup));
    }

    [Fact]
    public void The_back_key_closes_only_the_upper_popup()
    {
        var lower = Ask();
        var upper = Ask(cancelOnEscape: false);
        Step();
        PressKey(Key.Escape);
        Assert.Equal(PopupEnd.Confirmed, EndOf(upper));
        Assert.Null(EndOf(lower));
        PressKey(Key.Escape);
        Assert.Equal(PopupEnd.Cancelled, EndOf(lower));
    }

    [Fact]
    public void The_back_key_never_reaches_what_lies_behind_a_popup()
    {
        BackButtonManager.Existing.AddHandler(() =>
        {
            told.Add("behind");
            return true;
        });
        PopupWindow? Choose() => Popups.ShowConfigurablePopup(new("Choose", "", null, [new("This"), new("That")]));
        var lower = Choose();
        Choose();
        Step();
        Press("That");
        PressKey(Key.Escape);
        Assert.Empty(told);
        lower!.Close();
        Step();
        PressKey(Key.Escape);
        Assert.Equal(["behind"], told);
        Assert.DoesNotContain(Lines, line => line.Severity >= LogSeverity.Warning);
    }

    [Fact]
    public void A_screen_that_comes_later_does_not_take_the_back_key_from_a_popup_above_it()
    {
        var popup = Ask();
        Step();
        BackButtonManager.Existing.AddHandler(() =>
        {
            told.Add("behind");
            return true;
        });
        PressKey(Key.Escape);
        Assert.Equal((PopupEnd.Cancelled, "cancelled"), (EndOf(popup), Assert.Single(told)));
    }

    [Fact]
    public void Enter_presses_the_main_button_and_the_keyboard_then_returns()
    {
        var behind = Stage.Root.New("Behind").Add<Button>();
        behind.Clicked.Add(() => told.Add("behind"));
        behind.Select();
        Ask();
        // its first picture takes a second
        Stage.Draw = () => Clock.Now += TimeSpan.FromSeconds(1);
        Step();
        Stage.Draw = null;
        // whoever presses twice what has opened it answers nothing yet
        PressKey(Key.Enter);
        Assert.Empty(told);
        Step(20);
        PressKey(Key.Enter);
        Assert.Equal(behind.Owner, Stage.Input.Selection.Current);
        // nor does whoever answers twice press what lies behind
        PressKey(Key.Enter);
        Assert.Equal(["confirmed"], told);
    }

    [Fact]
    public void Enter_answers_one_after_the_other_of_two_that_have_come_at_once()
    {
        var (lower, upper) = (Ask(), Ask());
        Step(20);
        PressKey(Key.Enter);
        Assert.Equal((null, PopupEnd.Confirmed), (EndOf(lower), EndOf(upper)));
        Step(30);
        // a press beside the buttons changes nothing
        PressAt(0.1f, 0.1f);
        Step(30);
        PressKey(Key.Enter);
        Assert.Equal(PopupEnd.Confirmed, EndOf(lower));
    }

    [Fact]
    public void Whoever_goes_on_pressing_Enter_answers_what_has_come_only_after_a_pause()
    {
        var behind = Stage.Root.New("Behind").Add<Button>();
        behind.Clicked.Add(() => Ask());
        behind.Select();
        for (var i = 0; i < 6; i++)
        {
            PressKey(Key.Enter);
            Step(20);
        }
        Assert.Empty(told);
        Step(10);
        PressKey(Key.Enter);
        Assert.Equal(["confirmed"], told);
    }

    [Fact]
    public void A_passive_popup_goes_by_a_press_or_by_itself_and_tells_one_of_the_two()
    {
        PopupPanel? Notice() => Popups.ShowPassive("Sent", dismissCallback: () => told.Add("pressed"), timoutCallback: () => told.Add("over"));
        var pressed = Notice();
        Step();
        PressAt(0.1f, 0.1f);
        Assert.Equal(PopupEnd.Dismissed, EndOf(pressed));
        // whoever presses everything twice can read it all the same, however long they press
        var left = Notice();
        Step(18);
        Stage.Input.Press(0, default);
        Step(12);
        Stage.Input.Release(0, default);
        Step(200);
        Assert.Equal(PopupEnd.TimedOut, EndOf(left));
        Assert.Equal(["pressed", "over"], told);
        Assert.Empty(Open);
    }

    [Fact]
    public void A_short_notice_takes_neither_a_press_nor_a_key_from_what_lies_below()
    {
        var area = Stage.Root.New("Below").Fill();
        area.Add<Panel>().CatchesPointer = true;
        var below = area.Add<Button>();
        below.Clicked.Add(() => told.Add("below"));
        below.Select();
        var notice = Popups.ShowPassive("Copied", 60);
        Step(2);
        Assert.Equal(area, Stage.Input.Selection.Current);
        PressAt(0.5f, 0.9f);
        Assert.Equal(PopupEnd.Dismissed, EndOf(notice));
        Assert.Equal(["below"], told);

        Ask();
        notice = Popups.ShowPassive("Copied", 60);
        Step();
        PressKey(Key.Escape);
        Assert.Equal(PopupEnd.Dismissed, EndOf(notice));
        Assert.Empty(Open);
    }

    [Fact]
    public void Whoever_waits_learns_that_all_popups_were_cleared()
    {
        var popup = Ask();
        Popups.ClearAllPopups();
        Step();
        Assert.Equal(PopupEnd.Removed, EndOf(popup));
        Assert.Empty(told);
    }

    [Fact]
    public void Maintenance_keeps_the_generic_popup_away_and_not_the_others()
    {
        var maintenance = MaintenanceModeManager.Create();
        Assert.Null(Ask());
        maintenance.ShowingMaintenanceMode = true;
        Assert.Null(Popups.ShowPassive("Sent"));
        Assert.NotNull(Popups.ShowConfigurablePopup(PopupWindowData.GetConfirm("Title", "Text", null)));
    }

    [Fact]
    public void A_popup_that_no_feature_has_brought_counts_as_cancelled()
    {
        Assert.Null(Popups.Open<Popup>((PopupKind)999, cancelled: () => told.Add("cancelled")));
        Assert.Equal(["cancelled"], told);
        Assert.Contains(Lines, line => line.Text.Contains("999"));
    }

    [Fact]
    public void A_double_click_opens_a_popup_and_does_not_close_it_again()
    {
        PopupWindow? window = null;
        Stage.Root.New("Below").Fill().Pressable(() => window = Popups.ShowConfigurablePopup(PopupWindowData.GetCancelAccept("Title", "Text", null, null)));
        Step();
        PressAt(0.5f, 0.05f);
        Step(6);
        PressAt(0.5f, 0.05f);
        Assert.Null(EndOf(window));
        Step(30);
        PressKey(Key.Enter);
        Assert.Equal(PopupEnd.Confirmed, EndOf(window));
        PressAt(0.5f, 0.05f);
        Step(30);
        PressAt(0.5f, 0.05f);
        Assert.Equal(PopupEnd.Dismissed, EndOf(window));
    }

    [Theory]
    [InlineData("Cancel", PopupEnd.Cancelled, "cancelled")]
    [InlineData("OK", PopupEnd.Confirmed, "accepted")]
    [InlineData(null, PopupEnd.Dismissed, "cancelled")]
    public void The_configurable_popup_takes_a_press_beside_it_as_cancelling(string? button, PopupEnd end, string expected)
    {
        var window = Popups.ShowConfigurablePopup(PopupWindowData.GetCancelAccept("Title", "Text", () => told.Add("accepted"), () => told.Add("cancelled")));
        Step(2);
        PressAt(0.5f, 0.5f);
        Assert.Null(EndOf(window));
        if (button is null) PressAt(0.5f, 0.05f);
        else Press(button);
        Assert.Equal(end, EndOf(window));
        Assert.Equal([expected], told);
    }

    [Theory]
    [InlineData(CurrencyType.Coins, "On", "Get more", "confirmed")]
    [InlineData(CurrencyType.Gems, "On", "Get more", "confirmed")]
    [InlineData(CurrencyType.Gems, "On", "Cancel", "cancelled")]
    [InlineData(CurrencyType.Gems, "TempOff", "OK", "cancelled")]
    public void Who_lacks_something_is_led_to_it_while_their_store_is_open(CurrencyType currency, string store, string button, string expected)
    {
        Settings($"[FeatureStates]\nCurrencyStore={store}");
        var popup = Popups.InstantiateGetMoreCurrencyPopup(1, currency, CurrencyExpenseType.ACTION, () => told.Add("confirmed"), () => told.Add("cancelled"));
        Step();
        Assert.Contains(popup!.Owner.GetAllBelow<Label>(), label => label.Text.Contains(currency == CurrencyType.Gems ? "1 more gem " : "1 more coin "));
        Press(button);
        Assert.Equal([expected], told);
    }

    [Fact]
    public void Buttons_lead_to_other_screens_and_leave_the_popup_open()
    {
        var navigation = Stage.Root.New("Navigation").Add<NavigationManager>();
        navigation.FollowLink = (link, source) =>
        {
            told.Add($"{source} {link}");
            return Task.FromResult(true);
        };
        QurelPlayerPrefs.FtueCompleted.p_Value = true;
        _ = navigation.PostStartupNavigateAsync([]);
        Settings("[FeatureStates]\nMissions=Off");
        var popup = Popups.Instantiate(new PopupData
        {
            message = "News", deeplinkModels = [new("Contests:1", "To the contest", ["details", "77"]), new("store", ""), new("missions", "To what is off")], DeeplinkCallback = told.Add,
        });
        Step();
        Assert.Equal(["To the contest", "OK"], popup!.Owner.GetAllBelow<Button>().Select(button => button.Label).Where(label => label != ""));
        Press("To the contest");
        Assert.Equal(["NOTIFICATION contests:details:77", "Contests:1"], told);
        Assert.Null(EndOf(popup));
    }

    [Fact]
    public void A_failing_callback_does_not_keep_the_popup_open()
    {
        Popups.Instantiate("Text", confirmCallback: () => throw new InvalidOperationException("broken"));
        Step();
        Press("OK");
        Assert.Empty(Open);
        Assert.Contains(Lines, line => line.Text.Contains("listener"));
    }

    [Fact]
    public void Nothing_of_a_thousand_popups_is_left()
    {
        OpenAndClose();
        var before = Count();
        for (var i = 0; i < 1000; i++) OpenAndClose();
        Assert.Equal(before, Count());

        void OpenAndClose()
        {
            Popups.Instantiate("See https://velkor.example", "Title", cancelText: "Cancel");
            Popups.ShowPassive("Sent", 60);
            Step();
            PressKey(Key.Escape);
            PressKey(Key.Escape);
        }

        (int, int, int, SceneObject?) Count()
        {
            // the last ones are still leaving
            Step(20);
            return (Stage.Root.GetAllBelow<Component>(withInactive: true).Count,
                BackButtonManager.Existing.HandlerCount, ((EventDispatcher)GlobalEventDispatcher.Existing.dispatcher).ListenerLookupCount, Stage.Input.Selection.Current);
        }
    }
}
