namespace Velkor.UI;

/// <summary>Something, usually a card, that has effects to celebrate it with.</summary>
public interface ICelebrated
{
    /// <summary>Plays the effects that show it or hide it, and says whether they could be played.</summary>
    Task<bool> PlayCelebration(bool show);

    /// <summary>Brings the effects to their end at once.</summary>
    void StopCelebration();
}

/// <summary>Plays the effects of a card.</summary>
public sealed class SequenceActionCelebrationFX : SequenceAction
{
    ICelebrated? collectible;
    bool fxComplete;

    public bool Show { get; init; } = true;

    public void Init(ICelebrated celebrated) => collectible = celebrated;

    protected override async Task<bool> ExecuteInternal()
    {
        fxComplete = false;
        if (collectible is null) return false;
        var played = await collectible.PlayCelebration(Show);
        fxComplete = true;
        return played;
    }

    public override bool Iterate()
    {
        if (fxComplete) return base.Iterate();
        CancelInternal();
        return true;
    }

    protected override void CancelInternal() => collectible?.StopCelebration();

    public override void Cleanup()
    {
        collectible = null;
        base.Cleanup();
    }
}
