namespace Velkor.Backend.Economy;

/// <summary>What people can do. The names are stored, so none is ever changed.</summary>
internal enum DeedKind
{
    GotCard,

    /// <summary>A card that somebody else had. Two people could pass one to and fro, so it counts for nothing that is paid.</summary>
    TradedCard,
    OpenedPack, BoughtPack, BoughtOffer, SpunWheel, OpenedMysteryBox, CraftedCard, EarnedTrophy, SentTrade, AgreedOnTrade, JoinedContest, ScoredInContest,
    RankedInContest, WroteComment, ChangedLooks, MadeCollection, FinishedMission,
}

internal static class DeedWords
{
    static readonly IReadOnlyDictionary<DeedKind, (string? OfMissions, string? OfCampaigns)> words = new Dictionary<DeedKind, (string?, string?)>
    {
        [DeedKind.GotCard] = ("collectible", "collectible"),
        [DeedKind.TradedCard] = (null, null),
        [DeedKind.OpenedPack] = ("pack_open", "pack"),
        [DeedKind.BoughtPack] = ("pack_purchase", null),
        [DeedKind.BoughtOffer] = ("item_purchased", "product"),
        [DeedKind.SpunWheel] = ("wheel_spin", "arcade"),
        [DeedKind.OpenedMysteryBox] = ("mystery_box", "mystery_box"),
        [DeedKind.CraftedCard] = ("card_fusion", "parallel"),
        [DeedKind.EarnedTrophy] = ("trophy_earned", "trophy"),
        [DeedKind.SentTrade] = ("trade_sent", "trade_sent"),
        [DeedKind.AgreedOnTrade] = ("trade_accepted", "trade_accepted"),
        [DeedKind.JoinedContest] = ("contest_joined", "contest"),
        [DeedKind.ScoredInContest] = ("contest_scoring", null),
        [DeedKind.RankedInContest] = ("leaderboard", null),
        [DeedKind.WroteComment] = ("feed_comment", null),
        [DeedKind.ChangedLooks] = ("customization", null),
        [DeedKind.MadeCollection] = ("curated_collection", null),
        [DeedKind.FinishedMission] = ("quest_complete", null),
    };

    /// <summary>What clients call it where missions and where campaigns count it; none where they don't.</summary>
    public static (string? OfMissions, string? OfCampaigns) Words(this DeedKind kind) => words[kind];
}
