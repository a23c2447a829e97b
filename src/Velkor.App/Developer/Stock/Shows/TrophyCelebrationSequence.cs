/*
 * Shows won trophies one after another: Place builds the visual for one trophy and keeps it in a
 * field, and GiveBack later destroys that same visual.
 */
using Velkor.Tempates;
using Velkor.Trophies;
using Velkor.UI;

namespace Velkor.Redemption;

public sealed class TrophyCelebrationData : DirectorSetSequenceData
{
    public TrophyCelebrationData(IReadOnlyList<TrophyModel> trophies, string? theme)
    {
        Trophies = trophies;
        // An empty list adds no group, which agrees with HasAny being false for it.
        if (trophies.Count > 0) AddGroup(TrophyCelebrationSequence.TROPHY_GROUP_KEY, theme, TrophyCelebrationSequence.KeysOf("Trophy"));
    }

    public IReadOnlyList<TrophyModel> Trophies { get; }
}

/// <summary>Shows the trophies that somebody has won.</summary>
public sealed class TrophyCelebrationSequence() : OneByOneSequence<TrophyCelebrationData>(TROPHY_GROUP_KEY, "Trophy")
{
    public const string TROPHY_GROUP_KEY = "Trophy";

    TrophyController? shown;

    protected override bool HasAny => Count > 0;
    protected override int Count => Data?.Trophies.Count ?? 0;

    protected override (string? Name, Task? Loading) Place(int number, SceneObject on)
    {
        var trophy = Data!.Trophies[number];
        shown = TrophyFactory.Existing.Create(trophy, new TrophyCreationData { Size = TemplateSize.Normal }, on);
        // When the factory returns nothing, the name is still given and the loading task is null.
        return (trophy.Name, shown?.LoadingTask);
    }

    protected override void GiveBack()
    {
        // The field is cleared even without a factory instance, so a second call finds nothing to
        // destroy.
        if (shown.Live() is { } trophy) TrophyFactory.Instance?.Destroy(trophy);
        shown = null;
    }
}
