namespace Velkor.UI;

/// <summary>What can be heard. Some rise in steps: a tick with each coin, a chord with the rarity of its card.</summary>
public enum Sound
{
    /// <summary>A button that does something.</summary>
    Press,
    /// <summary>Switches, ticks and hearts: step 1 is on.</summary>
    Toggle,
    /// <summary>A leaf of the binder, a sheet.</summary>
    Page,
    /// <summary>Cards fan out or fly in.</summary>
    Slide,
    /// <summary>A card turns; once for many that turn together.</summary>
    Flip,
    /// <summary>A card drops into its pocket.</summary>
    SetDown,
    /// <summary>A pack leans: one for every 6 degrees.</summary>
    Creak,
    /// <summary>The wrapper, while it is dragged: the step is twelfths torn. Play it through <see cref="Sounds.Tear"/>.</summary>
    Tear,
    /// <summary>The wrapper, torn by a press: quarters torn before.</summary>
    Rip,
    /// <summary>Light leaves the pack, and all cards lie there once more: the best card inside.</summary>
    Breath,
    /// <summary>A rare card turns, as long as it takes: its rarity.</summary>
    Rise,
    /// <summary>Its face is seen: its rarity. Plain cards have none.</summary>
    Reveal,
    /// <summary>The sticker "New" falls.</summary>
    New,
    /// <summary>A number counts up: tenths counted.</summary>
    Coin,
    LastCoin,
    /// <summary>Coins or gems arrive all at once.</summary>
    Heap,
    /// <summary>A card drops into its place in the set: which one.</summary>
    Slot,
    /// <summary>A version or a set is complete.</summary>
    Complete,
    Trophy,
    LevelUp,
    /// <summary>A reward is claimed.</summary>
    Claim,
    /// <summary>A short notice, a ticket that turns over.</summary>
    Flick,
    /// <summary>Something did not work. Never twice for one fault.</summary>
    Error,
    /// <summary>Something was bought.</summary>
    Till,
    Stamp,
    /// <summary>A lamp of the trophy cabinet goes on: its place.</summary>
    Lamp,
    /// <summary>A peg passes the pointer; a receipt is printed.</summary>
    Wheel,
}
