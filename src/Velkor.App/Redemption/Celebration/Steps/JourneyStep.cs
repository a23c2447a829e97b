using Velkor.Core.PropertyField;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>A campaign's picture, and how far its journey has come by what is rewarded now.</summary>
sealed class JourneyStep : CelebrationStep
{
    const float Fills = 0.8f;

    ProgressBar bar = null!;
    Label tier = null!;

    public required IPropertyFieldModel<CampaignThemeModel.Property> Theme { get; init; }

    ProgressValue Progress => (ProgressValue)Theme.GetPropertyFieldValue(CampaignThemeModel.Property.Progress_OverTime)!;

    public override Task<bool> Prepare(CancellationToken token)
    {
        if (Theme.GetPropertyFieldValue(CampaignThemeModel.Property.Image) is string picture) Owner.AddThing(picture, 640, 400, Point.Centre, 0, 190, -2, 26);
        tier = Owner.AddTitle("", TypeSize.Display, TextAlign.Centre);
        tier.Owner.At(Point.Centre, 686, 100, 0, -110);
        bar = Owner.AddProgress((float)Progress.Previous / Progress.Total, 28);
        bar.Owner.At(Point.Centre, 600, 28, 0, -220);
        return Task.FromResult(Progress.Total > 0);
    }

    public override async Task Play(CancellationToken token)
    {
        Room.Shine(Color.Parse("#FFB870").WithAlpha(0.4f));
        tier.Text = Reached(Progress.Previous);
        Sounds.Play(Sound.LevelUp);
        var (from, to) = ((float)Progress.Previous / Progress.Total, (float)Progress.Current / Progress.Total);
        await Count(Fills, share => bar.Done = from + (to - from) * Easing.CubicOut(share), token);
        tier.Text = Reached(Progress.Current);
        tier.Owner.GrowFrom(1.3f, 0.25f);
        if (Progress.Current >= Progress.Total) Room.Celebrate(Color.Parse("#FFD066"), 170);
        AddEnd(Owner);
        await Press(token);
    }

    string Reached(int tiers) => tiers >= Progress.Total ? I2Loc.Get("Rewards/JOURNEY_COMPLETE") : I2Loc.Get("Rewards/TIER", $"{tiers}", $"{Progress.Total}");
}
