using Material.Icons;
using Velkor.Adverts;
using Velkor.Engine.Text;
using Velkor.Notifications;
using Velkor.Redemption;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Arcade;

/// <summary>The arcade: eight prizes, and tickets to win them with. The server has drawn before anything comes to rest.</summary>
sealed class ArcadeScreen : Component, ISizeWatcher
{
    const float Counter = 236, Booth = 700, WrongClock = 10;

    static readonly Color upper = Color.Parse("#7C2A6E"), lower = Color.Parse("#1E0A26");
    static readonly IReadOnlyDictionary<int, string> refusals = new Dictionary<int, string>
    {
        [ErrorCodes.ARCADE_PLAY_NOT_ENOUGH_RESOURCES] = "Error/ALREADY_COMPLETED_ACTION",
        [ErrorCodes.NOT_FOUND_IN_DATABASE] = "Error/ALREADY_COMPLETED_ACTION",
    };

    ContentArea area = null!;
    SceneObject stand = null!, counter = null!, wood = null!, offer = null!;
    IArcadeView? view;
    TicketPile pile = null!;
    Button spin = null!;
    Label cost = null!;
    TimerView refresh = null!;
    ArcadeState? state;
    bool isPlaying;

    public static void Build(SceneObject screen)
    {
        screen.AddWall(upper, lower, Kit.LampLight.WithAlpha(0.42f));
        var made = new ArcadeScreen();
        made.area = ContentArea.Make<ArcadeState>(screen, ArcadeService.Instance.Find, found => made.Show(found), out var content);
        made.Lay(content);
        content.Add(made);
    }

    /// <summary>Draws the booth and its wheel ahead.</summary>
    public static async Task Rehearse(SceneObject place, CancellationToken token)
    {
        place.AddWall(upper, lower, Kit.LampLight.WithAlpha(0.42f));
        place.New("Wood").Bottom(Counter).AddWood(new(0.5f, 0));
        place.AddPaper(PaperCut.Ticket).Laid(Point.TopRight, 108, 60, -44, 4, 5);
        await Wait.DrawnAhead(token);
        // ships are pictures like any other
        if (!HasWheel) return;
        var wheel = place.New("Stand").At(Point.Centre, Booth, Booth).AddPrizeWheel();
        wheel.Place(0).AddThing(URLs.GetStoreProductImageUrl("coins-2"), PrizeWheel.PlaceSide, PrizeWheel.PlaceSide, Point.Top, above: 6);
        await wheel.Rehearse(token);
    }

    static bool HasWheel => GameConfig.HasPrizeWheelFor(GameConfig.Bundle);

    void Lay(SceneObject content)
    {
        // ships that fly off leave the room, and not through the header
        if (!HasWheel) content.Add<Mask>();
        stand = content.New("Stand");
        counter = content.New("Counter");
        wood = counter.New("Wood").Fill();
        wood.AddWood(new(0.5f, 0));
        wood.AddPanel("Edge", Color.White.WithAlpha(0.14f), 0).Top(3);
        wood.Add(new ClearFoot(Counter));
        pile = TicketPile.Make(counter);
        pile.Owner.At(Point.TopLeft, 390, 190, Space.Two, -26);

        spin = counter.AddAction(HasWheel ? "Arcade/SPIN" : "Arcade/PLAY", Press, ButtonLook.Main);
        spin.Owner.At(Point.TopRight, 280, 130, -Space.Two, -34);
        spin.Owner.GetBelow<Label>()!.FontSize = 50;
        var price = counter.AddPaper(PaperCut.Ticket).Laid(Point.TopRight, 108, 60, -44, 4, 5);
        price.Stacked(Axis.Horizontal, 4).Align = Point.Centre;
        price.AddThing(URLs.GetPropImageUrl("ticket"), 48, 48, above: 0);
        cost = price.AddText("", 32, weight: Kit.Bold).OneLine();
        refresh = counter.AddQuietText("", align: TextAlign.Right).OneLine().Owner.Add<TimerView>();

        offer = content.AddPaper(above: 8);
        offer.Stacked(Axis.Horizontal, 6, new Margins(Space.One, 0)).Align = Point.Centre;
        offer.AddIcon(MaterialIconKind.PlayCircle, 46);
        offer.AddText("+1", 32, weight: Kit.Bold).OneLine();
        offer.AddThing(URLs.GetPropImageUrl("ticket"), 52, 52, above: 0);
        offer.Pressable(WatchFilm).Label = I2Loc.Get("Arcade/FILM");
        offer.SetActive(false);
    }

