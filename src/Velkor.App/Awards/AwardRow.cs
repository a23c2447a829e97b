using Velkor.SetCollection;
using Velkor.UI;

namespace Velkor.Awards;

/// <summary>An award that somebody has begun to earn. A press leads to the cards that are still missing.</summary>
sealed class AwardRow : Component
{
    /// <summary>The thing stands out above its panel.</summary>
    public const float Height = AwardPanel.Height + Space.Two;

    /// <summary>Where the row stands, as its presses are counted.</summary>
    public string Place { get; set; } = "set_award_progress";

    AwardPanel panel = null!;
    AwardProgressModel? entry;

    public static void Build(SceneObject cell)
    {
        var made = cell.Add<AwardRow>();
        made.panel = cell.AddAward();
        made.panel.Owner.Bottom(AwardPanel.Height);
        cell.Pressable(made.Open);
    }

    public void Show(AwardProgressModel shown)
    {
        entry = shown;
        var award = shown.Award;
        var title = award?.Title ?? shown.SetTitle ?? "";
        panel.Show(title, AwardTexts.OfLastCard(shown.Count.Owned, shown.Count.Total), isClaimable: false, award?.Redeemable, award is null ? null : AwardTexts.CountdownOf(award));
        panel.Meter.Show(shown.Count.Owned, shown.Count.Total);
        Owner.Get<Button>()!.Label = title;
    }

    void Open()
    {
        AnalyticsManager.Instance?.Track($"{Place}.award_clicked",
            "award_id", entry!.Award?.InstanceId, "set_id", entry.SetId, "variant_id", entry.VariantId, "set_name", entry.Award?.Title);
        SetCollectionManager.OpenSetDetails(entry!.SetId ?? "", entry.WaveId, entry.VariantId);
    }
}
