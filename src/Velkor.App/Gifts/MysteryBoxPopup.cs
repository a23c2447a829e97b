using Material.Icons;
using Velkor.Engine.Text;
using Velkor.SetCollection;
using Velkor.UI;

namespace Velkor.Gifts;

/// <summary>What the next box may hold, and when it comes. A set unfolds to all of its lists, and its picture leads to it.</summary>
public sealed class MysteryBoxPopup : Popup
{
    SceneObject sets = null!;
    Label description = null!, time = null!;
    Button close = null!;

    public override string Label => I2Loc.Get("Claim/Mystery Box");
    protected override Selectable? FirstChoice => close;

    public static void Open() => RoutineManager.Start(async _ =>
    {
        AnalyticsManager.Instance?.TrackEvent("homescreen.mystery_box.view_info_module");
        var (details, next) = await Busy.While(static async () => (await MysteryBoxService.Instance.FindDetails(), await MysteryBoxService.Instance.FindNext()));
        if (details.HasData) PopupManager.Instance?.Open<MysteryBoxPopup>(PopupKind.MysteryBox, popup => popup.Show(details.Data, next.Data?.NextClaimableTime));
        else PopupManager.Instance?.DisplayServerErrorPopup(details);
    });

    public static void Build(SceneObject root)
    {
        var popup = root.Add<MysteryBoxPopup>();
        var frame = PopupFrame.Make(root);
        frame.ShowThing(URLs.GetPropImageUrl("box"), 280, 280);
        frame.Outside.Clicked.Add(() => popup.End(PopupEnd.Dismissed));
        var panel = frame.Panel;
        panel.AddHeadline("", align: TextAlign.Centre).Localized("Claim/Mystery Box");
        var row = panel.AddRow(0, name: "When").Asks(height: 62);
        row.Get<StackGroup>()!.Align = Point.Centre;
        popup.time = row.AddNote("");
        popup.description = panel.AddText("", align: TextAlign.Centre);
        panel.AddText("", align: TextAlign.Centre).Localized("Common/MYSTERYBOX_POPUP_CONTENTS");
        popup.sets = PopupList.Make(panel, Space.One).Column;
        popup.close = panel.AddAction("Common/CLOSE", () => popup.End(PopupEnd.Cancelled));
        popup.close.Owner.Add<BackButtonTrigger>();
    }

    public void Show(MysteryBoxDetails details, DateTime? next)
    {
        description.ShowOrHide(details.Description);
        var ticket = time.Owner.Parent!.Parent!;
        ticket.SetActive(next > Stage.Run.Clock.GetUtcNow().UtcDateTime);
        if (ticket.ActiveSelf) time.Owner.GetOrAdd<TimerView>().StartTimer(next!.Value, I2Loc.Get("Home/REWARD_CLAIM_TIMER_PREFIX") + ":", completedCb: () => ticket.SetActive(false));
        sets.Clear();
        foreach (var set in details.Summaries ?? []) AddSet(set);
        if (sets.Children.Count == 0) sets.AddQuietText("", align: TextAlign.Centre).Localized("Sets/VARIANT_NOT_FOUND");
    }

    void AddSet(MysteryBoxSet set)
    {
        var row = sets.New(set.SetId).Asks(height: 150);
        row.AddThing(URLs.GetSetCollectionImageUrl(set.SetImage), 224, 140, Point.Left, 8, 0, -2, 8);
        var words = row.AddColumn(2, name: "Words").Fill(258, 6, 44, 6);
        words.Get<StackGroup>()!.Align = Point.Left;
        words.AddText(set.SetName ?? "", weight: Kit.Bold).OneLine();
        row.AddIcon(MaterialIconKind.ChevronRight, 40).Owner.At(Point.Right, 40, 40, 6);
        row.Pressable(() =>
        {
            SetCollectionManager.OpenSetDetails(set.SetId);
            End(PopupEnd.Confirmed);
        }).Label = set.SetName ?? "";
        if (set.SetDescription is { Length: > 0 } about) sets.AddQuietText(about);
        var lists = set.Lists;
        if (lists.Count == 0)
        {
            words.AddQuietText("").Localized("Sets/VARIANT_NOT_FOUND");
            return;
        }
        AddList(words, lists[0]);
        if (lists.Count == 1) return;
        sets.AddFoldingPanel(I2Loc.Get("Claim/ALL_LISTS"), out var more);
        foreach (var list in lists.Skip(1)) AddList(more, list);
    }

    static void AddList(SceneObject column, (MysteryBoxWave Wave, MysteryBoxVariant Variant) list)
    {
        column.AddQuietText($"{list.Wave.WaveName}, {list.Variant.VariantName}").OneLine();
        column.AddCount().Show(list.Variant.OwnedCollectibles, list.Variant.MaxCardCount);
    }
}
