using System.Numerics;
using Material.Icons;
using Velkor.Seasons;
using Velkor.UI;

namespace Velkor;

/// <summary>Who somebody is and what they have: the person who is signed in, or the one whose screen is open.</summary>
public sealed class ProfileBar : Component, IFocusGate
{
    const float SmallHeight = 112, FullHeight = 192;

    Avatar avatar = null!;
    Label userName = null!, score = null!;
    SceneObject row = null!, person = null!, words = null!, purse = null!, mail = null!;
    CountingLabel coins = null!, gems = null!;
    Button getMore = null!;
    SeasonLine season = null!;
    ActivityRooster news = null!;
    ProfileViewModel? other;
    (string Owner, string? Face) worn;

    internal static float HeightOf(LayoutTemplate.DisplayMode mode) => mode switch
    {
        LayoutTemplate.DisplayMode.Full => FullHeight,
        LayoutTemplate.DisplayMode.Small => SmallHeight,
        _ => 0,
    };

    internal static ProfileBar Make(SceneObject parent)
    {
        var theme = Theme.Current;
        var bar = parent.New("Profile bar").Top(FullHeight);
        var made = bar.Add<ProfileBar>();
        var row = made.row = bar.AddPage().AddRow(Space.One, new Margins(-Space.Half, 0, -Space.IconInset, 0)).Fill();
        made.person = row.AddPanel("Person", theme.Raised).Asks(0, flexibleWidth: 1);
        made.person.Stacked(Axis.Horizontal, Space.One, new Margins(Space.Half, 0, 0, 0));
        made.avatar = made.person.AddFace();
        var words = made.words = made.person.AddColumn(0, name: "Words").Asks(0, flexibleWidth: 1);
        words.Get<StackGroup>()!.Align = Point.Left;
        made.userName = words.AddText("", weight: Kit.Bold).OneLine();
        // names are long, and stand beside all coins
        made.userName.SmallestFontSize = 18;
        made.score = words.AddQuietText("").OneLine();
        made.score.SmallestFontSize = 18;
        made.season = SeasonLine.Make(words, made.score.Owner.SetActive);
        made.person.Pressable(made.OpenProfile).Colors = Kit.SeenWhenTouched;
        made.purse = row.AddRow(Space.Half, name: "Purse");
        made.coins = CountingLabel.Make(made.purse, "coin", MaterialIconKind.StarCircle, "Header/COINS");
        made.gems = CountingLabel.Make(made.purse, "gem", MaterialIconKind.DiamondStone, "Header/GEMS");
        made.getMore = made.gems.AddGetMore(static () =>
        {
            CurrencyStoreHelper.Navigate(CurrencyStoreHelper.GEMS_SUBTYPE);
            AnalyticsManager.Instance?.TrackEvent("gem_wallet.add_currency.clicked");
        });
        made.getMore.Interactable = false;
        var mail = made.mail = row.New("Mail").Asks(Space.Touch, Space.Touch);
        mail.AddThing(URLs.GetPropImageUrl("mail"), 60, 60, Point.Centre, -Space.Half, above: 3).StandIn = MaterialIconKind.EmailOutline;
        mail.Pressable(() =>
        {
            // what is new lies on top: somebody's letter before what all can read
            NavigationManager.Existing.NavigateToMail(made.news.FirstNew switch
            {
                ActivityType.Mail => LayoutDefinitions.MailTabs.Inbox,
                ActivityType.Threads => LayoutDefinitions.MailTabs.Threads,
                _ => LayoutDefinitions.MailTabs.Default,
            }, isOpenedOnce: true);
            AnalyticsManager.Instance?.TrackEvent("Inbox.clicked");
        }).Localized("NavMenu/NOTIFICATIONS");
        // the letter is still seen below it
        made.news = ActivityRooster.Make(mail.AddRow(0, name: "Count").At(Point.TopRight, 88, 44, 36, 8));
        made.CountNews();
        return made;
    }

    /// <summary>The same number as on the tabs behind it, of which some may be switched off for a while. What is new is looked for in the last one first.</summary>
    void CountNews() => news.SetRoosterType(
        [.. LayoutDefinitions.GetMailScreen(0, NavigationManager.MailTabs()).Tabs.Where(static tab => tab.State == FeatureState.On).Select(static tab => tab.Activity).OfType<ActivityType>().Reverse()]);

