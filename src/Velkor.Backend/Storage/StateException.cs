namespace Velkor.Backend;

/// <summary>Why the stored state cannot be used.</summary>
public enum StateFault
{
    /// <summary>The database cannot be read. There may be a <see cref="StateException.Copy"/>.</summary>
    Damaged,

    /// <summary>The state was written by a newer version of this program.</summary>
    Newer,

    /// <summary>Another backend runs with it.</summary>
    InUse,

    DiskIsFull,
    NotWritable,
}

public sealed class StateException(StateFault fault, string message, Exception? cause = null) : Exception(message, cause)
{
    public StateFault Fault { get; } = fault;

    /// <summary>What a damaged database can be replaced by.</summary>
    public StateCopy? Copy { get; internal init; }
}

/// <summary>A copy of the database.</summary>
/// <param name="PutBack">Puts it in the place of the damaged one, which is kept beside it.</param>
public sealed record StateCopy(DateTimeOffset MadeAt, Action PutBack);
