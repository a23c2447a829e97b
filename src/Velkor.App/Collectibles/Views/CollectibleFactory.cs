using Velkor.DisplayableItems;
using Velkor.Tempates;
using Velkor.UI;
using static Velkor.Collectibles.CollectibleModel;

namespace Velkor.Collectibles;

using Cards = TemplateGroup<CollectibleController, CollectibleModel, CollectibleCreationData, Property>;
using View = DisplayableItemView<CollectibleModel, CollectibleCreationData, Property>;

/// <summary>Shows cards: <c>CollectibleFactory.Existing.Create(card, CollectibleCreationData.Default, place)</c>. Give them back with Destroy.</summary>
public sealed class CollectibleFactory : ItemFactory<CollectibleFactory, CollectibleController, CollectibleModel, CollectibleCreationData, Property>
{
    /// <summary>A face is laid out in this size, and then as large as its place.</summary>
    public const float FaceWidth = 736, FaceHeight = 1024, FaceCorner = 34;

    /// <summary>The keyboard's frame lies on a card: around it are the frame of what is chosen, and signs.</summary>
    public const float FocusInset = 10;

    readonly Cards templates;

    public CollectibleFactory() => templates = new Cards()
        .Controller(TemplateType.UITemplate, static parent => parent.New("Card").Fill().Add<CollectibleController>())
        .Controller(TemplateType.MeshTemplate, static parent => parent.New("Card").Fill().Add<CollectibleController>())
        .View(TemplateType.UITemplate, new Template<View>(DefaultTemplate, FlatCard, SmallCard))
        .View(TemplateType.MeshTemplate, new Template<View>(DefaultTemplate, parent => CardInSpace.Build(parent, this)))
        .WithFaces();

    protected override Cards CommonTemplates => templates;

    View FlatCard(SceneObject parent)
    {
        var view = parent.New("Flat card").Fill();
        var trigger = view.Add(new Panel { Color = Color.Clear, CatchesPointer = true }).Owner.Add(new Button { Colors = null });
        view.Add(new FocusRing { Corner = Space.One, Inset = FocusInset });
        var body = view.New("Body").Fill().Themed(Theme.Current);
        var faces = body.New("Faces").Fill();
        var (front, back) = (faces.New("Front").Fill(), faces.New("Back").Fill());
        var mark = body.New("Not owned").Fill();
        mark.Add(new Panel { Color = ConfigManager.TryGetColor(ConfigSection.Color, "UnownedCollectiblesMarkColor", out var tint) ? tint : Color.Black.WithAlpha(0.451f) });
        mark.Add<CardCorner>();
        mark.Add(new NotOwnedMark { Faces = faces });
        mark.SetActive(false);
        return view.Add(new TwoSidedUICollectibleView
        {
            FaceSource = this,
            Places = [new SubView("front", front), new SubView("back", back)],
            Trigger = trigger,
            Body = body,
            DisabledOverlays = [mark],
            VfxViewData = new VfxViewData(new(VfxViewData.Front, VfxView.Over(front, VfxPlaces.UIFront)), new(VfxViewData.Back, VfxView.Over(back, VfxPlaces.UIBack))),
        });
    }

    /// <summary>A card of a page: it is one graphic, whatever there is to see of it.</summary>
    View SmallCard(SceneObject parent)
    {
        var item = parent.New("Small card").Fill();
        var trigger = item.Add(new Panel { Color = Color.Clear, CatchesPointer = true }).Owner.Add(new Button { Colors = Kit.Touched });
        // drawn once for as long as it looks the same, with room for its shadow: a page of cards scrolls as easily as one of pictures
        const float Around = CardPlace.Surroundings;
        var sheet = item.New("Sheet").Fill(-Around, -Around, -Around, -Around).Add<Sheet>();
        var card = sheet.Owner.New("Card").Fill(Around, Around, Around, Around).Add<CardPlace>();
        trigger.Target = sheet;
        item.Add(new FocusRing { Corner = Space.Half, Inset = FocusInset });
        return item.Add(new SmallCollectibleView { FaceSource = this, Places = [], Trigger = trigger, Body = item, Card = card });
    }
}

/// <summary>Rounds a panel or a picture as a card of its size is.</summary>
sealed class CardCorner : Component, ISizeWatcher
{
    // what is switched off is not told of a new size
    protected override void OnEnable() => OnSizeChanged();

    public void OnSizeChanged()
    {
        var corner = Transform.Width * CollectibleFactory.FaceCorner / CollectibleFactory.FaceWidth;
        if (Owner.Get<Image>() is { } image) image.Radius = corner;
        if (Owner.Get<Panel>() is { } panel) panel.Radius = corner;
    }
}
