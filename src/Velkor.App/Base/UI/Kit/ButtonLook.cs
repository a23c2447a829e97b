namespace Velkor.UI;

public enum ButtonLook
{
    /// <summary>What most people will press; at most one on a screen.</summary>
    Main,
    /// <summary>Any other choice.</summary>
    Plain,
    /// <summary>A piece of paper: a choice on something coloured.</summary>
    Paper,
    /// <summary>A choice that should not draw the eye.</summary>
    Quiet,
    /// <summary>Something that cannot be taken back.</summary>
    Danger,
}
