/*
 * Shows a table of cards in the form chosen by a tab and with the signs and states set by
 * switches. Nearly every control leads to Change, which stores the new settings, gives the old
 * cards back to CollectibleFactory and makes all of them anew; Dimmed alone acts on the cards
 * already shown. What the factory made is kept in shown until it is given back, at the latest when
 * the component is destroyed.
 */
using Velkor.Collectibles;
using Velkor.DisplayableItems;
using Velkor.InspectMode;
using Velkor.Tempates;
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>Cards side by side, shown as the controls above them say. A press turns one over.</summary>
sealed class CardLooks : Component
{
    public const float Shape = CollectibleFactory.FaceHeight / CollectibleFactory.FaceWidth;

    /// <summary>
    /// The index of a tab is the index in this list, so the order here is the order of the tabs.
    /// </summary>
    static readonly (string Name, TemplateType Type, TemplateSize Size, float Width)[] forms =
    [
        ("In cells", TemplateType.UITemplate, TemplateSize.Small, 148),
        ("Flat", TemplateType.UITemplate, TemplateSize.Normal, 300),
        ("In the hand", TemplateType.MeshTemplate, TemplateSize.Normal, 300),
    ];

    readonly List<CollectibleController> shown = [];
    readonly HashSet<LayerType> signs = [];
    SceneObject place = null!;
    IReadOnlyList<CollectibleModel> cards = [];
    CollectibleCreationData settings = new() { AllowRotation = true };
    int form;

    public static CardLooks Make(SceneObject page, IReadOnlyList<CollectibleModel> cards)
    {
        var tabs = TabBar.Make(page);
        page.AddFoldingPanel("Signs and states", out var switches);
        var made = new CardLooks { cards = cards };
        foreach (var type in Enum.GetValues<LayerType>()) switches.AddSwitch($"{type}", false, isOn => made.Change(type, isOn));
        switches.AddSwitch("As prints, where they are missing", false, isOn => made.Change(made.settings with { ShowNotOwned = isOn }));
        switches.AddSwitch("What is on their faces can be pressed", false, isOn => made.Change(made.settings with
        {
            EnabledInteractionLayers = isOn ? [InteractionLayer.Nested, InteractionLayer.Vfx] : [InteractionLayer.Whole],
        }));
        switches.AddSwitch("Dimmed", false, isOn => made.shown.ForEach(card => card.SetFocus(!isOn)));
        made.place = page.AddColumn(name: "Looks");
        page.Add(made);
        // Place, cards and callback are all set before Init, so a choice that it reports finds
        // everything ready.
        tabs.TabSelectedCallback = made.Choose;
        tabs.Init(0, [.. forms.Select(static form => new TabItem(form.Name))]);
        return made;
    }

    void Choose(int next)
    {
        form = next;
        Change(settings with { Type = forms[form].Type, Size = forms[form].Size });
    }

    void Change(LayerType type, bool isOn)
    {
        if (isOn) signs.Add(type);
        else signs.Remove(type);
        // Sorted, so that the same signs give the same settings whatever order they were switched
        // on in.
        Change(settings with { LayerTypes = [.. signs.Order()] });
    }

    void Change(CollectibleCreationData next)
    {
        settings = next;
        // Must come before Clear: the cards go back to the factory while the cells that hold them
        // still exist.
        GiveBack();
        place.Clear();
        var table = place.AddTable(forms[form].Width, Shape);
        foreach (var card in cards)
        {
            // A card that the factory cannot make is passed over, though its cell in the table
            // stays.
            if (CollectibleFactory.Existing.Create(card, settings, table.New(card.Id)) is not { } made) continue;
            shown.Add(made);
            // Each card has its own flag, captured by its handler: the first tap turns it to
            // false, the second back to true. New cards start from the front again.
            var isFront = true;
            made.OnTap = tapped => _ = tapped.ExecuteAction(
                DisplayableItemAction.ROTATE_180, new DisplayableItemActionParams().SetParam(DisplayableItemActionParams.ROTATE_FRONT, isFront = !isFront));
        }
    }

    void GiveBack()
    {
        foreach (var card in shown) CollectibleFactory.Existing.Destroy(card);
        shown.Clear();
    }

    protected override void OnDestroy() => GiveBack();
}
