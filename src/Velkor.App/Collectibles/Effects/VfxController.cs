using Velkor.InspectMode;

namespace Velkor.Collectibles;

/// <summary>Puts a card's effects onto the places of its view, and takes them off again.</summary>
public sealed class VfxController
{
    readonly List<CollectibleVfx> vfxList = [];
    CancellationTokenSource? loading;

    /// <summary>All that lie on the card now.</summary>
    public IReadOnlyList<CollectibleVfx> Effects => vfxList;

    /// <summary>Shows what the card's own data names. All effects load side by side and stay hidden until <see cref="SetActive"/>.</summary>
    public Task<(bool Success, string? Error)> Initialize(VfxViewData vfxViewData, CollectibleModel model)
    {
        Cleanup();
        return Add(vfxViewData, model, (channel, _) => model.Vfx?.TryGetChannel(channel, out var effects) == true ? effects.VfxData : []);
    }

    /// <summary>Adds what a template brings with it, whatever the card's own data says.</summary>
    public Task<(bool Success, string? Error)> AddEmbedded(VfxViewData vfxViewData, CollectibleModel? model, VfxDataModelInitializer embeddedVfx)
    {
        if (embeddedVfx.IsComplete) return Add(vfxViewData, model, embeddedVfx.GetModels);
        GELog.LogError($"Failed to generate embedded VFX. Invalid VFX data: {embeddedVfx}");
        return Task.FromResult<(bool, string?)>((false, "Invalid VFX data"));
    }

    async Task<(bool Success, string? Error)> Add(VfxViewData vfxViewData, CollectibleModel? model, Func<int, string, IEnumerable<VfxDataModel>> find)
    {
        var token = (loading ??= new CancellationTokenSource()).Token;
        var tasks = new List<Task<(bool, string?)>>();
        foreach (var (channel, views) in vfxViewData.Details)
            foreach (var view in views)
                foreach (var data in find(channel, view.PairingKey))
                {
                    if (CollectibleVfxFactory.Existing.Create(data.Template, view.PairingKey, view.Ground) is not { } vfx) continue;
                    vfxList.Add(vfx);
                    tasks.Add(vfx.Initialize(view, model, data, token));
                }
        return tasks.Count == 0 ? (true, null) : await TaskUtility.WhenAll(tasks, token);
    }

    /// <summary>Shows or hides the effects of a channel.</summary>
    public void SetActive(int channel, bool active)
    {
        foreach (var vfx in vfxList) vfx.SetActive(channel, active);
    }

    /// <param name="channel">Any when none is given.</param>
    public bool HasInteractionLayer(InteractionLayer layer, int? channel = null) =>
        vfxList.Exists(vfx => (channel is null || vfx.Channel == channel) && vfx.HasInteractionLayer(layer));

    public void EnableInteraction(InteractionLayer layer, bool enable)
    {
        foreach (var vfx in vfxList) vfx.EnableInteraction(layer, enable);
    }

    public void Cleanup()
    {
        loading?.Cancel();
        loading = null;
        foreach (var vfx in vfxList) CollectibleVfxFactory.Existing.Destroy(vfx);
        vfxList.Clear();
    }
}
