using Velkor.Backend.Accounts;
using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Campaigns;

/// <summary>Tells people what they have reached, wherever in the app they are.</summary>
internal static class CampaignNews
{
    public static void Reached(Store store, CampaignRun run, CampaignTask task, CampaignStep step)
    {
        var campaign = run.Campaign;
        var language = Languages.Known(store.First("SELECT coalesce(language, '') FROM accounts_users WHERE id = ?1", static row => row.Text(0), Registry.UserOf(store, run.Profile)) ?? "");
        var (title, link) = (campaign.Title(Registry.AppOf(store, run.Profile), language), $"campaigns:{campaign.Id}");
        store.Tell(run.Profile, new
        {
            Activity = "campaigns",
            CampaignEventData = step.Count < task.Count
                ? (object)new
                {
                    RequirementCompleted = new[]
                    {
                        new { CampaignId = campaign.Id, CampaignTitle = title, Deeplink = link, TrackedType = task.Deed.Words().OfCampaigns, RequiredCount = step.Count, CompletedCount = step.Count },
                    },
                }
                : new { TierCompleted = new[] { new { CampaignId = campaign.Id, CampaignTitle = title, Deeplink = link, TierId = $"{campaign.Id}.{run.Tier}", TierNumber = run.Tier + 1 } } },
        });
    }
}
