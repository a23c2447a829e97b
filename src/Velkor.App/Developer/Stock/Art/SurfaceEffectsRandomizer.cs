namespace Velkor.Art;

/// <summary>Shows one of its surfaces whenever it is enabled. All in the app take turns, so that what is seen one after the other differs.</summary>
public sealed class SurfaceEffectsRandomizer : Component
{
    static readonly RunSlot<Turn> turn = new();

    public required IReadOnlyList<SceneObject> Surfaces { get; init; }

    protected override void OnEnable()
    {
        if (Surfaces.Count == 0) return;
        var next = turn.Get(static () => new Turn());
        // the one before may have had more
        var shown = next.DisplayIndex < Surfaces.Count ? next.DisplayIndex : 0;
        next.DisplayIndex = (shown + 1) % Surfaces.Count;
        for (var i = 0; i < Surfaces.Count; i++) Surfaces[i].SetActive(i == shown);
    }

    protected override void OnDisable()
    {
        foreach (var surface in Surfaces) surface.SetActive(false);
    }

    sealed class Turn
    {
        public int DisplayIndex { get; set; }
    }
}
