using Velkor.SetCollection;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>How far the new cards have brought the versions of a set. One alone fills the room; several share it.</summary>
sealed class ProgressStep : CelebrationStep
{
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
        var (slot, isHurried) = (0, false);
        foreach (var view in views)
        {
            // a press has them all there at once
            while (view.Rise() && !isHurried)
            {
                Sounds.Play(Sound.Slot, slot++);
                isHurried = await Pause(0.2, token);
            }
            while (view.Rise()) { }
        }
        AddEnd(Owner);
        await Press(token);
    }
}
