using Velkor.Core.PropertyField;
using Velkor.SetCollection;
using Velkor.Trophies;

namespace Velkor.Redemption;

/// <summary>All that one grant gives to celebrate.</summary>
public sealed record RedemptionCelebrationData
{
    public IReadOnlyList<ContainerRedemptionSequenceData> CollectibleContainers { get; init; } = [];
    public IReadOnlyDictionary<string, List<string>?> CustomizationUnlocks { get; init; } = new Dictionary<string, List<string>?>();
    public IReadOnlyList<TrophyModel> Trophies { get; init; } = [];
    public int Coins { get; init; }
    public int Gems { get; init; }
    public int Tickets { get; init; }
    public int XP { get; init; }

    /// <summary>How far the cards bring the lists that they belong to; it may still be working.</summary>
    public SetProgressTracker? SetTracker { get; init; }

    /// <summary>What it was granted for, when that has a look of its own.</summary>
    public IPropertyFieldWrapper? Theme { get; init; }

    /// <summary>The first pack, when it was lifted from where it lay.</summary>
    internal PackLift? Lift { get; init; }

    public bool HasCurrencyData => Coins > 0 || Gems > 0 || Tickets > 0;
    public bool HasCustomizationData => RedemptionResponseData.ValidateCustomizationUnlocks(CustomizationUnlocks);
    public bool HasTrophyData => Trophies.Count > 0;
    public bool HasSetProgress => SetTracker is { HasOutputData: true };
    public bool HasProgressData => XP > 0;
    public bool IsEmpty => CollectibleContainers.Count == 0 && !HasCurrencyData && !HasCustomizationData && !HasTrophyData && !HasProgressData;
}

public sealed record RedemptionCelebrationStartedEvent(RedemptionCelebrationData Data) : IEvent;

public sealed record RedemptionCelebrationCompletedEvent(RedemptionCelebrationData Data) : IEvent;
