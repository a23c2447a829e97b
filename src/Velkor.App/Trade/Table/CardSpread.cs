using Velkor.Collectibles;
using Velkor.UI;

namespace Velkor.Trade;

/// <summary>
/// Cards that lie in the room of their object: as large as fits, in a row in which each lies over the one before it when there are many, or in several rows.
/// </summary>
sealed class CardSpread : Component, ISizeWatcher
{
    const float Gap = 14;

    readonly List<CardPlace> places = [];
    int count;

    public float Largest { get; set; }

    /// <summary>In one row cards get no narrower than that before they overlap.</summary>
    public float Smallest { get; set; }
    public bool IsGrid { get; set; }
    public bool EndsRight { get; set; }

    /// <summary>What a press on a card does, if anything.</summary>
    public Action<CollectibleModel>? Pressed { get; init; }

    /// <summary>Where another card can be laid; it takes part like one.</summary>
    public SceneObject? Open { get; set; }

    /// <summary>The cards with the places where they lie.</summary>
    public IReadOnlyList<(CollectibleModel Card, SceneObject Lies)> Lying => [.. places.Take(count).Select(static place => (place.Card!, place.Owner))];

    float CardWidth { get; set; }

    /// <param name="isPiled">Copies lie on each other, with their number.</param>
    public void Show(IReadOnlyDictionary<CollectibleModel, int> cards, bool isPiled)
    {
        var all = isPiled ? [.. cards.Select(static entry => (entry.Key, entry.Value))] : cards.SelectMany(static entry => Enumerable.Repeat((entry.Key, 1), entry.Value)).ToList();
        count = all.Count;
        while (places.Count < count) places.Add(AddPlace());
        for (var i = 0; i < places.Count; i++)
        {
            places[i].Owner.SetActive(i < count);
            if (i < count) places[i].Show(all[i].Item1, all[i].Item2);
            else places[i].Clear();
            places[i].Owner.Get<Button>()?.Label = places[i].Card is { } card ? all[i].Item2 > 1 ? $"{all[i].Item2} × {card.FullName}" : card.FullName : "";
        }
        Arrange();
    }

    CardPlace AddPlace()
    {
        var place = Owner.AddCardPlace(100);
        if (Pressed is not null) place.Owner.Pressable(() => Pressed(place.Card!));
        return place;
    }

    public void OnSizeChanged() => Arrange();

    /// <summary>How far the cards reach from the side where they begin.</summary>
    public float Used { get; private set; }

    public void Arrange()
    {
        var things = places.Take(count).Select(static place => place.Owner).ToList();
        if (Open.Live() is { } open) things.Add(open);
        var (width, height) = (Transform.Width, Transform.Height);
        Used = 0;
        if (things.Count == 0 || width <= 0 || height <= 0) return;
        var columns = things.Count;
        if (IsGrid) columns = Enumerable.Range(1, things.Count).MaxBy(WidthIn);
        CardWidth = IsGrid ? WidthIn(columns) : Math.Min(Math.Max(WidthIn(columns), Smallest), Math.Min(Largest, height / CardPlace.Shape));
        var step = columns < 2 ? 0 : Math.Min(CardWidth + Gap, (width - CardWidth) / (columns - 1));
        Used = CardWidth + step * (columns - 1);
        var start = EndsRight ? width - CardWidth - step * (columns - 1) : 0;
        for (var i = 0; i < things.Count; i++)
        {
            things[i].Laid(Point.TopLeft, CardWidth, CardWidth * CardPlace.Shape, start + i % columns * step, -(i / columns) * (CardWidth * CardPlace.Shape + Gap), things[i] == Open ? 0 : i % 2 == 0 ? 1 : -1);
            things[i].MoveToFront();
        }

        float WidthIn(int across)
        {
            var rows = (things.Count + across - 1) / across;
            return Math.Min(Largest, Math.Min((width - (across - 1) * Gap) / across, (height - (rows - 1) * Gap) / rows / CardPlace.Shape));
        }
    }
}
