using Velkor.DisplayableItems;
using Velkor.UI;

namespace Velkor.Collectibles;

/// <summary>How a card is to be shown.</summary>
public sealed record CollectibleCreationData : DisplayableItemCreationData
{
    /// <summary>A card as a screen shows it that asks for nothing special.</summary>
    public static CollectibleCreationData Default => new();

    /// <summary>The same with the marks of what is special about it.</summary>
    public static CollectibleCreationData DefaultTypeLayer => new() { LayerTypes = [LayerType.Type] };

    /// <summary>Whether the effects of its celebration are made ready while it loads.</summary>
    public bool GenerateCelebrationFx { get; init; }

    /// <summary>Whether it is celebrated like any other card.</summary>
    public bool UseDefaultCelebration { get; init; }

    public bool Equals(CollectibleCreationData? other) =>
        base.Equals(other) && (GenerateCelebrationFx, UseDefaultCelebration) == (other.GenerateCelebrationFx, other.UseDefaultCelebration);

    public override int GetHashCode() => base.GetHashCode();
}

/// <summary>One card on the screen.</summary>
public sealed class CollectibleController : DisplayableItemController<CollectibleController, CollectibleModel, CollectibleCreationData, CollectibleModel.Property>, ICelebrated
{
    /// <summary>Whether the card stands out, or steps back behind others.</summary>
    public void SetFocus(bool state) => SetFocus(state ? 1 : 0);

    /// <summary>From 0, dimmed, to 1.</summary>
    public void SetFocus(float value) => _ = ExecuteAction(DisplayableItemAction.FOCUS,
        new DisplayableItemActionParams(isImmediate: true).SetParam(DisplayableItemActionParams.FOCUS_VALUE, Math.Clamp(value, 0, 1)));

    /// <summary>Plays what was made ready by <see cref="CollectibleCreationData.GenerateCelebrationFx"/>.</summary>
    public Task<bool> PlayCelebration(bool show) =>
        ExecuteAction(DisplayableItemAction.CELEBRATION_FX_PLAY, new DisplayableItemActionParams().SetParam(DisplayableItemActionParams.SHOW, show));

    public void StopCelebration() => _ = ExecuteAction(DisplayableItemAction.CELEBRATION_FX_STOP);

    /// <summary>What is special about its front.</summary>
    public LayerTemplateType GetTemplateType() => Model?.FrontTemplateType ?? LayerTemplateType.None;
}

/// <summary>The cards that are chosen on a screen.</summary>
public sealed class CollectibleSelectionController : DisplayableItemSelectionController<CollectibleModel>
{
    public CollectibleSelectionController(int? maxCount = null, IEnumerable<CollectibleModel>? items = null) : base(maxCount, items) { }
    public CollectibleSelectionController(int? maxCount, IReadOnlyDictionary<CollectibleModel, int>? items) : base(maxCount, items) { }
}
