namespace Velkor.Engine;

/// <summary>
/// Marks a static field that all runs of the process may share, although its type can change, and says why that is harmless. A test refuses
/// every other one: what belongs to a run goes into a <see cref="RunSlot{T}"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SharedByAllRunsAttribute(string reason) : Attribute
{
    public string Reason => reason;
}
