using Velkor.Engine.Text;
using Velkor.Redemption;
using Velkor.UI;
using Velkor.UI.CountCollection;

namespace Velkor.Crafting;

/// <summary>What a craft takes, word by word, and how much of it the person has.</summary>
public sealed class CraftingRequirementsPopup : Popup
{
    const float RewardHeight = 170;

    Label title = null!, remark = null!;
    SceneObject rows = null!;
    CollectibleCountPanel cards = null!;
    SceneObject result = null!;
    CountMeter meter = null!;
    Button craftButton = null!, backButton = null!;
    Action? start;

    public override string Label => title.Text;
    protected override Selectable? FirstChoice => craftButton.Owner.ActiveSelf ? craftButton : backButton;

    public static void Build(SceneObject root)
    {
        var popup = root.Add<CraftingRequirementsPopup>();
        var frame = PopupFrame.Make(root);
        frame.ShowThing(URLs.GetPropImageUrl("forge"));
        frame.Outside.Clicked.Add(() => popup.End(PopupEnd.Dismissed));
        var panel = frame.Panel;
        popup.title = panel.AddHeadline("", align: TextAlign.Centre);
        popup.remark = panel.AddText("", align: TextAlign.Centre);
        var list = PopupList.Make(panel, Space.One).Column;
        popup.rows = list.AddColumn(Space.Half, name: "Rows");
        popup.cards = CollectibleCountPanel.Make(list);
        popup.result = list.AddColumn(Space.Half, name: "Result");
        popup.meter = panel.AddCount();
        popup.craftButton = panel.AddAction("Crafting/CRAFT", popup.Craft, ButtonLook.Main);
        popup.backButton = panel.AddAction("Common/CLOSE", () => popup.End(PopupEnd.Cancelled));
        popup.backButton.Owner.Add<BackButtonTrigger>();
    }

    /// <param name="pressed">Starts it, where that can be done.</param>
    public void Show(Craft craft, Action pressed)
    {
        start = pressed;
        title.Text = craft.Name;
        remark.Text = CraftWords.Remark(craft);
        AddRow(I2Loc.Get("Crafting/PRINTING"), CraftWords.Printings(craft));
        AddRow(I2Loc.Get("Crafting/TAGS"), string.Join(", ", craft.Tags));
        AddRow(I2Loc.GetPlural("Crafting/YEAR_PLURAL", craft.Years.Count), string.Join(", ", craft.Years));
        // below that the meter counts them
        if (craft is { CanStart: true, IsAutoCraft: false }) AddRow(I2Loc.Get("Crafting/FITTING"), $"{craft.Owned}");
        if (craft.Cards.Count > 0) Run(_ => cards.InitAsync([.. craft.Cards.Select(card => new CollectibleCountPanelData(card.Key, card.Value) { CurrentCount = craft.OwnedOf(card.Key) })]));
        result.SetActive(craft.ShowReward);
        if (craft.ShowReward)
        {
            result.AddQuietText(I2Loc.GetPlural("Crafting/REWARD_PLURAL", craft.Redeemable.NumUniqueItems)).OneLine();
            // beside a single thing there is room for its whole name
            (craft.Redeemable.NumUniqueItems == 1 ? result.AddRewardLine(RewardHeight) : result.AddReward(RewardHeight)).Show(craft.Redeemable);
        }
        craftButton.Owner.SetActive(craft.CanStart);
        meter.Owner.SetActive(!craft.CanStart);
        meter.Show(Math.Min(craft.Owned, craft.Required), craft.Required);
    }

    void AddRow(string name, string value)
    {
        if (value == "") return;
        var row = rows.AddRow(Space.One);
        row.AddQuietText(name).OneLine();
        row.New("Spring").Asks(0, 0, 1);
        row.AddText(value, weight: Kit.Bold).OneLine();
    }

    void Craft()
    {
        End(PopupEnd.Confirmed);
        start?.Invoke();
    }
}
