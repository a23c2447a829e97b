using Velkor.Backend.Worlds;
using Velkor.Engine;
using Velkor.Settings;

namespace Velkor.App.Tests;

public sealed class CoreTests : AppRunTest
{
    class Happened : IEvent;
    sealed class HappenedMore : Happened;

    [Fact]
    public void Events_reach_exactly_their_class_in_order_and_once()
    {
        var bus = new EventDispatcher();
        var heard = new List<string>();
        EventListener<Happened> first = _ => heard.Add("first");
        EventListener<Happened> second = _ =>
        {
            heard.Add("second");
            bus.RemoveListener(first);
        };
        bus.AddListener(first).AddListener(second).AddListener(first);
        bus.Dispatch(new HappenedMore());
        Assert.Empty(heard);
        bus.Dispatch(new Happened());
        bus.Dispatch(new Happened());
        Assert.Equal(["first", "second", "second"], heard);
        Assert.Equal(1, bus.ListenerLookupCount);
    }

    [Fact]
    public void One_listener_can_hear_of_several_classes()
    {
        var bus = new EventDispatcher();
        var heard = new List<string>();
        EventListener<IEvent> any = e => heard.Add(e.GetType().Name);
        bus.AddListener<Happened>(any).AddListener<HappenedMore>(any);
        bus.Dispatch(new Happened());
        bus.Dispatch(new HappenedMore());
        bus.RemoveListener<Happened>(any);
        bus.Dispatch(new Happened());
        bus.Dispatch(new HappenedMore());
        Assert.Equal(["Happened", "HappenedMore", "HappenedMore"], heard);
    }

    [Fact]
    public void Records_keep_their_kinds_and_their_credentials_apart()
    {
        var date = new DateTime(2026, 12, 22, 10, 0, 0, DateTimeKind.Utc);
        new PlayerPrefRecord<DateTime>("date").p_Value = date;
        Preferences.Current.SetInt("two", 2);
        Preferences.Current.SetText("broken", "x");
        Assert.Equal(date, new PlayerPrefRecord<DateTime>("date").p_Value);
        Assert.False(new PlayerPrefRecord<bool>("two", true));
        Assert.Equal(7, new PlayerPrefRecord<long>("broken", 7).p_Value);
        Assert.Contains(Lines, line => line.Text.Contains("broken"));

        Preferences.Current.SetText("vorsanejwt", "secret");
        Assert.Equal("secret", QurelPlayerPrefs.p_VorsaneToken.p_Value);
        Assert.False(Preferences.Current.Has("vorsanejwt"));
        QurelPlayerPrefs.p_VorsaneToken.Clear();
        Assert.Equal("", QurelPlayerPrefs.p_VorsaneToken.p_Value);
    }

    [Fact]
    public void Everybody_who_uses_a_device_has_their_own_marks()
    {
        Preferences.Current.SetText("tips", "trades");
        Preferences.Current.SetText("ASPP_RECEIVE_EMAILS_KEY", """{"mySaveSavedValue":false,"isEnabled":true}""");
        var tips = new PersonalPrefRecord<string>("tips", "");
        // what there was before is that of the first one
        Use("annika", "trades", false);
        tips.p_Value = "missions";
        Use("berthold", "", true);
        tips.p_Value = "store";
        AppSettings.SetValueForSetting(AppSettings.SOUND_EFFECT_ENABLED, false);
        Use("annika", "missions", false);
        Assert.False(AppSettings.GetValueForSetting<bool>(AppSettings.SOUND_EFFECT_ENABLED));

        void Use(string person, string read, bool wantsMails)
        {
            QurelPlayerPrefs.p_ProfileId.p_Value = person;
            Assert.Equal((read, wantsMails), (tips.p_Value, AppSettings.GetValueForSetting<bool>(AppSettings.RECEIVE_EMAILS_ENABLED)));
        }
    }

    [Fact]
    public void Only_the_last_used_settings_are_remembered()
    {
        var record = new PlayerPrefRecord<string>("filters", "");
        var cache = new PlayerPrefSettingsCache<int>(record, 3, 2);
        foreach (var (id, value) in new[] { ("a", 1), ("b", 2), ("c", 3), ("d", 4) }) cache.SaveSettings(id, value, false);
        Assert.False(cache.LoadSettings("a", null, out _));
        Assert.True(cache.LoadSettings("b", null, out var kept));
        Assert.Equal(2, kept);
        var next = new PlayerPrefSettingsCache<int>(record, 3, 2);
        Assert.False(next.LoadSettings("c", null, out _));
        Assert.True(next.LoadSettings("d", null, out _));
        // what was put back to the usual does not return with the next start
        next.SaveSettings("d", 0, isDefault: true);
        Assert.False(new PlayerPrefSettingsCache<int>(record, 3, 2).LoadSettings("d", null, out _));
    }

