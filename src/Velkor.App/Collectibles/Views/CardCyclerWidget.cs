using System.Numerics;
using Velkor.Collectibles;
using Velkor.CollectibleDetail;
using Velkor.DisplayableItems;

namespace Velkor.UI;

/// <summary>Several cards where there is room for one: every two seconds the next comes to the front, having peeked out behind. A press shows them all.</summary>
public sealed class CardCyclerWidget : Component
{
    const float CycleTime = 2, Shift = 10;

    static readonly CollectibleCreationData creationData = new() { LayerTypes = [LayerType.Type, LayerType.Need, LayerType.Status] };

    CollectibleSlotView front = null!, behind = null!;
    IReadOnlyList<CollectibleModel> cards = [];
    Routine? loading, cycling;
    int currentIndex;

    /// <summary>Told which card has come to the front.</summary>
    public Signal<CollectibleModel> CollectibleShown { get; } = new();

    /// <summary>Makes one of an object that has the shape of a card.</summary>
    public static CardCyclerWidget Make(SceneObject item)
    {
        var made = item.Add<CardCyclerWidget>();
        made.behind = CollectibleSlotView.Make(item.New("Place").Fill());
        made.front = CollectibleSlotView.Make(item.New("Place").Fill());
        made.behind.CollectibleClicked.Add(made.Open);
        made.front.CollectibleClicked.Add(made.Open);
        made.Hide();
        return made;
    }

    /// <summary>Fetches cards and shows them in this order. Those that cannot be had are left out.</summary>
    public void Init(IReadOnlyList<string> ids, string? cacheTag)
    {
        Hide();
        if (ids.Count == 0) return;
        front.ShowLoading();
        Restart(ref loading, async token =>
        {
            var found = await CollectibleManager.Existing.GetGroupedCollectiblesByIdAsync(ids, cacheTag, token);
            token.ThrowIfCancellationRequested();
            cards = [.. ids.Select(id => found?.GetValueOrDefault(id)).OfType<CollectibleModel>()];
            if (cards.Count == 0) front.Show(null);
            else ShowCollectible(0);
            OnEnable();
        });
    }

    /// <summary>Leaves nothing to be seen.</summary>
    public void Hide()
    {
        loading?.Stop();
        cycling?.Stop();
        cards = [];
        front.Hide();
        behind.Hide();
    }

    protected override void OnEnable()
    {
        if (cards.Count < 2) return;
        RestartWhileActive(ref cycling, async token =>
        {
            while (true)
            {
                await Wait.Seconds(CycleTime, token);
                (front, behind) = (behind, front);
                ShowCollectible((currentIndex + 1) % cards.Count);
            }
        });
    }

    void ShowCollectible(int index)
    {
        currentIndex = index;
        front.Show(cards[index], creationData);
        front.Transform.AnchoredPosition = Vector2.Zero;
        front.Owner.MoveToFront();
        if (cards.Count > 1)
        {
            behind.Show(cards[(index + 1) % cards.Count], creationData);
            behind.Transform.AnchoredPosition = new Vector2(Shift, Shift);
        }
        CollectibleShown.Invoke(cards[index]);
    }

    void Open(CollectibleModel pressed) =>
        new CollectibleDetailInitializationData(CollectibleDetailModeData.DefaultTrade) { CollectibleList = cards, StartIndex = cards.ToList().IndexOf(pressed) }.Open();
}
