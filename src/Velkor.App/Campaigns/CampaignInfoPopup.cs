using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Campaigns;

/// <summary>What a campaign is about, all that it brings, and what has to be known of it.</summary>
public sealed class CampaignInfoPopup : Popup
{
    SceneObject leaf = null!;
    Button close = null!;
    string title = "";

    public override string Label => title;
    protected override Selectable? FirstChoice => close;

    public static void Build(SceneObject root) => root.Add(new CampaignInfoPopup { leaf = PopupFrame.Make(root).Panel });

    public void Show(CampaignData campaign)
    {
        title = campaign.Title ?? "";
        leaf.AddHeadline(title, 50).SmallestFontSize = TypeSize.Title;
        leaf.AddText(campaign.Description ?? "");
        if (campaign.Journeys?.FirstOrDefault()?.AggregateRewards is { } rewards) leaf.AddReward(150).Show(new Redeemable(rewards, null));
        var tiers = campaign.Tiers ?? [];
        if (tiers.Exists(static tier => tier.Tasks.Any(static task => task.Requirements?.Exists(static one => one.TrackedType == "arcade") == true))) leaf.AddQuietText(I2Loc.Get("Campaigns/HAS_WHEEL"), TypeSize.Body);
        if (tiers.Exists(static tier => tier.NegativeCriteriaObjective is not null)) leaf.AddQuietText(I2Loc.Get("Campaigns/HAS_NEGATIVE"), TypeSize.Body);
        close = leaf.AddAction("Common/CLOSE", () => End(PopupEnd.Cancelled), ButtonLook.Main);
    }

    protected override bool OnBack()
    {
        End(PopupEnd.Cancelled);
        return true;
    }
}
