using Velkor.SetCollection;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>How far the new cards have brought the versions of a set. One alone fills the room; several share it.</summary>
sealed class ProgressStep : CelebrationStep
{
    const double FillsIn = 2, Slowest = 0.2;

    readonly List<VariantProgressModel> models = [];

    public required SetProgressTracker SetTracker { get; init; }

    public override async Task<bool> Prepare(CancellationToken token)
    {
        var found = await SetTracker.GetExecuteTask().WaitAsync(token);
        models.AddRange(found.SelectMany(static set => set.VariantData).Where(static model => model.ProgressChange > 0));
        return models.Count > 0;
    }

    public override async Task Play(CancellationToken token)
    {
        Room.Shine(Color.Parse("#FFB870").WithAlpha(0.4f));
        var views = models.Count == 1
            ? [SetProgressCelebrationView.MakeLarge(Owner, models[0])]
            : models.Select(SetProgressCelebrationView.MakeRows(Owner, models.Count)).ToList();
        // all at the same time, and however many cards came: nobody waits for what happens further down
        var (most, isHurried) = (models.Max(static model => model.ProgressChange), false);
        for (var slot = 0; slot < most; slot++)
        {
            foreach (var view in views) view.Rise();
            // a press has them all there at once
            if (isHurried) continue;
            Sounds.Play(Sound.Slot, slot);
            isHurried = await Pause(Math.Min(Slowest, FillsIn / most), token);
        }
        AddEnd(Owner);
        await Press(token);
    }
}
