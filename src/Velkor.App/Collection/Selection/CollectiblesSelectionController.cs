using Velkor.CollectibleDetail;
using Velkor.Collectibles;
using Velkor.Collection;
using Velkor.DisplayableItems;
using Velkor.Services;
using Velkor.UI;

namespace Velkor;

/// <summary>
/// Lets people choose cards out of a binder: <c>await controller.SelectCollectiblesAsync(data)</c>. One component serves any number of questions, one
/// after the other.
/// </summary>
public sealed class CollectiblesSelectionController : UserCollectionControllerBase, IItemsSelectionController<CollectibleModel>
{
    CollectiblesSelectionData? data;
    CollectibleSelectionController selection = new();
    TaskCompletionSource<SelectionResult>? pending;
    Routine? renewing;
    CollectiblesSelectionView view = null!;
    CollectiblesSelectionPreview preview = null!;

    public event Action<CollectibleModel, int>? OnItemCountChanged;
    public event Action<IReadOnlyDictionary<CollectibleModel, int>>? OnSelectionChanged;

    public int SelectedCount => selection.GetSelectedCount();

    /// <summary>Set where the cards are only a part of what is chosen: that is accepted elsewhere, and whoever goes back here calls this.</summary>
    public Action? GoesBack { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        Binder.Owner.Fill(0, 0, 0, CollectiblesSelectionView.Height + Space.One);
        Binder.OnCollectibleCreated.Add(ShowBlocked);
        Binder.SearchEvent.Add(text => view.SetAutoSelectEnabled(text == ""));
        preview = CollectiblesSelectionPreview.Make(Owner);
        preview.Owner.Fill(Space.One, 0, Space.One, CollectiblesSelectionView.Height + Space.Two);
        preview.CollectibleClicked.Add(OnPreviewed);
        preview.RemoveCollectibleSelected.Add(card => selection.ApplySelectionChange(card.Id, -1));
        view = CollectiblesSelectionView.Make(Owner);
        view.AcceptSelected.Add(Accept);
        view.CancelSelected.Add(CancelSelection);
        view.ModeSelected.Add(SwitchMode);
        view.AutoSelectSelected.Add(() => Run(_ => AutoSelect()));
        Back.IsHidden = true;
        Back.Within = () =>
        {
            if (GoesBack is not null) GoesBack();
            else CancelSelection();
            return true;
        };
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        this.HearWhileActive<ActivityChangedEvent>(changed =>
        {
            if (changed.Type == ActivityType.Trade) RenewSelection();
        });
        RenewSelection();
    }

    /// <summary>What is chosen may have left meanwhile, with an offer that somebody has accepted.</summary>
    void RenewSelection() => RestartWhileActive(ref renewing, async token =>
    {
        var creation = Binder.CreationData;
        if (!selection.HasSelection || creation.SelectionOverrideLimit is not null) return;
        var chosen = selection.GetSelectedModels().Keys.Select(static card => card.Id).ToList();
        var request = new CollectibleFindRequest { Mode = Collectibles.CollectionMode.ALL_CARDS, ProfileId = CurrentProfileId, PageCount = chosen.Count }.Where([new("id", chosen)]);
        var found = await CollectibleManager.Existing.GetCollectiblesWithCount(request, token);
        foreach (var card in found.Data?.Things ?? []) selection.Renew(card, creation.MostOf(card));
    });

    /// <summary>Asks for cards. Whoever was still being asked is told that it was cancelled.</summary>
    public async Task<SelectionResult> SelectCollectiblesAsync(CollectiblesSelectionData asked)
    {
        End(SelectionResult.Cancelled);
        var mine = pending = new();
        data = asked;
        Owner.SetActive(true);
        selection.OnSelectionChanged -= OnChanged;
        selection.OnItemCountChanged -= TellCount;
        selection = asked.SelectionController ?? new();
        selection.SetSelectionCounts(asked.SelectCount, asked.SelectedCollectibles);
        selection.OnSelectionChanged += OnChanged;
        selection.OnItemCountChanged += TellCount;
        if (GoesBack is not null)
        {
            Binder.Owner.Fill();
            view.Owner.SetActive(false);
        }
        view.Show(HasPreview ? CollectiblesSelectionMode.EDITING : CollectiblesSelectionMode.NO_PREVIEW, asked.OnAutoSelect is not null, asked.ShowEditingSelectionCounter);
        view.SetAutoSelectEnabled(true);
        // the last answer may have been accepted there
        preview.Hide();
        Binder.Owner.SetActive(true);
        Initialize(asked.InitializationData.ProfileId, asked.InitializationData.Type);
        UpdateSelection();
        RenewSelection();
        using var cancelling = asked.CancellationToken.Register(CancelSelection);
        return await mine.Task;
    }

    bool HasPreview => data is { PreviewModes.Count: > 0 };

    protected override IReadOnlyList<CollectionMode> GenerateCollectionModes() =>
        data is { CollectionModes.Count: > 0 } asked ? asked.CollectionModes : [new CollectionMode(data!.InitializationData.Type, data.TitleKey)];

    protected override CollectionInitializationData GenerateCollectionInitializationData(string collectionMode)
    {
        var creation = data!.InitializationData.CreationData;
        var choosable = creation with { LayerTypes = [.. creation.LayerTypes.Union([LayerType.Count, LayerType.Selection])], SelectionInstanceLimit = data.MaxInstanceCount ?? creation.SelectionInstanceLimit };
        return data.InitializationData with { Type = collectionMode, SelectionController = selection, CreationData = choosable };
    }

