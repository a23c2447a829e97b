namespace Velkor.UI;

/// <summary>Keeps a panel from taking any input while a request runs, so that nothing is sent twice.</summary>
public sealed class CanvasSpamBlocker : Component
{
    public void PreventSpam(bool shouldPreventSpam) => Owner.GetOrAdd<Group>().Interactable = !shouldPreventSpam;
}
