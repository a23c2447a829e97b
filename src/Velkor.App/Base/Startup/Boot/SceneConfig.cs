namespace Velkor;

/// <summary>Lets a finger or a hand tremble a little before a press becomes a drag, by as much on every screen.</summary>
public sealed class SceneConfig : Component, IStartupSystemAsync
{
    const float m_DragThresholdInches = 0.15f;

    protected override void OnCreate() => Stage.Input.Pointers.DragThreshold = (int)(m_DragThresholdInches * Stage.Host.DotsPerInch);

    public Task<bool> StartupAsync() => Task.FromResult(true);
}