    protected override void OnEnable()
    {
        this.HearWhileActive<RedemptionAcquiredEvent>(_ =>
        {
            if (!isPlaying) area.Refresh();
        });
        // tickets may be spent on another device, too
        this.HearWhileActive<ActivityChangedEvent>(changed =>
        {
            if (changed.Type == ActivityType.Spin && !isPlaying) area.Renew();
        });
    }

    public void OnSizeChanged()
    {
        var (width, height) = (Transform.Width, Transform.Height);
        // the prizes are as large as they can be: beside the counter, or above it
        var side = Math.Min(Math.Min(height - 70, 1000), width - Booth - Space.Six - 2 * Space.Two);
        var above = Math.Min(width - 40, height - Counter);
        var isWide = side > above;
        wood.SetActive(!isWide);
        // beside the wheel there is room below, and in some languages not in one line
        refresh.Owner.At(Point.BottomRight, 330, 40, -Space.Two, isWide ? -30 : 14);
        if (isWide)
        {
            var left = Math.Max(Space.Two, (width - side - Booth - Space.Six) / 2);
            stand.At(Point.Left, side, side, left);
            counter.At(Point.Left, Booth, Counter, left + side + Space.Six, -40);
            offer.Laid(Point.Left, 180, 88, left + side + Space.Six, 190, -3);
        }
        else
        {
            stand.At(Point.Top, above, above, 0, -Math.Max(0, (height - Counter - above) / 2));
            counter.Bottom(Counter);
            offer.Laid(Point.BottomLeft, 180, 88, 20, Counter + 12, -3);
        }
    }

    void Show(ArcadeState found)
    {
        if (isPlaying) return;
        area.RefreshInterval = null;
        var before = state;
        state = found;
        view ??= MakeView();
        if (before is null) LayPrizes();
        else if (before.Id != found.Id) view.Refresh(LayPrizes);
        else if (!ArcadeService.IsUnanswered(found)) RemoveWon(before);
        ShowTickets();
        refresh.StartTimer(found.ExpiresAt, I2Loc.Get("Arcade/NEW_PRIZES"), completedCb: AskAt(found.ExpiresAt));
    }

    // When the clocks disagree about what is due, there is no hurry.
    Action? AskAt(DateTime moment)
    {
        if (moment > Stage.Run.Clock.GetUtcNow().UtcDateTime) return area.Refresh;
        area.RefreshInterval = WrongClock;
        return null;
    }

    IArcadeView MakeView()
    {
        IArcadeView made = HasWheel ? new PrizeWheelView(stand.AddPrizeWheel(state!.Prizes.Count)) : ArcadeView.Make(stand, state!.Prizes.Count);
        made.MakePushable(I2Loc.Get("Arcade/PUSH"), Press);
        return made;
    }

    void LayPrizes()
    {
        for (var i = 0; i < state!.Prizes.Count; i++)
        {
            if (state.Prizes[i].Claimed) view!.RemoveFromArcade(i);
            else ArcadePrizes.Lay(view!, state, i);
        }
    }

    // what was won from another device is gone here, too
    void RemoveWon(ArcadeState before)
    {
        for (var i = 0; i < state!.Prizes.Count; i++)
            if (state.Prizes[i].Claimed && !before.Prizes[i].Claimed) view!.RemoveFromArcade(i);
    }

