namespace Velkor.InspectMode;

/// <summary>What of an item can react, each by itself.</summary>
public enum InteractionLayer
{
    /// <summary>The item as a whole: a press anywhere on it.</summary>
    Whole,

    /// <summary>The controls on its faces.</summary>
    Nested,

    /// <summary>Effects to play with.</summary>
    Vfx,
}

/// <summary>How a device, or a card on it, is held.</summary>
public enum Orientation { Portrait, Landscape }
