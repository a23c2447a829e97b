namespace Velkor.UI;

/// <summary>Shows or hides objects. Until then they are the other way round.</summary>
public sealed class SequenceActionObjectVisibility : SequenceAction
{
    public bool Show { get; init; } = true;
    public required SceneObject[] Objects { get; init; }

    protected override void OnCreate() => SetActive(!Show);

    protected override Task<bool> ExecuteInternal()
    {
        SetActive(Show);
        return Task.FromResult(true);
    }

    protected override void CancelInternal() => SetActive(Show);

    void SetActive(bool active)
    {
        foreach (var item in Objects) item.SetActive(active);
    }
}
