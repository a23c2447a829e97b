namespace Velkor.UI;

/// <summary>What stands on the divider of a binder's leaf.</summary>
/// <param name="ShortName">For narrow dividers.</param>
/// <param name="Color">Of what the leaf holds, if it has one.</param>
public sealed record BinderTab(string Name, string ShortName = "", Color? Color = null);
