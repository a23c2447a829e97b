using Velkor.Engine.Text;
using Velkor.UI;
using static Velkor.GameConfig;

namespace Velkor.Launcher;

/// <summary>Offers the editions that this build can act as. Those in which the person has no profile are dimmed.</summary>
public sealed class BundleLauncherController : Component
{
    const float DISABLED_ALPHA = 0.5f, CardWidth = 150, CardHeight = 209;

    readonly Dictionary<AppName, Button> items = [];

    public static void Build(SceneObject screen)
    {
        var controller = screen.Add<BundleLauncherController>();
        var page = screen.AddPage();
        page.Stacked(Axis.Vertical, Space.OneAndHalf, new Margins(0, Space.Two, 0, 0));
        var head = page.AddRow(Space.One).Asks(height: Space.Touch);
        // nothing else here leads away, and there may be no other edition to go to
        WayBack.Make(head).HasStep = static () => true;
        head.AddTitle(I2Loc.Get("Launcher/WELCOME", ProfileManager.Instance?.Current?.Username ?? ""), TypeSize.Headline).OneLine().Owner.Asks(0, flexibleWidth: 1);
        page.AddQuietText("", TypeSize.Body).Localized("Launcher/CHOOSE");
        ContentArea.Make(page, static _ => ProfileManager.Existing.FetchAssociatedProfiles(), controller.Show, out var content, isEmpty: static _ => false);
        var grid = content.AddScrollingPage(margin: 0).AddTiles("Editions", narrowest: 260, height: 330);
        foreach (var app in SupportedApps.Where(static app => app != DefaultApp)) controller.items[app] = controller.AddItem(grid, app);
    }

    Button AddItem(SceneObject grid, AppName app)
    {
        var item = grid.AddPanel($"{app}", Theme.Current.Surface, 24);
        item.AddThing(URLs.GetPropImageUrl($"back-{app.ToString().ToLowerInvariant()}"), CardWidth, CardHeight, Point.Top, 0, -Space.OneAndHalf, turn: -4);
        item.AddTitle($"{app}", align: TextAlign.Centre).OneLine().Owner.Bottom(Space.Four, Space.One, Space.One, Space.One);
        return item.Pressable(() => Run(_ => Enter(app)), DISABLED_ALPHA);
    }

    void Show(Dictionary<AppName, ProfileModel> profiles)
    {
        foreach (var (app, item) in items) item.Interactable = profiles.ContainsKey(app);
        if (!items.Values.Any(static item => item.Interactable)) PopupManager.Instance?.Instantiate(I2Loc.Get("Error/BRIMET_NO_ACCOUNTS"));
    }

    /// <summary>Leads to the home of another edition. False when the person stays where they are.</summary>
    internal static async Task<bool> Enter(AppName app)
    {
        var before = App;
        if (app == before) return true;
        // what somebody has begun can only be gone on with where they are
        if ((PopupManager.Instance is { } popups && !await popups.TryClear()) || !await NavigationManager.Existing.MayBeginAnew()) return false;
        if (await Busy.While(() => SwitchToProfile(app)))
        {
            NavigationManager.Existing.NavigateHome(isAgreed: true);
            return true;
        }
        await Busy.While(() => SwitchApp(before));
        PopupManager.Instance?.DisplayServerErrorPopup();
        return false;
    }

    // who they are there may not be known yet
    static async Task<bool> SwitchToProfile(AppName app) => (await ProfileManager.Existing.FetchAssociatedProfiles()).Data?.ContainsKey(app) == true && await SwitchApp(app);

    /// <summary>Whoever is in another edition comes back to the app's own first. False when this is it.</summary>
    internal static bool TryComeBack()
    {
        if (IsDefaultAppSet) return false;
        ComeBack();
        return true;
    }

    // halfway the other edition's cards would be taken for the app's own
    static void ComeBack() => RoutineManager.Start(async _ =>
    {
        // what somebody has begun can only be gone on with where they are
        if (!await NavigationManager.Existing.MayBeginAnew()) return;
        if (await Busy.While(SwitchToDefaultApp)) NavigationManager.Existing.NavigateHome(isAgreed: true);
        else PopupManager.Instance?.DisplayTryAgainServerErrorPopup(ComeBack);
    });
}
