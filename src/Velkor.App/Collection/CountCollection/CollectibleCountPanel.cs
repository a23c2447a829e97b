using Velkor.CollectibleDetail;
using Velkor.Collectibles;

namespace Velkor.UI.CountCollection;

/// <summary>What something asks for, line by line, with how much of it there is: <c>await CollectibleCountPanel.Make(page).InitAsync(data, cacheTag)</c>.</summary>
public sealed class CollectibleCountPanel : Component
{
    SceneObject rows = null!, spinner = null!;
    IReadOnlyList<CountPanelData> data = [];
    CancellationTokenSource? fetching;

    public static CollectibleCountPanel Make(SceneObject parent)
    {
        var item = parent.AddColumn(Space.One, name: "Counts");
        return item.Add(new CollectibleCountPanel { rows = item.AddColumn(Space.One, name: "Rows"), spinner = MakeSpinner(item) });
    }

    static SceneObject MakeSpinner(SceneObject item)
    {
        var made = item.AddSpinner().Owner;
        made.SetActive(false);
        return made;
    }

    /// <summary>Shows another list as soon as all that is seen of it has been fetched. What cannot be had leaves its count alone in its line.</summary>
    public async Task InitAsync(IReadOnlyList<CountPanelData> panelData, string? cacheTag = null)
    {
        Clear();
        data = panelData;
        var token = (fetching = CancellationTokenSource.CreateLinkedTokenSource(Alive)).Token;
        spinner.SetActive(true);
        await Task.WhenAll(panelData.GroupBy(static one => one.GetType()).Select(kind => kind.First().Fetch([.. kind], cacheTag, token)).ToList());
        if (token.IsCancellationRequested) return;
        spinner.SetActive(false);
        foreach (var one in panelData) one.InitPanelItem(CollectibleCountItem.Make(rows, one.CurrentCount, one.TotalCount), this);
    }

    /// <summary>Empties it, and gives up what is still being fetched.</summary>
    public void Clear()
    {
        fetching?.Cancel();
        fetching = null;
        data = [];
        spinner.SetActive(false);
        rows.Clear();
    }

    public IEnumerable<T> DataOf<T>() where T : CountPanelData => data.OfType<T>();

    /// <summary>Shows a card large, with the other ones of the list beside it.</summary>
    internal void Open(CollectibleModel card)
    {
        var cards = DataOf<CollectibleCountPanelData>().Select(static one => one.CollectibleModel).OfType<CollectibleModel>().Distinct().ToList();
        new CollectibleDetailInitializationData { CollectibleList = cards, StartIndex = Math.Max(0, cards.IndexOf(card)) }.Open();
    }
}
