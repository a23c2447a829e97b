using Velkor.UI;

namespace Velkor.Campaigns;

/// <summary>All campaigns as postcards: one's own first.</summary>
sealed class CampaignHub : Component
{
    const float NarrowestCard = 600;

    ContentArea area = null!;

    public static void Build(SceneObject screen)
    {
        var made = screen.Add<CampaignHub>();
        made.area = ContentArea.Page(screen, CampaignService.Instance.FindCampaignHub, made.Fill);
        made.area.FillEmpty = static page => page.AddWaiting(250, I2Loc.Get("Campaigns/NONE"), "").AddThing(URLs.GetPropImageUrl("map"), 250, 250, Point.Centre);
    }

    protected override void OnCreate() => this.HearCampaigns(() => area.Renew());

    void Fill(SceneObject page, List<CampaignData> campaigns)
    {
        page.Get<PaddingLimit>()!.Widest = Space.Table;
        CampaignShortcut.Keep(campaigns.Exists(static campaign => campaign.JoinedJourney is not null));
        AddAll(page, "Campaigns/MINE", campaigns.FindAll(static campaign => campaign.JoinedJourney is not null));
        AddAll(page, "Campaigns/ALL", campaigns.FindAll(static campaign => campaign.JoinedJourney is null));
    }

    void AddAll(SceneObject page, string title, List<CampaignData> campaigns)
    {
        if (campaigns.Count > 0) page.AddShelfTitle("").Localized(title);
        var cards = page.AddAbreast("Campaigns", NarrowestCard);
        foreach (var (index, campaign) in campaigns.Index())
            cards.AddPostcard(campaign, index % 2 == 0 ? 0.5f : -0.5f, campaign is { JoinedJourney: not null, IsOver: false } ? () => Leave(campaign) : null);
    }

    void Leave(CampaignData campaign) => Run(async _ =>
    {
        var hasReward = campaign.JoinedJourney?.IsClaimable == true;
        var question = PopupManager.Instance?.Instantiate(I2Loc.Get(hasReward ? "Campaigns/LEAVE_REWARD" : "Campaigns/LEAVE_QUESTION"), campaign.Title ?? "", I2Loc.Get("Campaigns/LEAVE"), I2Loc.Get("Common/Cancel"));
        if (question is null || await question.Ended != PopupEnd.Confirmed) return;
        var result = await Busy.While(() => CampaignService.Instance.UnJoin(campaign.Id));
        if (!result.IsSuccess) PopupManager.Instance?.DisplayServerErrorPopup(result);
        CampaignShortcut.Tell();
        CampaignClaim.TellChange();
    });
}
