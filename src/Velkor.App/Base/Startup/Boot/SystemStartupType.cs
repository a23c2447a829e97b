namespace Velkor;

/// <summary>What it means when a system cannot start.</summary>
public enum SystemStartupType
{
    /// <summary>A system that failed stays off.</summary>
    MINOR,
    /// <summary>The system is tried again within its own step only.</summary>
    DESIRABLE,
    /// <summary>The system is tried again with further attempts of a step.</summary>
    SIGNIFICANT,
    /// <summary>Every later step tries the system again; a failure left at the end is shown.</summary>
    MAJOR,
    /// <summary>The app does not go on without it.</summary>
    CRITICAL,
}
