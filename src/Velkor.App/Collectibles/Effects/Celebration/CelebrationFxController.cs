namespace Velkor.Collectibles;

/// <summary>The place behind a card where it is celebrated.</summary>
/// <param name="TrackPairs">The parts of the card that celebrations may move, by the names of their tracks.</param>
public sealed record CelebrationFxView(SceneObject Place, IReadOnlyDictionary<string, SceneObject> TrackPairs, string PairingKeyOverride = "");

/// <summary>Celebrates one card: with what its data names, or as all are, and with what its version adds.</summary>
public sealed class CelebrationFxController
{
    CelebrationFx? revealFx, parallelFx;
    CancellationTokenSource? cancellation;
    bool isShowing;
    Task<(bool Success, string? Error)> loading = TaskUtility.Done;

    IEnumerable<CelebrationFx> Effects => new[] { revealFx, parallelFx }.OfType<CelebrationFx>();

    /// <param name="useDefault">Celebrates the card as any other.</param>
    public Task<(bool Success, string? Error)> Initialize(CollectibleModel model, CelebrationFxView view, VfxViewData vfxViewData, bool useDefault)
    {
        Cleanup();
        var token = (cancellation = new CancellationTokenSource()).Token;
        var factory = CelebrationFxFactory.Existing;
        revealFx = factory.Create(CelebrationFxTemplateType.Reveal, useDefault ? CelebrationFxFactory.DEFAULT_CELEBRATION_KEY : KeyOf(model), view.PairingKeyOverride, view.Place);
        if (!useDefault && model.Parallel is { PlayCelebrationFx: true } parallel)
            parallelFx = factory.Create(CelebrationFxTemplateType.Parallel, parallel.Name, view.PairingKeyOverride, view.Place);
        foreach (var effect in Effects) effect.SetTracks(view.TrackPairs);
        return loading = TaskUtility.WhenAll([.. Effects.Select(effect => effect.Initialize(model, vfxViewData))], token);
    }

    static string KeyOf(CollectibleModel model)
    {
        if (model.CelebrationEffects is not [var key, ..]) return CelebrationFxFactory.DEFAULT_CELEBRATION_KEY;
        if (CelebrationFxFactory.Existing.HasTemplate(CelebrationFxTemplateType.Reveal, key)) return key;
        GELog.LogWarning($"Could not find reveal FX [{key}], loading default!");
        return CelebrationFxFactory.DEFAULT_CELEBRATION_KEY;
    }

    /// <summary>Begins the celebration, or takes it back. What the version adds begins when the card's own has been seen, and nobody waits for it.</summary>
    public async Task<bool> Play(bool show)
    {
        if (cancellation?.Token is not { } token) return false;
        isShowing = show;
        await loading;
        if (token.IsCancellationRequested) return false;
        if (!show) return (await Task.WhenAll([.. Effects.Select(static effect => effect.Play(false))])).All(static played => played) && !token.IsCancellationRequested;
        var played = revealFx is not null && await revealFx.Play(true);
        if (parallelFx is null) return played;
        // meanwhile it may have been taken back
        if (token.IsCancellationRequested || !isShowing) return false;
        _ = parallelFx.Play(true);
        return played;
    }

    /// <summary>Brings all of it to its end at once.</summary>
    public void Stop()
    {
        foreach (var effect in Effects) effect.Stop();
    }

    /// <summary>Gives the celebrations back.</summary>
    public void Cleanup()
    {
        cancellation?.Cancel();
        cancellation = null;
        foreach (var effect in Effects) CelebrationFxFactory.Instance?.Destroy(effect);
        revealFx = parallelFx = null;
    }
}
