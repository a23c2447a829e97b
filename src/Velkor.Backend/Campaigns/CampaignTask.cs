using Velkor.Backend.Economy;

namespace Velkor.Backend.Campaigns;

/// <summary>How often something is done, and what that brings.</summary>
internal sealed record CampaignStep(int Count, Reward Reward);

/// <summary>Something to do in a tier. With several steps, each brings something of its own.</summary>
/// <param name="OffersPacks">Whether the packs of the week are offered beside it.</param>
internal sealed record CampaignTask(string Id, DeedKind Deed, IReadOnlyList<CampaignStep> Steps, bool OffersPacks = false)
{
    public CampaignTask(string id, DeedKind deed, int count, string reward, bool offersPacks = false) : this(id, deed, [new CampaignStep(count, new Reward(reward))], offersPacks)
    {
    }

    public int Count => Steps[^1].Count;
}

/// <summary>A station of a journey. One of its tasks is enough.</summary>
/// <param name="Time">How long there is for it from its first moment on.</param>
/// <param name="HasCard">Whether a certain card ends the run.</param>
internal sealed record CampaignTier(IReadOnlyList<CampaignTask> Tasks, TimeSpan? Time = null, bool HasCard = false)
{
    public static readonly IReadOnlyList<CampaignTier> All =
    [
        new([new("packs", DeedKind.OpenedPack, 5, "300 coins", offersPacks: true), new("wheel", DeedKind.SpunWheel, 6, "300 coins")]),
        new([new("cards", DeedKind.GotCard, [new(10, new Reward("5 gems")), new(20, new Reward("5 gems")), new(30, new Reward("1 standard"))])]),
        new([new("trades", DeedKind.AgreedOnTrade, 3, "1 premium, 1 title")], TimeSpan.FromDays(5), HasCard: true),
    ];
}
