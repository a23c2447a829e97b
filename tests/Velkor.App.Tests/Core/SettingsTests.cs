using Velkor.Caching;
using Velkor.Engine;
using Velkor.Settings;

namespace Velkor.App.Tests;

public sealed class SettingsTests : AppRunTest
{
    [Fact]
    public void Settings_begin_with_their_defaults_and_are_stored_at_once()
    {
        Assert.True(AppSettings.GetValueForSetting<bool>(AppSettings.SOUND_EFFECT_ENABLED));
        Assert.False(AppSettings.GetValueForSetting<bool>(AppSettings.ALLOW_SHORT_FUSION_NOTIFICATIONS));
        Assert.True(AppSettings.GetEnabledForSetting(AppSettings.ALLOW_SHORT_FUSION_NOTIFICATIONS));
        Assert.Equal(1f, AppSettings.GetValueForSetting<float>(AppSettings.TOUCH_SENSITIVITY));
        Assert.True(AppSettings.SetValueForSetting(AppSettings.CACHE_MODE_KEY, CacheMode.High));
        Assert.Equal("""{"mySaveSavedValue":1,"isEnabled":true}""", Preferences.Current.GetText("ASPP_CacheMode"));
        Assert.Equal("""{"mySaveSavedValue":true,"isEnabled":true}""", Preferences.Current.GetText("ASPP_SOUND_EFFECT_KEY"));
    }

    [Fact]
    public void A_setting_is_enabled_only_with_all_above_it()
    {
        AppSettings.SetEnabledForSetting(AppSettings.ALLOW_NOTIFICATIONS, false);
        Assert.False(AppSettings.GetEnabledForSetting(AppSettings.ALLOW_TRADE_ACCEPTED_NOTIFICATIONS));
        Assert.True(AppSettings.GetValueForSetting<bool>(AppSettings.ALLOW_TRADE_ACCEPTED_NOTIFICATIONS));
        AppSettings.SetEnabledForSetting(AppSettings.ALLOW_NOTIFICATIONS, true);
        Assert.True(AppSettings.GetEnabledForSetting(AppSettings.ALLOW_TRADE_ACCEPTED_NOTIFICATIONS));
    }

    [Fact]
    public void Settings_of_earlier_versions_are_taken_over()
    {
        Preferences.Current.SetInt("VIBRATION_EFFECT_KEY", 0);
        Preferences.Current.SetText("ASPP_VIBRATION_EFFECT_KEY", """{"mySaveSavedValue":true,"isEnabled":false}""");
        Preferences.Current.SetText("ASPP_TOOL_TIPS_KEY", """{"mySaveSavedValue":fal""");
        Preferences.Current.SetInt("SOUND_ON_KEY", 0);
        Assert.False(AppSettings.GetValueForSetting<bool>(AppSettings.VIBRATION_EFFECT_ENABLED));
        Assert.True(AppSettings.GetEnabledForSetting(AppSettings.VIBRATION_EFFECT_ENABLED));
        Assert.False(Preferences.Current.Has("VIBRATION_EFFECT_KEY"));
        Assert.True(AppSettings.GetValueForSetting<bool>(AppSettings.TOOL_TIP_EFFECT_ENABLED));

        var started = AppSettings.Create().StartupAsync();
        Step(2);
        Assert.True(started.IsCompletedSuccessfully);
        Assert.False(AppSettings.GetValueForSetting<bool>(AppSettings.SOUND_EFFECT_ENABLED));
        Assert.False(Preferences.Current.Has("SOUND_ON_KEY"));
    }

    [Fact]
    public void Wrong_kinds_and_unknown_keys_are_reported_and_change_nothing()
    {
        Assert.Equal(CacheMode.Medium, AppSettings.GetValueForSetting<CacheMode>(AppSettings.SOUND_EFFECT_ENABLED));
        Assert.False(AppSettings.SetValueForSetting(AppSettings.TOUCH_SENSITIVITY, 2f));
        Assert.Equal(1.0, AppSettings.GetValueForSetting<double>(AppSettings.TOUCH_SENSITIVITY));
        Assert.False(AppSettings.GetEnabledForSetting("nothing"));
        Assert.Equal(0, AppSettings.GetValueForSetting<double>("nothing"));
        Assert.Equal(4, Lines.Count(line => line.Severity == LogSeverity.Error));
    }

    [Theory]
    [InlineData("", FeatureState.On)]
    [InlineData("Store = Off", FeatureState.Off)]
    [InlineData("Store = 1", FeatureState.Off)]
    [InlineData("Store = off", FeatureState.On)]
    [InlineData("Store = TempOff", FeatureState.TempOff)]
    [InlineData("Store = TempOff\nHomeModule_Store = Off", FeatureState.Off)]
    [InlineData("HomeModule_Store = TempOff", FeatureState.TempOff)]
    public void A_feature_is_never_more_on_than_the_one_above_it(string configured, FeatureState expected)
    {
        Settings("[FeatureStates]\n" + configured);
        Assert.Equal(expected, FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_HM_STORE, FeatureStateSettings.FEATURE_KEY_STORE));
    }
}
