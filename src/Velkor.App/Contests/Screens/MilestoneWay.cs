using Material.Icons;
using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Contests;

/// <summary>The way of somebody's points past what is won on it, in chalk. What is reached can be taken by a press.</summary>
public sealed class MilestoneWay : Component, ISizeWatcher
{
    public const float Height = 88;
    const float ThingSize = 72, LineHeight = 10, Grows = 0.5f;

    readonly List<(ContestMilestoneInfo Milestone, SceneObject Cell, Button Button, SceneObject Done, Panel Light)> cells = [];
    SceneObject line = null!, reached = null!, row = null!;
    static readonly MotionProperty<MilestoneWay, float> growth = new(static way => way.share, static (way, share) => way.Draw(share));

    float share;

    /// <summary>Told which reward the person takes.</summary>
    public Signal<ContestMilestoneInfo> Claimed { get; } = new();

    public static MilestoneWay Make(SceneObject parent)
    {
        var item = parent.New("Milestones").Asks(height: Height);
        var made = item.Add<MilestoneWay>();
        made.line = item.AddPanel("Chalk", Color.White.WithAlpha(0.28f), LineHeight / 2).Fill(0, (Height - LineHeight) / 2, ThingSize / 2, (Height - LineHeight) / 2);
        made.reached = made.line.AddPanel("Reached", Theme.Current.Accent, LineHeight / 2).At(Point.Left, 0, LineHeight);
        made.row = item.New("Things").Fill();
        made.row.Stacked(Axis.Horizontal, 0).Align = Point.Centre;
        return made;
    }

    /// <summary>How far the way has been gone: each milestone ends an equal part of it.</summary>
    /// <returns>From 0 to 1.</returns>
    public static float ShareOf(IReadOnlyList<int> thresholds, int points)
    {
        var (done, from) = (0f, 0);
        foreach (var threshold in thresholds)
        {
            done += threshold <= from ? 1 : Math.Clamp((points - from) / (float)(threshold - from), 0, 1);
            from = threshold;
        }
        return thresholds.Count == 0 ? 0 : done / thresholds.Count;
    }

    public void Show(JoinedContestInfo contest)
    {
        var milestones = contest.ContestDefinition.ContestMilestones;
        var isSame = cells.Select(static cell => cell.Milestone.Id).SequenceEqual(milestones.Select(static milestone => milestone.Id));
        if (!isSame)
        {
            row.Clear();
            cells.Clear();
            foreach (var milestone in milestones) Add(milestone);
        }
        var missing = contest.ContestDefinition.State >= ContestState.FINAL ? "Common/STATUS_COMPLETED" : "Contests/IN_PROGRESS";
        foreach (var (milestone, cell, button, done, light) in cells)
        {
            var (isClaimed, isClaimable) = (contest.IsClaimed(milestone), contest.IsClaimable(milestone));
            if (isClaimable && !button.Interactable && isSame && !Kit.WantsCalm) cell.ScaleTo(1.2f, 0.16f, Easing.CubicOut, () => cell.Live()?.ScaleTo(1, 0.3f, Easing.BackOut));
            button.Interactable = isClaimable;
            button.Value = I2Loc.Get(isClaimed ? "Contests/TAKEN" : isClaimable ? "Awards/CLAIM" : missing);
            done.SetActive(isClaimed);
            light.Enabled = isClaimable;
            foreach (var thing in cell.GetAllBelow<Thing>()) thing.Grey = isClaimable ? 0 : isClaimed ? 0.8f : 0.45f;
        }
        var next = ShareOf([.. milestones.Select(static milestone => milestone.ScoreThreshold)], contest.AccruedValue);
        if (isSame && next == share) return;
        if (isSame && !Kit.WantsCalm) Owner.GetOrAdd<Motions>().Start(this, growth, next, Grows, Easing.CubicOut);
        else Draw(next);
    }

    void Add(ContestMilestoneInfo milestone)
    {
        var cell = row.AddRow(Space.Half, name: milestone.Name).Asks(0, Height, flexibleWidth: 1);
        cell.Get<StackGroup>()!.Align = Point.Right;
        // above the line
        var points = cell.AddText(ContestTexts.Points(milestone.ScoreThreshold), TypeSize.Small, weight: Kit.Bold).OneLine();
        points.Place = TextPlace.Top;
        points.Owner.Asks(height: Height);
        var place = cell.New("Reward").Asks(ThingSize, ThingSize);
        var light = place.AddPanel("Light", Theme.Current.Accent, ThingSize / 2).Fill(-4, -4, -4, -4).Get<Panel>()!;
        if (RewardContents.Of(milestone.Reward, RewardContents.DisplayOrder) is [var best, ..])
        {
            var view = RedeemableItemView.Make(place, ThingSize, hasCaption: false);
            view.Show(best, RedeemableItemPanel.CacheTag, [], null);
            view.Owner.Fill(2);
        }
        var done = place.AddIcon(MaterialIconKind.CheckBold, 48, Theme.Current.Accent).Owner.At(Point.Centre, 48, 48);
        var button = place.Pressable(() => Claimed.Invoke(milestone), offAlpha: 1);
        button.Label = $"{milestone.Name}, {I2Loc.Get("Contests/NUMBER_OF_POINTS", ContestTexts.Points(milestone.ScoreThreshold))}";
        cells.Add((milestone, cell, button, done, light));
    }

    public void OnSizeChanged() => Draw(share);

    // a thing stands with its middle where its part of the way ends
    void Draw(float next)
    {
        share = next;
        reached.At(Point.Left, Math.Max(0, share * Transform.Width - ThingSize / 2), LineHeight);
    }
}
