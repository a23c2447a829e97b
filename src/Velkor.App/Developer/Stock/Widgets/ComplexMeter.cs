using Material.Icons;

namespace Velkor.UI;

/// <summary>How far something has come: a bar with "3 / 12" and "25.0%" above it, and, where that is wanted, a sign once it is complete.</summary>
public sealed class ComplexMeter : Component
{
    const int PERCENT_DECIMAL_COUNT = 1;
    const string Percent = "Widgets/PERCENT";

    Label count = null!, percentComplete = null!;
    ProgressBar meter = null!;
    Group meterLook = null!;
    SceneObject? completionCheckMark;

    /// <param name="showsCompletion">Replaces the count by a check mark at the end.</param>
    public static ComplexMeter Make(SceneObject parent, bool showsCompletion = false)
    {
        var item = parent.AddColumn(Space.Half, name: "Meter");
        var made = item.Add<ComplexMeter>();
        var words = item.AddRow(Space.One).Asks(height: 40);
        made.count = words.AddText("", TypeSize.Small, weight: Kit.Bold);
        if (showsCompletion) made.completionCheckMark = words.AddIcon(MaterialIconKind.CheckCircle, 36, Theme.Of(parent).AccentLine).Owner;
        words.AddSpring();
        made.percentComplete = words.AddQuietText("");
        made.meter = item.AddProgress();
        made.meterLook = made.meter.Owner.Add<Group>();
        return made;
    }

    /// <param name="suffixText">Says what is counted.</param>
    /// <param name="formatLocKey">A term with {0} for the percentage.</param>
    public void SetProgress(int currentCount, int totalCount, string suffixText = "", string formatLocKey = Percent)
    {
        SetCount(currentCount, totalCount, suffixText);
        SetPercentComplete(totalCount == 0 ? 0 : (float)currentCount / totalCount, formatLocKey);
        ToggleMeterComplete(currentCount >= totalCount);
    }

    public void SetCount(int currentCount, int totalCount, string suffixText = "") =>
        count.Text = $"{currentCount} / {totalCount} {suffixText}".TrimEnd();

    public void SetPercentComplete(float percent, string formatLocKey = Percent)
    {
        meter.Done = percent;
        percentComplete.Text = I2Loc.Get(formatLocKey, UIUtility.FormatRoundedNumber(Math.Clamp(percent, 0, 1) * 100, PERCENT_DECIMAL_COUNT));
    }

    void ToggleMeterComplete(bool complete)
    {
        if (completionCheckMark is null) return;
        completionCheckMark.SetActive(complete);
        count.Owner.SetActive(!complete);
        meterLook.Alpha = complete ? 0.5f : 1;
    }
}
