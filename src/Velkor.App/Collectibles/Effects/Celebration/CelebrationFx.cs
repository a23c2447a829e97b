using Velkor.Core.PropertyField;
using Velkor.UI;

namespace Velkor.Collectibles;

/// <summary>
/// Celebrates a card that has just been revealed: with light and sparks around it, and with effects over its face. It has one step that begins it and one
/// that takes it back. It is made ready for one card, given back, and made ready for another.
/// </summary>
public sealed class CelebrationFx : Component
{
    CancellationTokenSource? setup;
    Task<(bool Success, string? Error)> loading = TaskUtility.Done;
    bool isShowing = true;

    public SequenceAction? ShowAction { get; init; }
    public SequenceAction? HideAction { get; init; }

    /// <summary>Timelines that also move parts of the card; see <see cref="SetTracks"/>.</summary>
    public IReadOnlyList<DirectorSet> DirectorSets { get; init; } = [];

    /// <summary>What lies over the face of the card while the celebration plays.</summary>
    public IReadOnlyList<CollectibleVfxGeneratorTrack> CollectibleVfxTracks { get; init; } = [];

    /// <summary>What may still fly when the card is gone.</summary>
    public IReadOnlyList<Particles> Sprays { get; init; } = [];

    /// <summary>Gives the celebration the colours, texts and pictures of the card.</summary>
    public PropertyFieldEvaluatorGroup<CollectibleModel.Property>? CollectiblePropertyGroup { get; init; }

    SequenceAction? CurrentAction => isShowing ? ShowAction : HideAction;

    public Task<(bool Success, string? Error)> Initialize(CollectibleModel model, VfxViewData vfxViewData)
    {
        Cleanup();
        return loading = Load(model, vfxViewData, (setup = new CancellationTokenSource()).Token);
    }

    async Task<(bool Success, string? Error)> Load(CollectibleModel model, VfxViewData vfxViewData, CancellationToken token)
    {
        if (CollectiblePropertyGroup is not null) await CollectiblePropertyGroup.Evaluate(model);
        if (token.IsCancellationRequested) return (false, "Cancelled");
        var result = await TaskUtility.WhenAll([.. CollectibleVfxTracks.Select(track => track.Initialize(model, vfxViewData))], token);
        SetOverFace(false);
        return result;
    }

    /// <summary>Lets all tracks of some names move parts of the card.</summary>
    public void SetTracks(IReadOnlyDictionary<string, SceneObject> trackPairs)
    {
        foreach (var set in DirectorSets)
            foreach (var (key, part) in trackPairs) set.Director.Bind(key, part);
    }

    /// <summary>Begins it, or takes it back. False when that was cut short before it began, or when there is nothing to be played.</summary>
    public async Task<bool> Play(bool show)
    {
        if (show != isShowing) Stop();
        isShowing = show;
        if (CurrentAction is not { } action || setup is not { } own)
        {
            SetOverFace(false);
            return false;
        }
        await loading;
        if (own.IsCancellationRequested || action != CurrentAction) return false;
        SetOverFace(true);
        var played = await action.Execute();
        if (!own.IsCancellationRequested && action == CurrentAction) SetOverFace(false);
        return played;
    }

    void SetOverFace(bool active)
    {
        foreach (var track in CollectibleVfxTracks) track.SetActive(active);
    }

    /// <summary>Brings what plays to its end at once.</summary>
    public void Stop()
    {
        if (CurrentAction is { FinishedExecuting: false } action) action.Cancel();
    }

    /// <summary>Forgets the card.</summary>
    public void Cleanup()
    {
        if (setup is null) return;
        setup.Cancel();
        setup = null;
        CollectiblePropertyGroup?.Cleanup();
        HideAction?.Cleanup();
        // the card's own parts are as they were before, too
        ShowAction?.Cleanup();
        isShowing = true;
        // nobody shall guess the next card by the sparks of this one
        foreach (var spray in Sprays) spray.Clear();
        foreach (var track in CollectibleVfxTracks) track.Cleanup();
    }

    protected override void OnDestroy() => Cleanup();
}
