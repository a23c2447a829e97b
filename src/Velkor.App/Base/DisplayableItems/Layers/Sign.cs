using Material.Icons;

namespace Velkor.DisplayableItems;

/// <summary>Where on the rim of an item a sign stands. Those at the same place stand side by side.</summary>
public enum RimPlace { TopLeft, BottomRight, Middle }

/// <summary>A small dark tag on the rim of an item.</summary>
/// <param name="Words">What it says to those who cannot see it.</param>
/// <param name="Text">What is written on it, beside its icon or alone.</param>
/// <param name="Ink">The colour of text and icon; that of the edition's words without one.</param>
public sealed record Sign(RimPlace Place, string Words, string Text = "", MaterialIconKind? Icon = null, Color? Ground = null, Color? Ink = null);
