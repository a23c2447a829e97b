using Velkor.Collectibles;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Crafting;

/// <summary>The last question: the cards lie in the warm plate, since they will be gone. Whoever says yes sees them melt.</summary>
public sealed class CraftingConfirmationPopup : Popup
{
    const int MostSeen = 9;
    const float Sinks = 0.3f, Glows = 0.5f;

    Steel steel = null!;
    SceneObject hand = null!;
    Label remark = null!;
    Button confirm = null!, cancel = null!;
    Craft? craft;
    IReadOnlyDictionary<CollectibleModel, int> cards = new Dictionary<CollectibleModel, int>();

    public override string Label => I2Loc.Get("Crafting/Confirmation Title");
    protected override Selectable? FirstChoice => confirm;

    public static void Build(SceneObject root)
    {
        root.Fill().Add<FocusTrap>();
        PopupFrame.AddPressArea(root, "Room");
        root.AddRoom();
        var popup = root.Add<CraftingConfirmationPopup>();
        var page = root.AddPage();
        page.Stacked(Axis.Vertical, Space.OneAndHalf).Align = Point.Centre;
        popup.steel = page.AddSteel(0.45f);
        popup.steel.Place.Stacked(Axis.Vertical, 0, new Margins(Space.OneAndHalf, Space.Two));
        popup.hand = popup.steel.Place.AddHand(180, 96);
        popup.hand.Get<HandOfCards>()!.Align = Point.Centre;
        page.AddHeadline("", align: TextAlign.Centre).Localized("Crafting/Confirmation Title");
        popup.remark = page.AddText("", align: TextAlign.Centre);
        popup.confirm = page.AddAction("Crafting/USE_THEM", popup.Confirm, ButtonLook.Main);
        popup.cancel = page.AddAction("Common/Cancel", () => popup.End(PopupEnd.Cancelled), ButtonLook.Quiet);
        popup.cancel.Owner.Add<BackButtonTrigger>();
    }

    public void Show(Craft asked, IReadOnlyDictionary<CollectibleModel, int> chosen)
    {
        (craft, cards) = (asked, chosen);
        foreach (var card in chosen.SelectMany(static card => Enumerable.Repeat(card.Key, card.Value)).Take(MostSeen)) hand.New("Card").Add(new CardPlace { ShowsTag = false }).Show(card);
        var only = chosen.Count(static card => card.Value >= card.Key.OwnedCount);
        var words = I2Loc.Get("Crafting/READY_IN", CraftWords.Time(asked.Duration));
        remark.Text = only > 0 ? $"{I2Loc.GetPlural("Crafting/ONLY_COPIES_PLURAL", only)} {words}" : words;
    }

    void Confirm() => Run(async token =>
    {
        confirm.Interactable = cancel.Interactable = false;
        var started = await CraftStart.Start(craft!, cards.ToDictionary(static card => card.Key.Id, static card => card.Value));
        if (!started.HasData)
        {
            // no other cards would help
            End(started.ServerCode == CraftStart.NotNow ? PopupEnd.Confirmed : PopupEnd.Cancelled);
            return;
        }
        Sounds.Play(Sound.Stamp);
        hand.FadeTo(0, Sinks);
        steel.WarmTo(1, Glows);
        if (!Kit.WantsCalm) await Wait.Seconds(Glows + Sinks, token);
        End(PopupEnd.Confirmed);
    });
}
