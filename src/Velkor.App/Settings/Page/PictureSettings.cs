using Material.Icons;
using Velkor.Caching;

namespace Velkor.Settings;

/// <summary>How many pictures are kept on the disk.</summary>
static class PictureSettings
{
    const double Megabyte = 1024 * 1024;

    static SettingSwitch Performance => new("PerformanceMode", "Settings/PERFORMANCE_MODE", MaterialIconKind.ImageMultipleOutline,
        static () => AppSettings.GetValueForSetting<CacheMode>(AppSettings.CACHE_MODE_KEY) == CacheMode.High, static isOn =>
        {
            AnalyticsManager.Instance?.TrackSettingsChangedEvent("PerformanceMode", $"{isOn}");
            var mode = isOn ? CacheMode.High : CacheMode.Medium;
            AppSettings.SetValueForSetting(AppSettings.CACHE_MODE_KEY, mode);
            DiskCacheManager.Instance?.TextureDiskCache?.ChangeMode(mode);
            return Task.CompletedTask;
        });

    public static void AddTo(SceneObject rows, List<SwitchRow?> switches)
    {
        switches.Add(SwitchRow.Add(rows, Performance));
        Label? size = null;
        var row = rows.AddWay("ClearCache", "RefreshLocalImages", MaterialIconKind.Broom, "Settings/CLEAR_CACHE", () => RoutineManager.Start(async _ =>
        {
            if (DiskCacheManager.Instance is not { } manager) return;
            if (!await manager.Clear()) PopupManager.Instance?.Instantiate(I2Loc.Get("Settings/CLEAR_CACHE_FAILED"));
            if (size.Live() is { } shown) shown.Text = Describe();
        }), remark: Describe());
        size = row?.Owner.GetAllBelow<Label>()[^1];
    }

    static string Describe() => I2Loc.Get("Common/Cache: {0}Mb", UIUtility.FormatRoundedNumber((DiskCacheManager.Instance?.TextureDiskCache?.TotalSize ?? 0) / Megabyte, 0));
}
