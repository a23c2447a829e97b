using Velkor.Collectibles;
using Velkor.CollectibleDetail;
using Velkor.DisplayableItems;
using Velkor.Trophies;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>
/// What a reward brings, side by side: <c>page.AddReward(172).Show(reward)</c>. Where there is not room for all of it, each kind is seen, and a number
/// says how much more there is. A press shows a card or trophy large, together with all others of the reward.
/// </summary>
public sealed class RedeemableItemPanel : Component
{
    /// <summary>The cards of rewards are remembered under it.</summary>
    public const string CacheTag = "Rewards";

    readonly List<(RedeemableItemData Data, RedeemableItemView View)> shown = [];
    IReadOnlyList<RedeemableItemData> all = [];
    Label? more;
    bool canRemove;
    Routine? opening;

    public required float ItemHeight { get; init; }

    /// <summary>All of it when it is below 1.</summary>
    public int MaxItems { get; init; } = 5;

    /// <summary>What may be seen, in this order.</summary>
    public IReadOnlyList<RedeemableItemData.Type> DisplayOrder { get; init; } = RewardContents.DisplayOrder;

    /// <summary>Whether things have words below them.</summary>
    public bool HasCaptions { get; init; } = true;

    /// <summary>Whether these words stand beside their thing.</summary>
    public bool AreCaptionsBeside { get; init; }

    /// <summary>The signs that cards wear.</summary>
    public IReadOnlyList<LayerType> LayerTypes { get; init; } = [LayerType.Type];

    /// <summary>Whether a trophy that was opened from here can be shared.</summary>
    public bool AllowTrophyDetailsControls { get; init; } = true;

    /// <summary>Told which thing the person takes away, while that can be done.</summary>
    public Signal<RedeemableItemData> RemoveItemSelected { get; } = new();

    /// <summary>Takes the place of opening a card, and is told which of them was pressed.</summary>
    public Action<int>? OnCollectibleTapped { get; set; }

    public void Show(Redeemable reward) => Show(RewardContents.Of(reward, DisplayOrder));

    /// <summary>Whether things can be taken away.</summary>
    public void SetRemoveButtonVisible(bool isVisible)
    {
        canRemove = isVisible;
        foreach (var (data, view) in shown) view.SetRemove(isVisible ? () => RemoveItemSelected.Invoke(data) : null);
    }

    /// <summary>Shows things that are no reward as a whole.</summary>
    public void Show(IReadOnlyList<RedeemableItemData> contents)
    {
        all = contents;
        var chosen = RewardContents.Choose(all, DisplayOrder, MaxItems);
        // what is seen already stays
        if (!chosen.SequenceEqual(shown.Select(static entry => entry.Data))) Fill(chosen);
        more ??= AddMore();
        more.Owner.SetActive(HasCaptions && chosen.Count < all.Count);
        more.Text = $"+{all.Count - chosen.Count}";
        more.Owner.MoveToFront();
    }

    Label AddMore()
    {
        // a name must not seem to be that of the next thing
        Owner.Stacked(Axis.Horizontal, AreCaptionsBeside && MaxItems == 1 ? Space.Half : Space.OneAndHalf).Align = Point.Left;
        var label = Owner.AddText("", TypeSize.Small).OneLine();
        // the caption is short, and never gives way to a name
        if (AreCaptionsBeside) label.Owner.Asks(width: 40);
        return label;
    }

    void Fill(List<RedeemableItemData> chosen)
    {
        foreach (var (_, view) in shown.Skip(chosen.Count)) view.Owner.Destroy();
        var views = shown.Take(chosen.Count).Select(static entry => entry.View).ToList();
        while (views.Count < chosen.Count) views.Add(RedeemableItemView.Make(Owner, ItemHeight, HasCaptions, AreCaptionsBeside));
        shown.Clear();
        foreach (var (data, view) in chosen.Zip(views))
        {
            shown.Add((data, view));
            view.Show(data, CacheTag, LayerTypes, OpenerOf(data));
        }
        SetRemoveButtonVisible(canRemove);
    }

