using static Velkor.LayoutDefinitions;
using static Velkor.LayoutTemplate;

namespace Velkor.App.Tests.Shell;

public sealed class DefinitionTests : AppRunTest
{
    public DefinitionTests() => OwnProfile.Current.Model = new ProfileViewModel("me", "Annika");

    static string Describe(LayoutTemplateData screen) =>
        $"{string.Join(' ', screen.Tabs.Select(tab => tab.SceneName))} | {screen.StartingTab} {screen.Header} {screen.Top}";

    [Theory]
    [InlineData("", "Feed Trade TradeWishList | 1 Tabs Small")]
    [InlineData("Feed = Off", "Trade TradeWishList | 0 Tabs Small")]
    [InlineData("TradeList = Off", "Feed Trade | 1 Tabs Small")]
    [InlineData("Feed = Off\nTradeList = Off", "Trade | 0 Default Small")]
    [InlineData("Trade = TempOff\nTradeList = TempOff", "Feed Trade TradeWishList | 1 Tabs Small")]
    public void The_trade_area_has_the_tabs_that_are_not_off(string states, string expected)
    {
        Settings($"[Application]\nBundleName = Pellan\n[FeatureStates]\n{states}");
        Assert.Equal(expected, Describe(GetTradeScreen()));
    }

    [Theory]
    [InlineData("Pellan", "Trophies | 0 Title Small", "HomeMenu | 0 Default Small")]
    [InlineData("Quonel", "SetAwardProgress SetCollection Trophies | 2 Tabs Small", "HomeMenu | 0 Default Full")]
    public void Editions_differ(string edition, string trophies, string home)
    {
        AppSetupOf(edition);
        Assert.Equal(trophies, Describe(GetSetsScreen(SetsScreenType.TROPHIES)));
        Assert.Equal(home, Describe(GetHomeScreen()));
    }

    static void AppSetupOf(string edition)
    {
        IniSettings.LoadData(edition);
        GameConfig.Initialize();
    }

    [Fact]
    public void Somebody_elses_screens_say_whose_they_are()
    {
        var other = new ProfileViewModel("other", "THOMAS");
        Assert.Equal((DisplayMode.Full, "THOMAS' trophies"), (GetUserTrophyScreen(other).Top, GetUserTrophyScreen(other).Tabs[0].Title));
        Assert.Equal((DisplayMode.Small, "Trophies"), (GetTrophyScreen().Top, GetTrophyScreen().Tabs[0].Title));
        Assert.Equal([DisplayMode.Small, DisplayMode.Full, DisplayMode.Small], new[] { null, other, OwnProfile.Current.Model }.Select(who => GetFollowUsersScreen(owner: who).Top));
        Assert.Null(GetLocalUserProfileScreen(other).Profile);
        Assert.Equal(other, GetOtherUserProfileScreen(other).Profile);
    }

    [Fact]
    public void Addresses_name_the_editions_scene()
    {
        var url = new UrlBuilder().SetUrl("//FTUE/FTUECanvas/Scripts");
        Assert.Equal(("Pellan-FTUE/FTUECanvas/Scripts", "Pellan-FTUE", "FTUE"), (url.Url, url.Scene, url.SceneName));
        url.SetUrl("Store");
        Assert.Equal("", url.Url);
        Assert.Contains(Lines, line => line.Text == "Invalid URL! You're probably missing a /Store");
        Assert.Equal([true, true, false], new[] { "x-Mail/MailCanvas", "Articles/Canvas/Scripts", "Store/Canvas" }.Select(Navigator.isMailScene));
    }
}
