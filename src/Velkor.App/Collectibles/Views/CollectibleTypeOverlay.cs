using Velkor.DisplayableItems;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Collectibles;

/// <summary>Says what is special about a card, one thing after another, once the card has come. It belongs to a screen, and serves one card at a time.</summary>
public sealed class CollectibleTypeOverlay : Component
{
    const float Delay = 0.5f, Seen = 1.5f, Fades = 0.25f, Room = 480;

    Routine? playing;
    SceneObject? badge;

    /// <summary>Begins for a card; none ends it.</summary>
    /// <param name="place">Below its upper edge it is said; the card's own without one.</param>
    public void SetCollectible(CollectibleController? card, SceneObject? place = null)
    {
        Reset();
        if (card?.Model is not { LayerTemplateTypes: { Count: > 0 } types } model) return;
        playing = Run(async token =>
        {
            await card.LoadingTask!;
            // the card may have been given back meanwhile, and show another one
            if (card.Model != model || !card.FinishedLoading) return;
            await Wait.Seconds(Delay, token);
            foreach (var type in types.Order())
            {
                if (card.Model != model) return;
                await Show(place ?? card.Owner, type, token);
            }
        });
    }

    async Task Show(SceneObject place, LayerTemplateType type, CancellationToken token)
    {
        badge = place.New("Kind").At(Point.Top, Room, Space.Touch / 2, 0, Space.Touch / 4);
        badge.Stacked(Axis.Horizontal).Align = Point.Centre;
        CollectibleTypeView.AddKind(badge, type);
        badge.Add<Group>().Alpha = 0;
        badge.FadeTo(1, Fades);
        badge.MoveTo(new(0, Space.Touch / 2), Fades, Easing.BackOut);
        await Wait.Seconds(Seen, token);
        badge.FadeTo(0, Fades);
        await Wait.Seconds(Fades, token);
        badge.Live()?.Destroy();
    }

    public void Reset()
    {
        playing?.Stop();
        badge.Live()?.Destroy();
        (playing, badge) = (null, null);
    }

    protected override void OnDestroy() => Reset();
}

/// <summary>Says in a row all that is special about a card.</summary>
public sealed class CollectibleTypeView : Component
{
    public static CollectibleTypeView Make(SceneObject parent) => parent.AddRow(Space.Half, name: "Kinds").Add<CollectibleTypeView>();

    public void SetTypes(IReadOnlySet<LayerTemplateType>? types)
    {
        Owner.Clear();
        foreach (var type in (types ?? new HashSet<LayerTemplateType>()).Order()) AddKind(Owner, type);
    }

    /// <summary>A tag with the sign and the name of something special.</summary>
    internal static void AddKind(SceneObject parent, LayerTemplateType type)
    {
        if (DisplayableItemLayerController.Kind(type) is not { Icon: { } icon } sign) return;
        var tag = parent.AddPanel(sign.Words, Theme.Current.Background, Space.Touch / 4, 4).Themed(Theme.Current);
        var row = tag.Stacked(Axis.Horizontal, Space.Half, new Margins(Space.One, 4));
        (row.Align, row.ControlHeight) = (Point.Centre, true);
        tag.AddIcon(icon, 28, Theme.Current.Accent);
        tag.AddText(sign.Words, TypeSize.Small, Theme.Current.Text, TextAlign.Centre, Kit.Bold).OneLine();
    }
}