    /// <summary>A card all of whose copies are in use elsewhere fades.</summary>
    void ShowBlocked(CollectibleController card)
    {
        var blocked = data!.BlockedCollectibles.GetValueOrDefault(card.Model!.Id);
        if (blocked >= 1 && blocked >= Math.Min(card.Model.OwnedCount, data.MaxInstanceCount ?? int.MaxValue)) card.LayerController?.GetLayer<DisplayableItemSelectionLayer>()?.ForceSetBlocked(true);
    }

    void OnChanged(string id, CollectibleModel card, int count, int total) => UpdateSelection();
    void TellCount(CollectibleModel card, int change) => OnItemCountChanged?.Invoke(card, change);

    public void SetSelectedItems(IReadOnlyDictionary<CollectibleModel, int>? items) => selection.SetSelectionCounts(data?.SelectCount, items);
    public void RemoveItem(string? itemId) => selection.ApplySelectionChange(itemId, -1);

    public void SetBlockedItems(IReadOnlyDictionary<string, int>? items)
    {
        if (data is not null) data = data with { BlockedCollectibles = items ?? new Dictionary<string, int>() };
    }

    public void SetMaxCount(int? count)
    {
        if (data is null || count == data.SelectCount) return;
        data = data with { SelectCount = count };
        selection.RefreshMaxCount(count);
    }

    void UpdateSelection()
    {
        var (chosen, total) = (selection.GetSelectedModels(), selection.GetSelectedCount());
        view.SetSelection(total, data!.SelectCount, chosen);
        var least = Math.Min(data.MinimumSelectCount ?? 0, data.SelectCount ?? int.MaxValue);
        view.SetAcceptEnabled((data.AcceptOnAnyCollectible && total > 0 || HasChanges(chosen)) && total >= least);
        // without any there is nothing to look at
        if (preview.Owner.ActiveSelf && chosen.Count == 0) SwitchMode(CollectiblesSelectionMode.EDITING);
        else if (preview.Owner.ActiveSelf) preview.Show(chosen, data.PreviewModes);
        data.OnSelectionChanged?.Invoke(chosen);
        OnSelectionChanged?.Invoke(chosen);
    }

    bool HasChanges(IReadOnlyDictionary<CollectibleModel, int> chosen) =>
        chosen.Count != data!.SelectedCollectibles.Count || chosen.Any(entry => data.SelectedCollectibles.GetValueOrDefault(entry.Key) != entry.Value);

    void SwitchMode(CollectiblesSelectionMode mode)
    {
        var isPreview = mode == CollectiblesSelectionMode.PREVIEW && HasPreview;
        Binder.Owner.SetActive(!isPreview);
        if (isPreview) preview.Show(selection.GetSelectedModels(), data!.PreviewModes);
        else preview.Hide();
        view.SwitchMode(mode);
    }

    void OnPreviewed(CollectibleModel card)
    {
        // the one that was pressed comes first, the others follow in their order
        var chosen = selection.GetSelectedModels().Keys.ToList();
        var at = Math.Max(0, chosen.IndexOf(card));
        new CollectibleDetailInitializationData(data?.InitializationData.DetailMode) { CollectibleList = [.. chosen.Skip(at), .. chosen.Take(at)] }.Open();
    }

    async Task AutoSelect()
    {
        if (data?.OnAutoSelect is not { } find || pending is null) return;
        if (selection.HasSelection)
        {
            selection.Reset();
            return;
        }
        var found = await Busy.While(() => find(Alive));
        if (found.Count > 0) selection.AutoSelect(found, data.SelectCount);
    }

    void Accept()
    {
        var chosen = selection.GetSelectedModels();
        End(chosen.Count > 0 || data is { MayBeEmpty: true } ? new(chosen, GeneralResponseCode.SUCCESS, null) : SelectionResult.Cancelled);
    }

    /// <summary>Ends the choice without any, after a question where that would lose something.</summary>
    public void CancelSelection() => Run(_ => TryCancel());

    /// <summary>Answers whether it is cancelled, or the person goes on choosing.</summary>
    public async Task<bool> TryCancel()
    {
        var asked = pending;
        if (!await MayLose()) return false;
        if (pending == asked) End(SelectionResult.Cancelled);
        return true;
    }

    /// <summary>Answers whether what is chosen may be lost. Where nothing is, nobody is asked.</summary>
    public async Task<bool> MayLose() =>
        pending is null || !(data!.AcceptOnAnyCollectible && selection.HasSelection || HasChanges(selection.GetSelectedModels())) || await AskToDiscard();

    /// <summary>Asks whether what was chosen may be lost.</summary>
    internal static async Task<bool> AskToDiscard()
    {
        var popup = PopupManager.Instance?.Instantiate(I2Loc.Get("Cards/MSG_SURE_TO_CANCEL_COLLECTIBLES_ADDING"), null, I2Loc.Get("Common/Confirm"), I2Loc.Get("Common/Cancel"));
        return popup is null || await popup.Ended == PopupEnd.Confirmed;
    }

    void End(SelectionResult result)
    {
        var ended = pending;
        pending = null;
        ended?.TrySetResult(result);
    }

    protected override void OnDestroy() => End(SelectionResult.Cancelled);
}
