using Velkor.Authorization;
using Velkor.UI;

namespace Velkor.Login;

/// <summary>Leads somebody new through the first pages, and lets them begin at once: an account can wait until they have something to lose.</summary>
sealed class Welcome : Component, IInitializer, IKeyWatcher
{
    const float DotWidth = 46;

    static readonly IReadOnlyList<WelcomePage> pages = WelcomePage.All;

    bool isRunning;
    Button? firstWay;

    public required Wall Wall { get; init; }
    public SnapScrollView Pages { get; set; } = null!;
    public Button Skip { get; set; } = null!;
    public Button Next { get; set; } = null!;
    public List<SceneObject> Dots { get; } = [];

    static int Last => pages.Count - 1;

    /// <summary>Whoever has been here knows it all, and so does who comes back from signing in.</summary>
    bool IsKnown => AuthorizationManager.HasGuestLeft || AuthorizationManager.HasMemberLeft || Pages.ItemCount > 0;

    protected override void OnCreate() => Pages.CellSelected.Add(OnPageSelected);

    public void Initialize(object? initializerData)
    {
        if (Pages.ItemCount == 0) Track("FTUE.Start");
        Pages.Init(pages.Count, IsKnown ? Last : 0);
        Blend();
    }

    protected override void OnEnable() => BackButtonManager.Instance?.AddHandler(OnBack, Owner);
    protected override void OnDisable() => BackButtonManager.Instance?.RemoveHandler(OnBack);

    internal void FillPage(SceneObject page, int index)
    {
        pages[index].Fill(page);
        if (index == Last) firstWay = WelcomeScene.AddWaysIn(page, this);
        // a press anywhere leads on
        else PopupFrame.AddPressArea(page, "Next", GoOn);
        // whoever skips is there before the page is
        if (index == Pages.CurrentIndex) Greet(page, index);
    }

    void Greet(SceneObject page, int index)
    {
        WelcomePage.Arrive(page);
        (index == Last ? firstWay : Next)?.Select();
    }

    void OnPageSelected(int index)
    {
        if (index < 0) return;
        var isLast = index == Last;
        Skip.Owner.SetActive(!isLast);
        Next.Interactable = !isLast;
        for (var i = 0; i < Dots.Count; i++)
        {
            Dots[i].Get<Panel>()!.Color = i == index ? Theme.Current.Accent : Color.White.WithAlpha(0.4f);
            Dots[i].Asks(i == index ? DotWidth : 16);
        }
        if (Pages.CellOf(index)?.Get<SnapScrollCell>() is { } cell) Greet(cell.Thing, index);
        Track(isLast ? "FTUE.Sign_Up_Page1.Viewed" : $"FTUE.Page{index + 1}.Viewed");
    }

    /// <summary>Between two pages the wall has a colour of both.</summary>
    internal void Blend()
    {
        if (Pages is null) return;
        var at = Math.Clamp(Pages.Position, 0, Last);
        var from = (int)at;
        Wall.Color = Color.Lerp(pages[from].Wall, pages[Math.Min(from + 1, Last)].Wall, at - from);
        Wall.Lower = WelcomeScene.LowerOf(Wall.Color);
    }

    internal void GoOn() => Pages.TurnBy(1);

    /// <summary>The arrows turn the pages, whatever is selected on them.</summary>
    public bool OnKey(KeyPress key)
    {
        if (key.Key is not (Key.Left or Key.Right)) return false;
        Pages.TurnBy(key.Key == Key.Left ? -1 : 1);
        return true;
    }

    internal void SkipPages()
    {
        Track($"FTUE.Page{Pages.CurrentIndex + 1}.Skip");
        Pages.JumpToIndex(Last, smoothly: true);
    }

    bool OnBack()
    {
        if (isRunning) return false;
        Run(async _ =>
        {
            var question = PopupManager.Instance?.Instantiate(I2Loc.Get("Home/QUIT_QUESTION"), null, I2Loc.Get("Start/QUIT"), I2Loc.Get("Common/Cancel"));
            if (question is null || await question.Ended == PopupEnd.Confirmed) Stage.Notices.AskToQuit();
        });
        return true;
    }

    internal void StartCollecting()
    {
        if (isRunning) return;
        Run(async _ =>
        {
            isRunning = true;
            var answer = await Busy.While(AuthorizationManager.Existing.RegisterGuest);
            isRunning = false;
            if (!answer.IsSuccess)
            {
                AuthErrors.Show(answer);
                return;
            }
            AnalyticsManager.Instance?.TrackRegistrationEvent("FTUE.Continue_As_Guest");
            AnalyticsManager.Instance?.TrackFTUECompleted();
            WebSocketManager.Instance?.Register();
            WayHome.Take(Owner);
        });
    }

    internal void SignIn()
    {
        Track("FTUE.Sign_Up_Page.Login_Button.Clicked");
        AnalyticsManager.Instance?.TrackRegistrationEvent("registration.login_page.viewed");
        LoginScene.Open(ViewState.Signin);
    }

    internal void SignUp()
    {
        Track("FTUE.Sign_Up_Page.Signup_Button.Clicked");
        AnalyticsManager.Instance?.TrackRegistrationEvent("registration.new_signup_page.viewed");
        LoginScene.Open(ViewState.SignupSelection);
    }

    static void Track(string name) => AnalyticsManager.Instance?.TrackEvent(name);
}
