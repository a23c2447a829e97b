using Material.Icons;
using Velkor.UI;

namespace Velkor.Profile;

/// <summary>What lies over the upper edge of a page: the way back, and what one has or can do.</summary>
sealed class ProfileTools : Component
{
    const float Height = 104, Fades = 0.15f;

    CountingLabel? coins, gems;
    SceneObject? purse, more;
    ScrollView? view;
    bool isScrolled;

    public static ProfileTools Make(SceneObject screen, ProfilePage page)
    {
        var bar = screen.New("Tools").Top(Height, 0, Space.Half, Space.Half);
        bar.Add<FocusHead>();
        var made = bar.Add<ProfileTools>();
        var row = bar.AddRow(Space.Half).Fill();
        WayBack.Make(AddDisc(row, "Way back"));
        row.AddSpring();
        if (page.IsOwn) made.AddOwn(row);
        else
        {
            made.more = AddDisc(row, "More");
            made.more.AddIconButton(MaterialIconKind.DotsHorizontal, I2Loc.Get("ProfileMenu/MORE"), () => made.Run(_ => PersonMenu.Open(page)));
            made.more.SetActive(false);
        }
        return made;
    }

    void AddOwn(SceneObject row)
    {
        purse = row.AddRow(Space.Half, name: "Purse");
        coins = CountingLabel.Make(purse, "coin", MaterialIconKind.StarCircle, "Header/COINS");
        gems = CountingLabel.Make(purse, "gem", MaterialIconKind.DiamondStone, "Header/GEMS");
        if (FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_NEW_ADS) == FeatureState.On)
            coins.AddGetMore(static () =>
            {
                Stores.StoreScreen.ShowFreeCoinsMenu();
                AnalyticsManager.Instance?.TrackEvent("coin_wallet.add_currency.clicked");
            }).Label = I2Loc.Get("Store/FREE_COINS");
        var state = FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_CURRENCY_STORE);
        if (state == FeatureState.On)
            gems.AddGetMore(static () => CurrencyStoreHelper.Navigate(CurrencyStoreHelper.GEMS_SUBTYPE)).Label = I2Loc.Get("Store/GET_MORE_CURRENCY");
        state = FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_SETTINGS);
        if (state == FeatureState.Off) return;
        AddDisc(row, "Settings").AddIconButton(MaterialIconKind.CogOutline, I2Loc.Get("NavMenu/SETTINGS"), static () =>
        {
            Navigator.Open(LayoutDefinitions.GetSettingsScreen());
            AnalyticsManager.Instance?.TrackEvent("profile.settings");
        }).Interactable = state == FeatureState.On;
    }

    /// <summary>The page scrolls below it, so a sign stands on a ground of its own.</summary>
    static SceneObject AddDisc(SceneObject row, string name)
    {
        var disc = row.AddPanel(name, Theme.Current.Background.WithAlpha(0.55f), Space.Touch / 2).Asks(height: Space.Touch);
        disc.Stacked(Axis.Horizontal, 0);
        return disc;
    }

    /// <param name="page">Where the person's panels scroll.</param>
    public void Show(ProfileViewModel person, ScrollView page)
    {
        if (view is null) (view = page).Changed.Add(_ => MakeWay());
        coins?.Show(person.Coins);
        gems?.Show(person.Gems);
        more?.SetActive(true);
    }

    /// <summary>Coins and gems would lie on the name that is scrolled below them.</summary>
    void MakeWay()
    {
        if (purse is null || isScrolled == view!.DistanceFromTop > Height) return;
        isScrolled = !isScrolled;
        purse.SetActive(true);
        purse.FadeTo(isScrolled ? 0 : 1, Fades, ended: () => purse.SetActive(!isScrolled));
    }
}
