namespace Velkor;

/// <summary>How far something has come, of how much, and how far it was before.</summary>
public sealed record ProgressValue(int Total, int Current, int Previous)
{
    public int Change => Current - Previous;
}