    protected override void OnEnable()
    {
        OwnProfile.Current.Changed.Add(Refresh);
        this.HearWhileActive<ProfileHeaderUpdatedEvent>(Show);
        Localization.Current.Changed += Refresh;
        NavigationManager.FinishedNavigatingEvent.Add(OnArrived);
        Refresh();
    }

    protected override void OnDisable()
    {
        OwnProfile.Current.Changed.Remove(Refresh);
        Localization.Current.Changed -= Refresh;
        NavigationManager.FinishedNavigatingEvent.Remove(OnArrived);
    }

    void OnArrived(UrlBuilder url)
    {
        CountNews();
        news.LookAgain();
        // another one may have begun on the way
        ProgressionManager.Current.RefreshOld();
    }

    void Show(ProfileHeaderUpdatedEvent news)
    {
        // news of oneself come whoever is shown
        if (news.shouldAnimate) return;
        other = OwnProfile.IsOwn(news.model.profileViewModel.Id) ? null : news.model.profileViewModel;
        Refresh();
    }

    void Refresh()
    {
        var shown = other ?? OwnProfile.Current.Model ?? new ProfileViewModel("", I2Loc.Get("Common/Guest"));
        avatar.Show(shown);
        season.IsOwn = other is null;
        userName.Text = shown.Username;
        var scored = I2Loc.Get("Header/SCORE", UIUtility.FormatNumber(shown.CollectionScore, 0));
        score.Text = other is { Title: { Length: > 0 } title } ? $"{title} · {scored}" : scored;
        purse.SetActive(other is null);
        mail.SetActive(FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_INBOX) != FeatureState.Off);
        if (other is null)
        {
            coins.Show(shown.Coins);
            gems.Show(shown.Gems);
            // whoever has chosen a new face sees it arrive
            if (worn.Owner == shown.Id && worn.Face is not null && worn.Face != shown.AvatarId) avatar.Owner.ScaleTo(1.2f, 0.12f, ended: () => avatar.Owner.ScaleTo(1, 0.7f, Easing.ElasticOut));
            worn = (shown.Id, shown.AvatarId);
        }
        RefreshGetMore();
    }

    // the store itself may have switched the way to it off
    void RefreshGetMore()
    {
        getMore.Label = I2Loc.Get("Store/GET_MORE_CURRENCY");
        if (ProfileManager.Instance is not { } manager) return;
        var isOpen = FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_CURRENCY_STORE) == FeatureState.On;
        if (isOpen == (manager.ProfileHeaderCurrencyButton == getMore)) return;
        manager.ProfileHeaderCurrencyButton = isOpen ? getMore : null;
        getMore.Interactable = isOpen;
    }

    void OpenProfile() => Navigator.Open(other is null ? LayoutDefinitions.GetLocalUserProfileScreen(OwnProfile.Current.Model) : LayoutDefinitions.GetOtherUserProfileScreen(other));

    /// <summary>Keys don't go where nothing is seen.</summary>
    public bool LetsFocusIn { get; private set; }

    internal void Place(LayoutTemplate.DisplayMode mode, float left, float seconds)
    {
        var height = HeightOf(mode);
        LetsFocusIn = height > 0;
        var limit = Owner.GetBelow<WidthLimit>()!;
        limit.Widest = left > 0 ? Space.Table : Space.Column;
        limit.OnSizeChanged();
        var isFull = mode == LayoutTemplate.DisplayMode.Full;
        Owner.Top(Math.Max(height, SmallHeight), Owner.Transform.AnchoredPosition.Y * -1, left);
        Owner.MoveTo(new Vector2(left / 2, height == 0 ? SmallHeight + Space.Two : 0), seconds);
        if (height == 0) return;
        var size = isFull ? 144 : 72;
        avatar.SetSize(size);
        person.Asks(0, size + Space.One, flexibleWidth: 1);
        // beside the large picture there is room for it below the name, and none at its side
        purse.SetParent(isFull ? words : row);
        if (!isFull) purse.SiblingIndex = 1;
        words.Get<StackGroup>()!.Spacing = isFull ? 2 : 0;
        person.Get<Panel>()!.Radius = person.Get<FocusRing>()!.Corner = size / 2 + Space.Half;
        userName.FontSize = isFull ? TypeSize.Title : TypeSize.Body;
    }
}
