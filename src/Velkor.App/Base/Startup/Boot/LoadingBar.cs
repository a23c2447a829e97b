using System.Globalization;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor;

/// <summary>A bar that glides to its value, with the percentage below and, for a download, how much of it is there.</summary>
public sealed class LoadingBar : Component, IAnimated
{
    const float LerpDuration = 0.5f;

    ProgressBar bar = null!;
    Label percent = null!;
    float from, target, shown, time;
    long totalBytes;

    internal static LoadingBar Make(SceneObject parent, string name)
    {
        var column = parent.AddColumn(Space.Half, name: name);
        var made = column.Add<LoadingBar>();
        made.bar = column.AddProgress(height: 10);
        made.percent = column.AddQuietText("", align: TextAlign.Centre);
        return made;
    }

    public float GetPercent() => target;

    /// <summary>Says beside the percentage that it takes longer than usual.</summary>
    public bool IsSlow
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Show(shown);
        }
    }

    /// <summary>Sets the fraction that is done, from 0 to 1.</summary>
    public void SetPercent(float fraction) => SetDownloadPercent(fraction, 0);

    public void SetDownloadPercent(float fraction, long bytes)
    {
        (from, target, time, totalBytes) = (shown, Math.Clamp(fraction, 0, 1), 0, bytes);
        // what else it says holds at once
        Show(IsRunning ? shown : target);
    }

    protected override void OnEnable() => Show(target);

    public void Animate(float seconds)
    {
        if (shown == target) return;
        time = Math.Min(time + seconds, LerpDuration);
        Show(time >= LerpDuration ? target : from + (target - from) * Easing.CubicOut(time / LerpDuration));
    }

    void Show(float fraction)
    {
        shown = fraction;
        bar.Done = fraction;
        var done = I2Loc.Get("Widgets/PERCENT", ((int)(fraction * 100)).ToString(CultureInfo.InvariantCulture));
        if (totalBytes > 0) done += $" ({UIUtility.BytesToString((long)(totalBytes * fraction))} / {UIUtility.BytesToString(totalBytes)})";
        percent.Text = IsSlow ? $"{done} · {I2Loc.Get("Common/TAKES_LONGER")}" : done;
    }
}