    sealed class Filter
    {
        public string Year = "";
        public int Team { get; set; }
    }

    [Fact]
    public void Remembered_settings_keep_their_fields_too()
    {
        var record = new PlayerPrefRecord<string>("filters", "");
        new PlayerPrefSettingsCache<Filter>(record, 3, 3).SaveSettings("binder", new Filter { Year = "2026", Team = 7 }, false);
        Assert.True(new PlayerPrefSettingsCache<Filter>(record, 3, 3).LoadSettings("binder", null, out var kept));
        Assert.Equal(("2026", 7), (kept!.Year, kept.Team));
    }

    [Fact]
    public void Settings_files_follow_their_grammar()
    {
        var file = new IniFile { Qualifiers = ["android"] };
        file.Import(new StringReader("""
            ; a comment
            [Cache]
            LowDeviceMemory = 1000
            Url.android = "here"
            Url.ios = there
            size = 2.9
            size = 12.9
            flag = no
            off = False
            text = b ; c
            [Open=1
            """));
        Assert.Equal("1000", file["CACHE", "lowDeviceMemory"]);
        Assert.Equal("here", file["Cache", "url"]);
        Assert.Equal(10, file.GetInteger("Cache", "size", 0, 0, 10));
        Assert.True(file.GetBoolean("Cache", "flag", false));
        Assert.False(file.GetBoolean("Cache", "off", true));
        Assert.Equal("b ; c", file["Cache", "text"]);
        Assert.Equal(["lowdevicememory", "url", "size", "flag", "off", "text", "[open"], file.GetKeys("Cache"));
    }

    [Fact]
    public void Settings_are_converted_once_and_failures_give_the_default()
    {
        Settings("""
            [Config]
            scale = 2.5
            list = [1, 2 ,3]
            bare = 1,2,3
            broken = [1,x]
            on = TRUE
            """);
        Assert.Equal(2.5f, ConfigManager.Get(ConfigSection.Config, "scale", 0f));
        Assert.Equal(9, ConfigManager.Get(ConfigSection.Config, "scale", 9));
        Assert.Equal(9, ConfigManager.Get(ConfigSection.Config, "scale", 9));
        Assert.Single(Lines, line => line.Severity == LogSeverity.Error);
        Assert.Equal([1, 2, 3], ConfigManager.GetArray<int>(ConfigSection.Config, "list"));
        Assert.Equal([7], ConfigManager.GetArray<int>(ConfigSection.Config, "bare", [7]));
        Assert.Null(ConfigManager.GetArray<int>(ConfigSection.Config, "broken"));
        Assert.True(ConfigManager.Get(ConfigSection.Config, "on", false));
    }

    [Fact]
    public void Queued_actions_run_at_the_frames_end_and_their_own_a_frame_later()
    {
        var sender = Stage.Root.New("relay").Add<ComponentEventSender>();
        var said = new List<string>();
        sender.SendEvent(() =>
        {
            said.Add("first");
            sender.SendEvent(() => said.Add("third"));
        });
        sender.SendEvent(() => said.Add("second"));
        Step();
        Assert.Equal(["first", "second"], said);
        Step();
        Assert.Equal(["first", "second", "third"], said);
    }
}

public sealed class EditionTests() : AppRunTest("Zenquo")
{
    [Fact]
    public void The_edition_is_chosen_at_the_start_and_decides_addresses_and_features()
    {
        Assert.Equal(GameConfig.BundleName.Zenquo, GameConfig.Bundle);
        Assert.Equal("zenquo-dev", GameConfig.URLScheme);
        Assert.True(GameConfig.HasCollectorTimelineFor(GameConfig.Bundle));
        Assert.False(GameConfig.HasContestsFor(GameConfig.Bundle));
        Assert.Equal("https://zenquo.velkor.example/images/team/logo-color-7.png", URLs.GetGroupImageUrl("7"));
        Assert.Null(URLs.GetGroupImageUrl("0"));
        Assert.False(GameConfig.SetApp(GameConfig.AppName.Pellan));
        Assert.Equal(GameConfig.AppName.Zenquo, GameConfig.App);
        Assert.Equal("https://zenquo.velkor.example/images/news/header-zenquo-missions.jpg", URLs.GetHeaderImageUrl("missions"));
    }

    [Fact]
    public void Every_edition_welcomes_people_with_its_own_cards()
    {
        foreach (var edition in Enum.GetValues<GameConfig.BundleName>().Where(edition => edition >= 0))
        {
            IniSettings.LoadData(edition.ToString());
            var cards = ConfigManager.GetArray<string>(ConfigSection.FTUE, "WelcomeCards")!;
            Assert.Equal(5, cards.Select(WorldCatalogue.Of(edition.ToString()).FindCard).OfType<Card>().Count());
        }
    }
}