    void ShowTickets()
    {
        pile.Show(state!, state!.TicketsFull ? null : AskAt(state.Wallet.Tickets!.NextUpdateTs));
        cost.Text = $"{state!.PlayCost}";
        // nothing left is not the same as free
        cost.Owner.Parent!.SetActive(!state.IsWheelEmpty);
        spin.Interactable = !isPlaying;
        // lime only where it turns the wheel
        spin.SetLook(isPlaying || (state.CanPlay && !state.IsWheelEmpty) || ArcadeService.IsUnanswered(state) ? ButtonLook.Main : ButtonLook.Paper);
        Remind();
        var hadOffer = offer.ActiveSelf;
        offer.SetActive(!isPlaying && state.EarnedTickets < 1 && state.HasFilms && FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_ARCADE_ENERGY_ADS) == FeatureState.On);
        if (offer.ActiveSelf && !hadOffer) AnalyticsManager.Instance?.TrackEvent("prize_wheel.earn_energy_set_visible");
    }

    /// <summary>Whoever has too few tickets is told when there are enough.</summary>
    void Remind()
    {
        if (LocalNotificationManager.Instance is not { } notices) return;
        if (state!.NextPlayTime is { } time) notices.Plan(NoticeKind.Wheel, "", time);
        else notices.Cancel(NoticeKind.Wheel, "");
    }

    void WatchFilm()
    {
        AnalyticsManager.Instance?.TrackEvent("prize_wheel.earn_energy_pressed");
        AdUnitsProvider.Watch(AdPlacement.ArcadeEnergy);
    }

    void Press()
    {
        if (isPlaying || state is null || ArcadeService.Instance.IsPlaying) return;
        // what is paid already needs no tickets
        if (ArcadeService.IsUnanswered(state)) RoutineManager.Start(_ => Play(state));
        else if (state.IsWheelEmpty) PopupManager.Instance?.Instantiate(I2Loc.Get("Claim/WHEEL_IS_EMPTY_BODY"), I2Loc.Get("Claim/WHEEL_IS_EMPTY_TITLE"));
        else if (!state.CanPlay)
        {
            pile.Shake();
            AnalyticsManager.Instance?.TrackEvent("prize_wheel.empty");
            PopupManager.Instance?.Instantiate(I2Loc.Get("Claim/OUT_OF_ENERGY_BODY"), I2Loc.Get("Claim/OUT_OF_ENERGY_TITLE"));
        }
        // the prize is theirs wherever they go meanwhile
        else RoutineManager.Start(_ => Play(state));
    }

    async Task Play(ArcadeState before)
    {
        isPlaying = true;
        spin.Interactable = false;
        offer.SetActive(false);
        view!.BeginArcadeAction();
        var winner = ProfileManager.Existing.ProfileId;
        try
        {
            var answer = await ArcadeService.Instance.Play(before);
            if (!answer.HasData)
            {
                if (!IsDestroyed) view.EndArcadeAction();
                if (ProfileManager.Instance?.ProfileId == winner) PopupManager.Instance?.DisplayServerErrorPopup(answer, refusals);
                return;
            }
            AnalyticsManager.Instance?.TrackEvent("prize_wheel.spin");
            state = before.After(answer.Data);
            // whoever goes on to another screen meanwhile wants to hear of it all the same
            Remind();
            if (!IsDestroyed) await Reveal(answer.Data.PrizeIndex, answer.Data.RedemptionResponse?.Tickets ?? 0);
            AnalyticsManager.Instance?.TrackEvent("prize_wheel.reward_popped");
            // whoever looks at another prize meanwhile would not see what is celebrated behind it
            await Wait.Until(static () => PopupManager.Instance is not { IsShowing: true });
            // whoever has gone to another edition finds it when they come back
            if (ProfileManager.Instance?.ProfileId != winner) return;
            await RedemptionAcquisitionHelper.AcquireAsync(answer.Data.RedemptionResponse);
            AnalyticsManager.Instance?.TrackEvent("end_of_redemption_celebration");
        }
        finally
        {
            isPlaying = false;
            if (!IsDestroyed)
            {
                ShowTickets();
                area.Refresh();
            }
        }
    }

    async Task Reveal(int prize, int tickets)
    {
        ShowTickets();
        // neither the tickets nor a banner tell sooner than the wheel
        pile.Show(state!.Without(tickets), null);
        var banners = ToasterManager.Instance;
        banners?.IncrementState(ToasterManager.State.Hidden);
        try
        {
            // a screen that nobody sees shows nothing
            if (Owner.IsActive) await view!.RevealArcadeReward(prize, CancellationToken.None);
        }
        finally
        {
            banners?.DecrementState(ToasterManager.State.Hidden);
        }
        if (!IsDestroyed) view!.RemoveFromArcade(prize);
    }
}