    public void Clear() => Show([]);

    List<string> IdsOf(RedeemableItemData.Type type) => [.. all.Where(item => item.ItemType == type).Select(static item => item.Id)];

    Action? OpenerOf(RedeemableItemData data) => data.ItemType switch
    {
        RedeemableItemData.Type.Collectible => () => OpenCard(data.Id),
        RedeemableItemData.Type.Trophy => () => OpenTrophy(data.Id),
        RedeemableItemData.Type.Avatar => () => OpenFace(data.Id),
        _ => null,
    };

    void OpenFace(string id) => Restart(ref opening, async token =>
    {
        var ids = IdsOf(RedeemableItemData.Type.Avatar);
        var options = await Customization.CustomizationManager.Existing.FetchOptionsWith(ids, token);
        var faces = ids.Select(one => options?.TryGet<Customization.AvatarCustomizationDefinition>(one, out var known) == true ? known : null)
            .OfType<Customization.AvatarCustomizationDefinition>().ToList();
        if (faces.Find(one => one.Id == id) is { } face) Customization.AvatarDetailPopup.Open(new(face, faces));
        else PopupManager.Instance?.DisplayServerErrorPopup();
    });

    void OpenCard(string id)
    {
        var ids = IdsOf(RedeemableItemData.Type.Collectible);
        if (OnCollectibleTapped is not null) OnCollectibleTapped(ids.IndexOf(id));
        else Restart(ref opening, async token =>
        {
            var found = await CollectibleManager.Existing.GetGroupedCollectiblesByIdAsync(ids, CacheTag, token);
            token.ThrowIfCancellationRequested();
            var cards = ids.Select(card => found?.GetValueOrDefault(card)).OfType<CollectibleModel>().ToList();
            if (cards.Count == 0) PopupManager.Instance?.DisplayServerErrorPopup();
            else new CollectibleDetailInitializationData { CollectibleList = cards, StartIndex = Math.Max(0, cards.FindIndex(card => card.Id == id)) }.Open();
        });
    }

    void OpenTrophy(string id) => Restart(ref opening, async token =>
    {
        var ids = IdsOf(RedeemableItemData.Type.Trophy);
        var found = (await TrophyManager.Existing.GetGroupedTrophyDefinitionsAsync(ids, token)).Data;
        token.ThrowIfCancellationRequested();
        var trophies = ids.Select(trophy => found?.GetValueOrDefault(trophy)).OfType<TrophyModel>().ToList();
        var index = Math.Max(0, trophies.FindIndex(trophy => trophy.Id == id));
        if (trophies.Count == 0) PopupManager.Instance?.DisplayServerErrorPopup();
        else Navigator.Open(LayoutDefinitions.GetTrophyDetailScreen(new TrophyDetailInitializationData(trophies, index) { EnableSharing = AllowTrophyDetailsControls }));
    });
}

public static class RedeemableItemKit
{
    /// <summary>Makes room for what a reward brings, in a row, a column or wherever it is put.</summary>
    public static RedeemableItemPanel AddReward(this SceneObject parent, float itemHeight, int maxItems = 5) =>
        parent.New("Rewards").Asks(height: itemHeight).Add(new RedeemableItemPanel { ItemHeight = itemHeight, MaxItems = maxItems });

    /// <summary>The best thing that a reward brings, with its name or amount beside it; a number says how much more there is. For coupons, missions and letters.</summary>
    public static RedeemableItemPanel AddRewardLine(this SceneObject parent, float height) => parent.New("Reward").Asks(height: height).Add(new RedeemableItemPanel
    {
        ItemHeight = height, MaxItems = 1, AreCaptionsBeside = true, DisplayOrder = [.. RewardContents.DisplayOrder.Where(static type => type != RedeemableItemData.Type.OddsBucket)],
    });
}
